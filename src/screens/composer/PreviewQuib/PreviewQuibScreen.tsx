/*
 * Renders a queued thread the way it will look once published, with the publish bar below it. Each
 * queued quib is dressed up as a full quib record with a made-up hash, the current user as author
 * and zero counts, so the ordinary quib component can draw it. Embeds come from what the composer
 * already resolved, topped up by a fetch for links it had not.
 */
import { useState } from 'react';
import { Pressable, ScrollView, StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useNonSuspenseChannelFromGlobalCache } from '@/api/channels/channels';
import { useQuibAttachments } from '@/api/composer/attachments';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { RowBoundary } from '@/components/lists/RowBoundary';
import { Quib } from '@/components/quibs/Quib';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { ToastHost } from '@/components/toasts/ToastHost';
import { noResolvedEmbeds, pickEmbeds, unresolvedUrls } from '../resolvedEmbeds';
import { PreviewBar } from './PreviewBar';
import type { Preview, PreviewedQuib } from './usePublishSteps';

/**
 * Padding keeps each byte at two digits (7 becomes "07"), so 40 bytes make 80 hex characters.
 */
const randomHash = () =>
  Array.from(crypto.getRandomValues(new Uint8Array(40)), byte => byte.toString(16).padStart(2, '0')).join('');

/** A link typed just before the preview opened has no record yet. */
const useEmbeds = ({ embeds, processedEmbeds = noResolvedEmbeds }: PreviewedQuib) => {
  // Just the links that have no record are requested. Until the answer arrives, the records at
  // hand are shown; after that, both sources are combined by the quib's own list of embeds.
  const fetched = useQuibAttachments({ embeds: unresolvedUrls(embeds, processedEmbeds) });
  return fetched ? pickEmbeds(embeds, [processedEmbeds, fetched]) : processedEmbeds;
};

/**
 * Neighbours are recognised by identity with entries of the queue, so the queued object must come
 * from this same preview. In a thread of three, the first two rows get the replying position and
 * the last gets none. Channel tags appear on the first row, and not at all when the thread replies
 * to another quib.
 */
const PreviewRow = ({ preview, queued }: { preview: Preview; queued: PreviewedQuib }) => {
  const { queuedQuibs, parentQuib, channelKey } = preview;
  // The function is passed uncalled, so React runs it for the first render and keeps the result.
  // The hash and the time below thus stay the same while the row re-renders, for example when it
  // expands.
  const [hash] = useState(randomHash);
  const [timestamp] = useState(Date.now);
  const [isExpanded, setIsExpanded] = useState(false);
  const author = useCurrentUser_UNSAFE();
  const { data: channel } = useNonSuspenseChannelFromGlobalCache({ key: channelKey });
  const embeds = useEmbeds(queued);
  const quib: QuibRecord = {
    hash,
    threadHash: hash,
    channel,
    author,
    parentAuthor: parentQuib?.author,
    text: queued.text.trim(),
    mentions: queued.userMentions,
    channelMentions: queued.channelMentions,
    timestamp,
    embeds,
    replies: { count: 0 },
    reactions: { count: 0 },
    requibs: { count: 0 },
  };
  return (
    <Pressable accessible={false} onPress={() => setIsExpanded(true)}>
      {/* This quib doesn't exist yet, so there is nothing else for a tap to open. */}
      <View style={styles.inert}>
        <Quib
          quib={quib}
          threadPosition={queued === queuedQuibs.at(-1) ? undefined : 'create_quib_inline_replying_to'}
          showChannelTags={queued === queuedQuibs[0] && !parentQuib}
          truncateQuibText={!isExpanded}
          hideActions
          hideBottomBorder
          hideTimestamp
          omitMenuActions
        />
      </View>
    </Pressable>
  );
};

/**
 * The local key identifies a row, since queued quibs have no hash of their own yet. The toast host
 * wraps the bar as well, so publishing errors show on this screen.
 */
const PreviewQuibScreenContent = ({ route: { params: preview } }: ScreenProps<'PreviewQuib'>) => (
  <ToastHost>
    <ScrollView>
      {preview.queuedQuibs.map(queued => (
        <RowBoundary key={queued.localKey} rowKey={String(queued.localKey)}>
          <PreviewRow preview={preview} queued={queued} />
        </RowBoundary>
      ))}
    </ScrollView>
    <PreviewBar preview={preview} />
  </ToastHost>
);

export const PreviewQuibScreen = buildScreen(
  { name: 'PreviewQuib', insetBottom: true },
  PreviewQuibScreenContent,
);

/**
 * The view takes the touch itself and keeps it from its children, so links and images inside the
 * quib don't react, and the tap goes up to the pressable that expands the text.
 */
const styles = StyleSheet.create({ inert: { pointerEvents: 'box-only' } });
