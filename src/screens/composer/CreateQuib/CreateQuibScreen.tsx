/*
 * Lays out the composer for a quib and gives its parts one shared thread. The route's intent goes
 * into ComposerProvider, and the header, the quib list, the mention lists, the footer and the
 * prompts are its children, so they meet through the thread in its store and not through props. A
 * mention being typed in the thread brings up the mention lists and takes away the footer, and a
 * pick from a list is written back as an update of the thread.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser } from '@/account/signedIn';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { usePrefetchUserFollowingChannels } from '@/api/channels/channelLists';
import { UserBoostActiveBanner } from '@/components/feed/UserBoostActiveBanner';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { sizes } from '@/components/theme/sizes';
import { ToastHost } from '@/components/toasts/ToastHost';
import { UserMentionAutocomplete } from '@/components/users/UserMentionAutocomplete';
import { useOnMount } from '@/utilities/hooks';
import { QuibComposerActionsPrompt } from './actions/QuibComposerActionsPrompt';
import { ComposerActions } from './ComposerActions';
import { ComposerHeader } from './ComposerHeader';
import { ComposerProvider, useComposer, useThreadValue } from './ComposerProvider';
import { ChannelMentionAutocomplete } from './channels/ChannelMentionAutocomplete';
import { QuibChannelSelectorPrompt } from './channels/QuibChannelSelectorPrompt';
import { LongTextBanner } from './LongTextBanner';
import { QueuedQuibs } from './QueuedQuibs';
import { QuibComposerDraftSavePropmt } from './QuibComposerDraftSavePropmt';
import { completeMention, type MentionPick, mentionInProgress } from './thread';

const MentionLists = () => {
  const { store } = useComposer();
  // Type and text are selected as two plain strings, so neither depends on the identity of the
  // object that mentionInProgress returns.
  const type = useThreadValue(thread => mentionInProgress(thread)?.type);
  const text = useThreadValue(thread => mentionInProgress(thread)?.text);
  const complete = (pick: MentionPick) => store.update(thread => completeMention(thread, pick));
  // Past this point both lists are mounted, but just the one of the matching type gets the text.
  // With type 'user' and text 'pil', the user list gets 'pil' and the channel list gets undefined.
  if (!type) return null;
  return (
    <>
      <UserMentionAutocomplete
        mentionText={type === 'user' ? text : undefined}
        onAutocompleteMention={user => complete({ type: 'user', user })}
      />
      <ChannelMentionAutocomplete
        mentionText={type === 'channel' ? text : undefined}
        onAutocompleteMention={channel => complete({ type: 'channel', channel })}
      />
    </>
  );
};

/** Hidden while a mention is typed, so that its list has the room. */
const Footer = () => {
  // An empty mention text counts as no mention here, while MentionLists goes by the type alone.
  // The footer is hidden by style and stays mounted, so the banners keep their state, such as a
  // dismissed LongTextBanner.
  const isHidden = useThreadValue(thread => !!mentionInProgress(thread)?.text);
  const isReply = useThreadValue(thread => !!thread.parentQuibHash);
  return (
    <View style={isHidden && styles.hidden}>
      <View style={styles.banners}>
        <LongTextBanner />
        {!isReply && <UserBoostActiveBanner type="composer" />}
      </View>
      <ComposerActions isReply={isReply} />
    </View>
  );
};

const useOpening = () => {
  const { trackEvent } = useAnalytics();
  const zun = useCurrentUser()?.zun;
  const prefetchChannels = usePrefetchUserFollowingChannels();
  // The effect event sees the latest prefetchChannels without being a dependency, so the effect
  // below runs again for a new zun and not for a new function.
  const prefetch = useEffectEvent(() => void prefetchChannels({ forComposer: true }));
  useOnMount(() => trackEvent(AmpEvent.AddQuibModalShown));
  useEffect(() => {
    // The user can still be unknown on the first render. The test is against undefined and not for
    // truthiness, so a zun of 0 would count as a user.
    if (zun !== undefined) prefetch();
  }, [zun]);
};

const CreateQuibScreenContent = ({ route }: ScreenProps<'CreateQuib'>) => {
  useOpening();
  return (
    <ToastHost>
      <ComposerProvider intent={route.params?.intent}>
        <ComposerHeader />
        <QueuedQuibs />
        <MentionLists />
        <Footer />
        <QuibChannelSelectorPrompt />
        <QuibComposerActionsPrompt />
        <QuibComposerDraftSavePropmt />
      </ComposerProvider>
    </ToastHost>
  );
};

export const CreateQuibScreen = buildScreen(
  { name: 'CreateQuib', insetTop: true, insetBottom: true, avoidKeyboard: true, keyboardVerticalOffset: 0 },
  CreateQuibScreenContent,
);

const styles = StyleSheet.create({
  hidden: { display: 'none' },
  banners: { gap: sizes.s1, paddingHorizontal: sizes.s3 },
});
