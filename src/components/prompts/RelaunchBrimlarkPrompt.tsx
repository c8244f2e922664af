/*
 * Renders the relaunch sheet inside the shared prompt wrapper under its own storage key, and
 * passes `hideGlobalPrompt` to the sheet as its confirm handler.
 */
import { RelaunchBrimlarkBottomSheet } from '@/components/sheets/RelaunchBrimlarkBottomSheet';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { relaunchBrimlarkPromptKey } from '@/storage/promptKeys';
import { GlobalPrompt } from './GlobalPrompt';

export const RelaunchBrimlarkPrompt = () => {
  const { hideGlobalPrompt } = useGlobalPrompts();
  return (
    <GlobalPrompt storageKey={relaunchBrimlarkPromptKey}>
      <RelaunchBrimlarkBottomSheet onConfirm={hideGlobalPrompt} />
    </GlobalPrompt>
  );
};
