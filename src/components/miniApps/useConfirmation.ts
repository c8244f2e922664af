import { useEffect, useState } from 'react';

type Outcomes<Answer> = {
  /** Runs the write and settles the caller's promise. It must not reject. */
  onConfirm: (answer: Answer) => Promise<void>;
  onDecline: () => void;
};

export type Confirmation<Subject, Answer> = {
  id: number;
  subject: Subject;
  confirm: (answer: Answer) => Promise<void>;
  /** Declines, unless the user has confirmed already: then the write decides the outcome. */
  dismiss: () => void;
};

const createAsker = <Subject, Answer>(
  show: (confirmation: Confirmation<Subject, Answer> | undefined) => void,
) => {
  let current: Confirmation<Subject, Answer> | undefined;
  let lastId = 0;

  const ask = (subject: Subject, { onConfirm, onDecline }: Outcomes<Answer>) => {
    current?.dismiss();
    const id = ++lastId;
    let isAsking = true;
    const drop = () => {
      if (current?.id !== id) return;
      current = undefined;
      show(undefined);
    };
    const confirm = async (answer: Answer) => {
      if (!isAsking) return;
      isAsking = false;
      await onConfirm(answer);
      drop();
    };
    const dismiss = () => {
      if (isAsking) onDecline();
      isAsking = false;
      drop();
    };
    current = { id, subject, confirm, dismiss };
    show(current);
  };

  return { ask, dismissCurrent: () => current?.dismiss() };
};

/**
 * The question that a sheet is asking. Each ends in exactly one of its two outcomes; one that is replaced, or whose
 * owner unmounts, counts as declined.
 */
export const useConfirmation = <Subject, Answer = void>() => {
  const [confirmation, setConfirmation] = useState<Confirmation<Subject, Answer>>();
  const [{ ask, dismissCurrent }] = useState(() => createAsker(setConfirmation));
  useEffect(() => dismissCurrent, [dismissCurrent]);
  return { confirmation, ask };
};
