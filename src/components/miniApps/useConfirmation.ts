import { useEffect, useState } from 'react';

type Outcomes = {
  /** Runs the write and settles the caller's promise. It must not reject. */
  onConfirm: () => Promise<void>;
  onDecline: () => void;
};

export type Confirmation<Subject> = {
  id: number;
  subject: Subject;
  confirm: () => Promise<void>;
  /** Declines, unless the user has confirmed already: then the write decides the outcome. */
  dismiss: () => void;
};

const createAsker = <Subject>(show: (confirmation: Confirmation<Subject> | undefined) => void) => {
  let current: Confirmation<Subject> | undefined;
  let lastId = 0;

  const ask = (subject: Subject, { onConfirm, onDecline }: Outcomes) => {
    current?.dismiss();
    const id = ++lastId;
    let isAsking = true;
    const drop = () => {
      if (current?.id !== id) return;
      current = undefined;
      show(undefined);
    };
    const confirm = async () => {
      if (!isAsking) return;
      isAsking = false;
      await onConfirm();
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
export const useConfirmation = <Subject>() => {
  const [confirmation, setConfirmation] = useState<Confirmation<Subject>>();
  const [{ ask, dismissCurrent }] = useState(() => createAsker(setConfirmation));
  useEffect(() => dismissCurrent, [dismissCurrent]);
  return { confirmation, ask };
};
