import { useSheet } from '@/components/sheets/CurrentSheet';
import { useAsyncAction } from '@/errors/useAsyncAction';

export const closeDuration = 200;

/** Closes the enclosing prompt and runs the action once it has gone. A second press is ignored. */
export const useCloseThen = () => {
  const { close } = useSheet();
  return useAsyncAction(async (action: () => void, extraDelay: number = 0) => {
    close({ duration: closeDuration });
    await new Promise(resolve => setTimeout(resolve, closeDuration + extraDelay));
    action();
  }).run;
};
