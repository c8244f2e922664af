/*
 * Offers to save or drop the thread of a composer that is being closed, carries out the choice and
 * then closes the screen. Choices sits inside the prompt: it records the choice, closes the sheet
 * and passes the choice on. The work is done by the function from useLeave, which is held outside
 * the prompt's content and so doesn't depend on the sheet staying open.
 */
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useDiscardDraftQuib, useStoreDraftQuibstorm } from '@/api/composer/drafts';
import { ButtonGroup, type ButtonGroupOption } from '@/components/buttons/ButtonGroup';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useToast } from '@/components/toasts/useToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { quibComposerDraftSavePromptKey } from '@/storage/promptKeys';
import { useOnMount } from '@/utilities/hooks';
import { sleep } from '@/utilities/scheduling';
import { useComposer, useThreadValue } from './ComposerProvider';
import { isUploadingVideo, toQuibstorm } from './thread';
import { useCloseComposer } from './useCloseComposer';

/** Lets the sheet close before the screen does. */
const closingDelay = 450;

type Choice = 'save' | 'discard';

const useLeave = () => {
  const { settle, store } = useComposer();
  const storeDraft = useStoreDraftQuibstorm();
  const discardDraft = useDiscardDraftQuib();
  const toast = useToast();
  const rootToast = useRootToast();
  const close = useCloseComposer();

  const leave = async (choice: Choice) => {
    // Taken once, before anything is awaited, so that the saved draft, the wording of the toast
    // and the discarded id come from the same thread.
    const thread = settle();
    if (choice === 'save') {
      // If this fails, the steps below are skipped: the earlier draft is kept, the composer stays
      // open and onError asks for another try.
      await storeDraft({ quibstorm: toQuibstorm(thread) });
      toast.show(`Saved ${thread.quibs.length > 1 ? 'quibs' : 'quib'} to drafts`, { placement: 'top' });
    }
    // The earlier draft goes with either choice: after a save the new one replaces it, and
    // otherwise it is what the user wants gone. The call isn't awaited and its failure is just
    // tracked, so it can't hold up the closing.
    if (thread.activeDraftId) discardDraft({ draftId: thread.activeDraftId }).catch(trackError);
    await sleep(closingDelay);
    // Closing ends the upload.
    const losesVideo = choice === 'save' && isUploadingVideo(store.get());
    // The video check has to come before this call. It reads the store again instead of the thread
    // taken at the start, since an upload may have finished during the wait.
    close();
    // The composer's own ToastHost belongs to the screen being closed, so this message goes to the
    // root toast.
    if (losesVideo) rootToast.show('The draft doesn’t include your video, which was still uploading.');
  };
  const onError = (error: unknown) => {
    toast.show('Failed, please try again', { type: 'danger', placement: 'top' });
    trackError(error);
  };
  return useAsyncAction(leave, { onError }).run;
};

const Choices = ({
  discardLabel,
  onChoose,
}: {
  discardLabel: string;
  onChoose: (choice: Choice) => unknown;
}) => {
  const { trackEvent } = useAnalytics();
  const { hideGlobalPrompt } = useGlobalPrompts();
  const { close } = useSheet();
  useOnMount(() => trackEvent(MobileAmpEvent.ShowQuibDraftPrompt));

  const choose = (choice: Choice) => {
    trackEvent(choice === 'save' ? MobileAmpEvent.SaveQuibDraft : MobileAmpEvent.DiscardQuibDraft);
    close();
    hideGlobalPrompt();
    // The result isn't awaited, so the sheet closes at once even when saving is slow.
    onChoose(choice);
  };
  const options: ButtonGroupOption[] = [
    {
      label: discardLabel,
      icon: 'trash',
      destructive: true,
      enableHaptics: true,
      onPress: () => choose('discard'),
    },
    {
      label: 'Save draft',
      icon: 'pencil',
      enableHaptics: true,
      onPress: () => choose('save'),
    },
  ];
  return (
    <BottomSheetContentContainer>
      <ButtonGroup options={options} />
    </BottomSheetContentContainer>
  );
};

/** Asks what to do with a thread whose composer is being closed. */
export const QuibComposerDraftSavePropmt = () => {
  // This changes the label alone: 'Delete' and 'Discard' both lead to the 'discard' choice.
  const isFromDraft = useThreadValue(thread => !!thread.activeDraftId);
  const leave = useLeave();
  return (
    <GlobalPrompt storageKey={quibComposerDraftSavePromptKey}>
      <Choices discardLabel={isFromDraft ? 'Delete' : 'Discard'} onChoose={leave} />
    </GlobalPrompt>
  );
};
