import { useRef } from 'react';
import { askToChoose } from '@/platform/askToChoose';
import { useBackGuard } from './useBackGuard';

type Question = {
  title: string;
  message: string;
  confirmText: string;
  cancelText?: string;
  disabled?: boolean;
};

/** Asks before the screen is left backwards, while it is in front. */
export const usePreventBack = ({
  title,
  message,
  confirmText,
  cancelText = 'Cancel',
  disabled = false,
}: Question) => {
  const isLifted = useRef(false);

  const ask = async () => {
    const choices = {
      leave: { text: confirmText, style: 'destructive' },
      stay: { text: cancelText, isPreferred: true },
    } as const;
    return isLifted.current || (await askToChoose({ title, message, choices })) === 'leave';
  };
  useBackGuard(disabled ? undefined : ask);

  return {
    /** For a screen that is about to leave by itself. Lasts as long as the screen. */
    disablePreventBack: () => {
      isLifted.current = true;
    },
  };
};
