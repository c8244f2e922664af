/*
 * Offers a choice between requibbing at once and quoting in the composer. While the sheet is open,
 * the quib's link is already being resolved, so that the composer can find the preview ready.
 * Requibbing sends its request and closes the sheet without waiting, while quoting closes the
 * sheet first and then opens the composer with the link embedded.
 */
import { useCurrentUser } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { QuibReactionType, useTrackQuibReaction } from '@/analytics/quibTracking';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useProcessQuibAttachments } from '@/api/composer/attachments';
import { useCreateRequib } from '@/api/quibs/quibActions';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { ButtonGroup } from '@/components/buttons/ButtonGroup';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { useRootToast } from '@/components/toasts/useRootToast';
import { logErrorInDevOnly } from '@/errors/devLog';
import { trackError } from '@/errors/trackError';
import { getQuibURL } from '@/routing/getQuibURL';
import { createQuibParamsWithIntent } from '@/routing/routeParameters';
import { usePush } from '@/routing/useNavigationMethods';
import { quibQuotePromptKey } from '@/storage/promptKeys';
import { useOnMount } from '@/utilities/hooks';
import { sleep } from '@/utilities/scheduling';
import { rememberPreviews } from '../body/attachmentCaches';
import { QuibPrompt } from './QuibPrompt';

/**
 * In milliseconds. The closing animation and the pause before navigation share it, so changing one
 * changes the other.
 */
const closingDuration = 350;

const useRequib = (quib: QuibRecord) => {
  const createRequib = useCreateRequib();
  const viewer = useCurrentUser();
  const trackQuibReaction = useTrackQuibReaction();
  const toast = useRootToast();
  return async () => {
    // The viewer has already requibbed this quib, so a second press sends and tracks nothing,
    // although the sheet still closes.
    if (quib.viewerContext?.requib) return;
    const quibHash = quib.hash;
    // Without a signed-in viewer the three fields are undefined, and the request is still
    // attempted.
    const { zun, username, displayName } = viewer ?? {};
    trackQuibReaction({ quibHash, type: QuibReactionType.Requib, undo: false, quibZun: quib.author.zun });
    try {
      await createRequib({
        quib,
        viewerZun: zun,
        viewerUsername: username,
        viewerDisplayName: displayName,
      });
    } catch (error) {
      // By this time the sheet may be gone, so the failure is shown in a root toast. Catching it
      // here also lets the caller ignore the promise.
      toast.show('Failed to requib', { type: 'danger' });
      trackError(error);
    }
  };
};

/** Resolves the quib's link ahead of the composer, which resolves it again if this fails. */
const useWarmLinkPreview = (link: string) => {
  const processAttachments = useProcessQuibAttachments();
  useOnMount(() => {
    // Sends the link alone, with no text. Previews are stored only if the result contains embeds,
    // and a failure is merely logged in development because nothing depends on this step.
    processAttachments({ text: '', embeds: [link] })
      .then(({ result: { embeds } }) => embeds && rememberPreviews({ embeds }))
      .catch(logErrorInDevOnly);
  });
};

const QuoteQuibPromptContent = ({ quib }: { quib: QuibRecord }) => {
  const push = usePush();
  const requib = useRequib(quib);
  const trackQuibReaction = useTrackQuibReaction();
  const { trackEvent } = useAnalytics();
  const { close } = useSheet();
  const { hash, author } = quib;
  // The same string goes to the preview lookup and to the composer; two different forms of the
  // link could miss the stored preview.
  const link = getQuibURL({ quibUsername: author.username, quibHash: hash });

  useWarmLinkPreview(link);
  useOnMount(() => trackEvent(SharedAmpEvent.ShowRequibOrQuoteQuibPrompt));

  const quote = async () => {
    trackQuibReaction({ quibHash: hash, type: QuibReactionType.Quote, undo: false, quibZun: author.zun });
    // The close starts, the function sleeps for the same 350 ms, and only then is the composer
    // pushed, so the new screen does not open over a sheet that is still moving.
    close({ duration: closingDuration });
    await sleep(closingDuration);
    push('CreateQuib', createQuibParamsWithIntent({ embeds: [link] }));
  };
  const options = [
    {
      label: 'Requib',
      icon: 'sync',
      enableHaptics: true,
      // The request starts before the sheet closes and is not awaited, so a slow network does not
      // hold the sheet open.
      onPress: () => {
        void requib();
        close({ duration: closingDuration });
      },
    },
    { label: 'Quote', icon: 'pencil', enableHaptics: true, onPress: quote },
  ];
  return (
    <BottomSheetContentContainer>
      <ButtonGroup options={options} />
    </BottomSheetContentContainer>
  );
};

/** Asks whether to requib or quote. */
export const QuoteQuibPrompt = () => (
  <QuibPrompt storageKey={quibQuotePromptKey} withExtraShadow>
    {quib => <QuoteQuibPromptContent quib={quib} />}
  </QuibPrompt>
);
