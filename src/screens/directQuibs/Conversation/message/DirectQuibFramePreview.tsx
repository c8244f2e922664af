/*
 * Draws an older frame as a pressable card with its image, the domain it came from and an expand
 * badge. Pressing it records a click and hands the frame to the launch context, which opens it.
 * The card keeps no state: what it shows follows from the two props and the theme.
 */
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { VellomireFrame } from '@/api/records/QuibEmbeds';
import { Press } from '@/components/buttons/Press';
import { ExpandFrameIcon } from '@/components/channels/icons';
import { FrameImage } from '@/components/miniApps/olderFrames/FrameImage';
import { FrameSmallIcon } from '@/components/miniApps/olderFrames/icons';
import { useLaunchFrame } from '@/components/miniApps/olderFrames/launchContext';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { frameAspectRatio, frameDomainOf } from '@/miniapps/olderFrames/frameLayout';
import { appAccountZun } from '@/settings';
import { DEFAULT_QUIB_HASH } from '@/utilities/defaultQuib';

type DirectQuibFramePreviewProps = {
  frame: VellomireFrame;
  /** The page that the frame is from. Its post URL won't do: the page's author could name any other site there. */
  frameUrl: string;
};

/** An older frame's image, which opens the frame in the launch sheet. */
export const DirectQuibFramePreview = ({ frame, frameUrl }: DirectQuibFramePreviewProps) => {
  const { colors, atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const { launchFrame } = useLaunchFrame();
  const domain = frameDomainOf(frameUrl);

  const open = () => {
    trackEvent(SharedAmpEvent.ClickFramePreview);
    // Neither identifier comes from the message: each launch from this card passes the same
    // default hash and app account, and just the frame and its page differ.
    launchFrame({ quibHash: DEFAULT_QUIB_HASH, quibZun: appAccountZun, frame, frameUrl });
  };
  // A frame whose ratio is exactly 1 may grow to a height of 300, while a 1.91 one stops at 200.
  // The domain is shortened at its head, so a long run of subdomains can't push the end that names
  // the site out of view.
  return (
    <Press
      accessibilityLabel={`Open the frame from ${domain}`}
      hitSlop={0}
      onPress={open}
      pressedStyle={atoms.opacity75}
      style={[
        styles.card,
        atoms.border,
        atoms.roundedLg,
        { backgroundColor: colors.bgFrameActionsUnderneath },
      ]}
    >
      <FrameImage frame={frame} maxHeight={frameAspectRatio(frame) === 1 ? 300 : 200} />
      <View style={styles.footer}>
        <FrameSmallIcon size={20} color={colors.textMuted} />
        <Text2 size="xs" color="muted" numberOfLines={1} ellipsizeMode="head" style={atoms.flex1}>
          {domain}
        </Text2>
        <View style={[styles.badge, { backgroundColor: colors.bgHighlightGray }]}>
          <ExpandFrameIcon size={16} color={colors.textMuted} />
        </View>
      </View>
    </Press>
  );
};

/**
 * Hiding the overflow clips the image to the card's rounded corners.
 */
const styles = StyleSheet.create({
  card: { marginBottom: sizes.s2, overflow: 'hidden' },
  footer: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2, padding: sizes.s2 },
  badge: { width: 24, height: 24, borderRadius: 12, alignItems: 'center', justifyContent: 'center' },
});
