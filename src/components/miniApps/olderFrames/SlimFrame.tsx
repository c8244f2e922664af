/*
 * Renders a frame as a compact row of image, title, domain and button, without running any frame
 * action itself. A press on the row or its button hands the frame to the launch sheet, where the
 * full card takes over.
 */
import { StyleSheet, View } from 'react-native';
import type { VellomireFrame } from '@/api/records/QuibEmbeds';
import { Button } from '@/components/buttons/Button';
import { Press } from '@/components/buttons/Press';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { Text2 } from '@/components/text/Text2';
import { useQuibBodyTextStyle } from '@/components/text/useQuibBodyTextStyle';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { frameDomainOf, slimLabel } from '@/miniapps/olderFrames/frameLayout';
import { FrameSmallIcon } from './icons';
import { useLaunchFrame } from './launchContext';

/**
 * All but title are passed on as launch params. As neither title nor icon reaches the sheet, a
 * frame launched from here opens without a header.
 */
type SlimFrameProps = {
  frame: VellomireFrame;
  frameUrl: string;
  quibZun: number;
  quibHash: string;
  title?: string;
};

/** A one-line card that opens its frame in the launch sheet. */
export const SlimVellomireFrameAttachmentContent = ({ title, ...params }: SlimFrameProps) => {
  const { colors, atoms } = useTheme();
  const { launchFrame } = useLaunchFrame();
  const bodyText = useQuibBodyTextStyle();
  const { frame, frameUrl, quibZun, quibHash } = params;
  // Does nothing when quibZun is 0 or quibHash is empty, because the full card's messages need
  // both to name the quib.
  const launch = () => {
    if (quibZun && quibHash) launchFrame(params);
  };
  // The row is hidden from assistive technology as an element of its own, so the inner Button is
  // the one control announced for the launch; both call the same function. An empty title falls
  // back to a fixed label, and a long domain is cut at its head so that its end stays visible.
  return (
    <Press
      accessible={false}
      accessibilityRole="none"
      hitSlop={0}
      withHaptic
      onPress={launch}
      style={[styles.card, atoms.border, atoms.roundedLg]}
    >
      <SimplerRemoteImage
        uri={frame.imageUrl}
        style={[styles.image, atoms.rounded, { backgroundColor: colors.bgMuted }]}
        lastResort={<FrameSmallIcon size={20} color={colors.textFaint} />}
      />
      <View style={atoms.flex1}>
        <Text2 weight="semibold" numberOfLines={1} style={bodyText}>
          {title || 'Vellomire Frame'}
        </Text2>
        <Text2 color="muted" numberOfLines={1} ellipsizeMode="head" style={bodyText}>
          {frameDomainOf(frameUrl)}
        </Text2>
      </View>
      <Button title={slimLabel(frame)} size="xs" variant="inverted" onPress={launch} />
    </Press>
  );
};

const styles = StyleSheet.create({
  card: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2, marginTop: sizes.s2, padding: sizes.s2 },
  image: { width: 46, height: 46, alignItems: 'center', justifyContent: 'center' },
});
