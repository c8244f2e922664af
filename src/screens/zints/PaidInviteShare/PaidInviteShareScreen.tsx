/*
 * Shows a paid invite as a QR code, with buttons to share or copy its link. The link arrives as a
 * route parameter, while boughtInvite remembers it so that it can be found again without paying
 * twice. It is forgotten once the link has been shared or copied, and in any case when the screen
 * unmounts, because the effect returns forgetInvite as its cleanup.
 */
import { useEffect } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { boughtInvite } from '@/api/zints/paidInvites';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { useCopyText } from '@/components/buttons/useCopyText';
import { CopyIcon } from '@/components/glyphs/CopyIcon';
import { Octicons, ShareIcon } from '@/components/glyphs/glyphSets';
import { Avatar } from '@/components/images/Avatar';
import { QrCode } from '@/components/images/QrCode';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { shareUrl } from '@/platform/shareUrl';

/**
 * Shows the first ten pictures at most, so 12 channels give 10 avatars. The ring in the page's
 * background colour sets the overlapping circles apart.
 */
const Channels = ({ images }: { images: string[] }) => {
  const { colors, atoms } = useTheme();
  return (
    <View style={[styles.channels, atoms.border, atoms.roundedLg]}>
      <Text2 color="faint" style={atoms.flex1}>
        Channels
      </Text2>
      {images.slice(0, 10).map((url, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the list is fixed, and channels can share a picture
        <View key={index} style={[styles.channel, { borderColor: colors.bgAppStart }]}>
          <Avatar pfpUrl={url} diameter={24} />
        </View>
      ))}
    </View>
  );
};

/** The next one is then a new purchase. */
const forgetInvite = () => boughtInvite().forget();

const PaidInviteShareScreenContent = ({ route }: ScreenProps<'PaidInviteShare'>) => {
  // Without channel images the list is empty, which changes the text below and leaves out the
  // channels row.
  const { paidInviteUrl: url, paidInviteChannelImages: images = [] } = route.params;
  const { colors, atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const { copy, copied } = useCopyText({ text: url, copiedFor: 3000 });

  const { run: share } = useAsyncAction(async () => {
    const { action } = await shareUrl({ title: 'Join Brimlark for free', url });
    // Closing the share sheet without sharing keeps the invite remembered for now and sends no
    // event.
    if (action === 'dismissedAction') return;
    // Reached once sharing has gone through; if shareUrl rejects, this and the event are skipped.
    forgetInvite();
    trackEvent(SharedAmpEvent.ClickShareGiftInvite);
  });
  const copyLink = async () => {
    // A failed copy must not forget the invite, as the user has no link in hand yet.
    if (!(await copy())) return;
    forgetInvite();
    trackEvent(SharedAmpEvent.ClickCopyGiftInviteLink);
  };
  // A friend may have scanned the code.
  useEffect(() => forgetInvite, []);

  // The buttons sit outside the ScrollView, so they stay in reach when the code and the channels
  // don't fit on the screen.
  return (
    <>
      <ScrollView contentContainerStyle={styles.page}>
        <Text2 color="muted">Have your friend scan the code below, or send them a link.</Text2>
        <Text2 color="muted">
          {images.length
            ? 'They will get free access to Brimlark and the channels you chose.'
            : 'They will get free access to Brimlark.'}
        </Text2>
        <View style={styles.middle}>
          <View style={styles.note}>
            <Octicons name="history" size={14} color={colors.textFaint} />
            <Text2 size="sm" color="faint">
              This is a single use code
            </Text2>
          </View>
          <View style={[styles.code, atoms.rounded]}>
            <QrCode value={url} size={200} accessibilityLabel="QR code of the invite link" />
          </View>
        </View>
        {images.length > 0 && <Channels images={images} />}
      </ScrollView>
      <View style={styles.buttons}>
        <ButtonV2 title="Share" variant="secondary" width="flex1" Icon={ShareIcon} onPress={share} />
        <ButtonV2 title={copied ? 'Copied!' : 'Copy link'} width="flex1" Icon={CopyIcon} onPress={copyLink} />
      </View>
    </>
  );
};

export const PaidInviteShareScreen = buildScreen(
  { name: 'PaidInviteShare', insetBottom: true },
  PaidInviteShareScreenContent,
);

/**
 * A channel circle is 24 wide plus a border of 2 on either side, 28 in all, so a radius of 14
 * makes it round. The margin of -10 slides each one over its neighbour. With flexGrow on page and
 * middle, the code is centred when there is room to spare, and the page scrolls when there is not.
 */
const styles = StyleSheet.create({
  page: { flexGrow: 1, gap: sizes.s2, paddingHorizontal: sizes.s4, paddingTop: sizes.s2 },
  middle: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    gap: sizes.s3,
    paddingVertical: sizes.s2,
  },
  note: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
  code: { overflow: 'hidden' },
  channels: { flexDirection: 'row', alignItems: 'center', padding: sizes.s3 },
  channel: { marginLeft: -10, borderWidth: 2, borderRadius: 14 },
  buttons: { flexDirection: 'row', gap: sizes.s3, padding: sizes.s4 },
});
