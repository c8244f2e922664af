/*
 * Renders the sheet for sharing one quib: a send panel wrapped around three buttons that copy the
 * link, pass it to a share menu or open an image of the quib. QuibPrompt supplies the quib, and
 * the content derives a single link from its author's username and hash, which copying and sharing
 * both use. Sharing elsewhere and saving the image close the sheet, while copying leaves it open
 * so that its confirmation stays visible.
 */
import { setStringAsync } from 'expo-clipboard';
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { RoundButton } from '@/components/buttons/RoundButton';
import { SendQuibPanel } from '@/components/directQuibs/share/SendQuibPanel';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { BottomSheetHeader } from '@/components/sheets/BottomSheetHeader';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { sizes } from '@/components/theme/sizes';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { shareUrl } from '@/platform/shareUrl';
import { getQuibURL } from '@/routing/getQuibURL';
import { serverConfiguration } from '@/settings';
import { shareQuibPromptKey } from '@/storage/promptKeys';
import { useOnMount, useTimedFlag } from '@/utilities/hooks';
import { resolveUsernameShort } from '@/utilities/userNames';
import { QuibPrompt } from './QuibPrompt';

const copiedDuration = 3000;

const CopyLink = ({ link }: { link: string }) => {
  const { trackEvent } = useAnalytics();
  const trackQuibClick = useTrackQuibClick();
  const [isCopied, showCopied] = useTimedFlag(copiedDuration);

  const copy = async () => {
    // Both events are tracked before the clipboard is written, so they count presses, including
    // those whose copy fails.
    trackEvent(SharedAmpEvent.ShareQuibCopy);
    trackQuibClick({ type: QuibClickType.ShareLink });
    // The confirmation needs a truthy result from the clipboard call. A rejection goes to
    // trackError, whose return value then decides instead.
    if (await setStringAsync(link).catch(trackError)) showCopied();
  };
  return isCopied ? (
    <RoundButton icon="check" title="Copied!" onPress={copy} />
  ) : (
    <RoundButton icon="link" title="Copy link" onPress={copy} />
  );
};

const ShareQuibPromptContent = ({ quib }: { quib: QuibRecord }) => {
  const { hash, author } = quib;
  const { trackEvent } = useAnalytics();
  const trackQuibClick = useTrackQuibClick();
  const { close } = useSheet();
  const link = getQuibURL({ quibUsername: author.username, quibHash: hash });

  // Runs on mount rather than during render, so that re-rendering the open sheet doesn't count as
  // showing it again.
  useOnMount(() => trackEvent(SharedAmpEvent.ShowShareQuibPrompt));

  const shareElsewhere = async () => {
    const { action } = await shareUrl({ title: `Quib by ${resolveUsernameShort(author)}`, url: link });
    // Returning here leaves the sheet open and untracked, so the user can still choose another
    // way. A rejected share also skips the lines below and ends in the button's catch.
    if (action === 'dismissedAction') return;
    trackEvent(SharedAmpEvent.ShareQuibMenu);
    trackQuibClick({ type: QuibClickType.ShareNative });
    close();
  };
  const saveImage = () => {
    trackEvent(SharedAmpEvent.ClickQuibShareableImage);
    trackQuibClick({ type: QuibClickType.ShareImage });
    const address = `${serverConfiguration.baseApiUrl}/v2/quib-image?quibHash=${encodeURIComponent(hash)}`;
    // Not awaited: the sheet closes at once, and a failure to open the address is only passed to
    // trackError.
    openAddress(address).catch(trackError);
    close();
  };
  return (
    <BottomSheetContentContainer>
      <BottomSheetHeader title="Share quib" />
      <SendQuibPanel quib={quib}>
        <View style={styles.ways}>
          <CopyLink link={link} />
          <RoundButton icon="share" title="Share to" onPress={() => shareElsewhere().catch(trackError)} />
          <RoundButton icon="image" title="Save image" onPress={saveImage} />
        </View>
      </SendQuibPanel>
    </BottomSheetContentContainer>
  );
};

/** The options for sharing a quib. */
export const ShareQuibPrompt = () => (
  <QuibPrompt storageKey={shareQuibPromptKey}>{quib => <ShareQuibPromptContent quib={quib} />}</QuibPrompt>
);

const styles = StyleSheet.create({
  ways: { flexDirection: 'row', justifyContent: 'center', gap: sizes.s8, paddingVertical: sizes.s2 },
});
