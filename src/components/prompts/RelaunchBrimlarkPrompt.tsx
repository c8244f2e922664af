import { RelaunchBrimlarkBottomSheet } from '@/components/sheets/RelaunchBrimlarkBottomSheet';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { relaunchBrimlarkPromptKey } from '@/storage/keys';
import { GlobalPrompt } from './GlobalPrompt';

export const RelaunchBrimlarkPrompt = () => {
  const { hideGlobalPrompt } = useGlobalPrompts();
  return (
    <GlobalPrompt storageKey={relaunchBrimlarkPromptKey}>
      <RelaunchBrimlarkBottomSheet onConfirm={hideGlobalPrompt} />
    </GlobalPrompt>
  );
};
