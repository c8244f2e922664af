/*
 * Provides the composer's ways out: on to the preview, over to the drafts, or away with or without
 * a question about saving. Publishing and leaving both call `settle` first, so that they judge and
 * pass on the thread with its last links matched and its draft saved. The publish button doesn't
 * send anything itself; it hands the quibs to the preview screen as route parameters.
 */
import { useIsFocused } from '@react-navigation/native';
import { Keyboard, StyleSheet, View } from 'react-native';
import { AmpEvent, MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useEscape } from '@/platform/useBackPress';
import { usePush } from '@/routing/useNavigationMethods';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { useUserAppContext } from '@/state/UserAppContext';
import { quibComposerDraftSavePromptKey } from '@/storage/promptKeys';
import { useParentQuib } from '../useParentQuib';
import { useComposer, useThreadValue } from './ComposerProvider';
import { useThreadChannel } from './channels/useThreadChannel';
import { embedUrls, processedEmbeds } from './embeds';
import { canPublish, closeMentionList, embedsOf, hasContent, mentionInProgress } from './thread';
import { useCloseComposer } from './useCloseComposer';

const PublishButton = () => {
  const { settle } = useComposer();
  const { longQuibByteLimit } = useUserAppContext();
  const { trackEvent } = useAnalytics();
  const push = usePush();
  const isThread = useThreadValue(thread => thread.quibs.length > 1);
  const isEnabled = useThreadValue(thread => canPublish(thread, longQuibByteLimit));
  const { isClosed } = useThreadChannel();
  // The quib itself may not be loaded, so the preview gets the hash alongside it.
  const { parentQuib } = useParentQuib(useThreadValue(thread => thread.parentQuibHash));

  const preview = () => {
    // Settling can change the thread, since it matches links that were typed last. The check is
    // therefore repeated on the result, as the button's state came from the thread before it.
    const thread = settle();
    if (!canPublish(thread, longQuibByteLimit)) return;
    const { channelKey, parentQuibHash, activeDraftId } = thread;
    // The thread keeps embeds apart from its quibs, under each quib's `localKey`. This joins them
    // and passes them in two forms, as URLs and as processed embeds.
    const queuedQuibs = thread.quibs.map(quib => {
      const embeds = embedsOf(thread, quib.localKey);
      return { ...quib, embeds: embedUrls(embeds), processedEmbeds: processedEmbeds(embeds) };
    });
    Keyboard.dismiss();
    const hasEmbeds = queuedQuibs.some(quib => quib.embeds.length > 0);
    trackEvent(AmpEvent.ClickCreateQuib, { channelKey, isReply: !!parentQuibHash, hasEmbeds });
    push('PreviewQuib', { parentQuib, parentQuibHash, channelKey, activeDraftId, queuedQuibs });
  };
  return (
    <ButtonV2
      title={isThread ? 'Quib all' : 'Quib'}
      height="sm"
      disabled={!isEnabled || isClosed}
      onPress={preview}
    />
  );
};

/**
 * Cancel and Escape share `leave` but treat the keyboard differently: Cancel dismisses it at once,
 * while Escape leaves it alone.
 */
export const ComposerHeader = () => {
  const { settle, store } = useComposer();
  const { trackEvent } = useAnalytics();
  const { showGlobalPrompt } = useGlobalPrompts();
  const close = useCloseComposer();
  const push = usePush();

  const leave = () => {
    // With content, the prompt decides what happens next and the composer stays open behind it. An
    // empty thread closes straight away.
    const shouldShowQuibDraftsSheet = hasContent(settle());
    trackEvent(MobileAmpEvent.CancelQuibComposer, { shouldShowQuibDraftsSheet });
    if (shouldShowQuibDraftsSheet) showGlobalPrompt({ key: quibComposerDraftSavePromptKey });
    else close();
  };
  const cancel = () => {
    Keyboard.dismiss();
    leave();
  };
  // Keeps the focus in the field, for those who go on writing.
  const stepBack = () => {
    // Escape first closes an open mention list, and it takes a second press to leave. If the
    // mention's text is still empty, the first press leaves.
    if (mentionInProgress(store.get())?.text) store.update(closeMentionList);
    else leave();
  };
  // The hook must run on each render, so the handler is withdrawn instead when the screen loses
  // focus. Otherwise an Escape meant for the preview or the drafts on top would also act on the
  // composer beneath.
  useEscape(useIsFocused() ? stepBack : undefined);
  const openDrafts = () => {
    Keyboard.dismiss();
    push('DraftQuibs');
  };
  return (
    <View style={styles.header}>
      <Press onPress={cancel} style={styles.cancel}>
        <Text2 color="muted">Cancel</Text2>
      </Press>
      <ButtonV2 title="Drafts" variant="bare" height="sm" onPress={openDrafts} />
      <PublishButton />
    </View>
  );
};

const styles = StyleSheet.create({
  header: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1, height: 52, paddingRight: sizes.s3 },
  cancel: { minHeight: 44, justifyContent: 'center', marginRight: 'auto', paddingHorizontal: sizes.s3 },
});
