import { StackActions, useNavigation } from '@react-navigation/native';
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

/**
 * Asks before the screen is left backwards, while it is in front. Whoever leaves comes out where its stack begins: the
 * screen below may be a step that is done and can't be done again.
 */
export const usePreventBack = ({
  title,
  message,
  confirmText,
  cancelText = 'Cancel',
  disabled = false,
}: Question) => {
  const navigation = useNavigation();
  const isLifted = useRef(false);
  const isAsking = useRef(false);

  const ask = async () => {
    if (isLifted.current || isAsking.current) return isLifted.current;
    isAsking.current = true;
    const choices = {
      leave: { text: confirmText, style: 'destructive' },
      stay: { text: cancelText, style: 'cancel', isPreferred: true },
    } as const;
    const answer = await askToChoose({ title, message, choices });
    isAsking.current = false;
    if (answer === 'leave') {
      isLifted.current = true;
      navigation.dispatch(StackActions.popToTop());
    }
    return false;
  };
  useBackGuard(disabled ? undefined : ask);

  return {
    /** For a screen that is about to leave by itself. Lasts as long as the screen. */
    disablePreventBack: () => {
      isLifted.current = true;
    },
  };
};
