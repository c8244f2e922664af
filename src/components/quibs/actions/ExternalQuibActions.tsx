/*
 * Shows the button that opens the quib actions sheet, and the sheet itself while it is open for
 * this quib. A press either stores the quib's hash, which mounts the sheet, or, with no actions
 * installed, shows an introduction prompt. Dismissing the sheet clears the hash.
 */
import { useState } from 'react';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { useCloseSheets } from '@/components/sheets/useCloseSheets';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { quibActionsIntroductionPromptKey } from '@/storage/promptKeys';
import { IconAction } from './ActionButton';
import { ExternalQuibActionIcon } from './icons';
import { QuibActionsBottomSheet } from './QuibActionsBottomSheet';
import { useExternalQuibActions } from './useExternalQuibActions';

/** Opens the user's installed quib actions. */
export const ExternalQuibActions = ({ quib }: { quib: QuibRecord }) => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  const { showGlobalPrompt } = useGlobalPrompts();
  const closeSheets = useCloseSheets();
  const toast = useRootToast();
  // Stores the hash rather than a flag, because a recycled row shows another quib.
  const [openHash, setOpenHash] = useState<string>();
  // Called here and not in the sheet, because the sheet closes before the chosen action runs; the
  // button stays mounted and can show the loading indicator meanwhile.
  const { quibActions, takeAction, isTakingAction } = useExternalQuibActions({ quib });

  const open = () => {
    trackEvent(SharedAmpEvent.OpenQuibActions);
    toast.hideAll();
    closeSheets();
    // The sheet is mounted while the stored hash equals the current one: after opening on '0x1', a
    // row that now shows '0x2' no longer matches and drops it.
    if (quibActions.length) setOpenHash(quib.hash);
    else showGlobalPrompt({ key: quibActionsIntroductionPromptKey });
  };
  return (
    <>
      <IconAction accessibilityLabel="Actions" onPress={open}>
        {isTakingAction ? (
          <LoadingIndicator color={colors.feedMutedIcon} size={16} />
        ) : (
          <ExternalQuibActionIcon />
        )}
      </IconAction>
      {openHash === quib.hash && (
        <AutoDisplayingBottomSheetModal name="quibAction" onDismiss={() => setOpenHash(undefined)}>
          <QuibActionsBottomSheet actions={quibActions} takeAction={takeAction} />
        </AutoDisplayingBottomSheetModal>
      )}
    </>
  );
};
