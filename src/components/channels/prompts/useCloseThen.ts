import { useSheet } from '@/components/sheets/CurrentSheet';

export const closeDuration = 200;

/** Closes the enclosing prompt and runs the action once it has gone. */
export const useCloseThen = () => {
  const { close } = useSheet();
  return (action: () => void, extraDelay = 0) => {
    close({ duration: closeDuration });
    setTimeout(action, closeDuration + extraDelay);
  };
};
