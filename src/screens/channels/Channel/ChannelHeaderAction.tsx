/*
 * Draws the pill beside the channel key and opens whatever the channel links to. A tap tries three
 * destinations in order: a mini app from the newer embed metadata, a frame from the older
 * metadata, and last the plain target address. The metadata is optional, so a channel with just a
 * title and a target still works.
 */
import { StyleSheet } from 'react-native';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { Press } from '@/components/buttons/Press';
import { ExpandFrameIcon } from '@/components/channels/icons';
import { Octicons } from '@/components/glyphs/glyphSets';
import { useLaunchFrame as useLaunchOlderFrame } from '@/components/miniApps/olderFrames/launchContext';
import { useLaunchFrame } from '@/components/miniApps/useLaunchFrame';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { isWebOrAppAddress } from '@/platform/openableAddress';
import { usePossiblyNavigateOrOpenUrl } from '@/routing/usePossiblyNavigateOrOpenUrl';
import { appAccountZun } from '@/settings';
import { DEFAULT_QUIB_HASH } from '@/utilities/defaultQuib';

/**
 * Required makes the action itself mandatory, so the parent has to check for it before rendering;
 * the metadata may still be missing.
 */
type ChannelHeaderActionProps = Required<Pick<ChannelRecord, 'headerAction'>> &
  Pick<ChannelRecord, 'headerActionMetadata'>;

export const ChannelHeaderAction = ({
  headerAction: { title, target },
  headerActionMetadata,
}: ChannelHeaderActionProps) => {
  const { dark, colors, atoms } = useTheme();
  const follow = usePossiblyNavigateOrOpenUrl();
  const launchMiniApp = useLaunchFrame();
  const { launchFrame } = useLaunchOlderFrame();
  const frame = headerActionMetadata?.frame;
  // Text and icon share this colour, and the pill's background switches on the same dark flag, so
  // the two have to be changed as a pair to stay legible.
  const color = dark ? colors.textLight : colors.textAction;

  const open = () => {
    // The empty object lets the destructuring succeed when there is no metadata. Both values are
    // then undefined and the checks below fall through to the target.
    const { frameEmbed, author } = headerActionMetadata?.frameEmbedNext ?? {};
    const action = frameEmbed?.button?.action;
    // The order matters: a channel can carry both kinds of metadata, and the newer embed wins. If
    // neither yields something to launch and the target fails the address check, the tap does
    // nothing.
    if (action?.type === 'launch_frame')
      launchMiniApp({ config: action, author, context: { type: 'dev_preview' } });
    else if (frame?.frameUrl)
      launchFrame({ quibHash: DEFAULT_QUIB_HASH, quibZun: appAccountZun, frame, frameUrl: frame.frameUrl });
    // Whoever runs the channel wrote the target.
    else if (isWebOrAppAddress(target)) follow({ url: target });
  };

  return (
    <Press
      accessibilityRole="link"
      onPress={open}
      style={[styles.pill, { backgroundColor: dark ? colors.bgMuted : colors.bgLightPurple }]}
      pressedStyle={atoms.opacity75}
    >
      {frame?.frameUrl ? (
        <ExpandFrameIcon size={12} color={color} />
      ) : (
        <Octicons name="link" size={12} color={color} />
      )}
      <Text2 size="sm" weight="medium" numberOfLines={1} style={[styles.title, { color }]}>
        {title}
      </Text2>
    </Press>
  );
};

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    flexShrink: 1,
    gap: sizes.s1,
    minHeight: 24,
    paddingHorizontal: sizes.s2,
    borderRadius: 12,
  },
  title: { flexShrink: 1 },
});
