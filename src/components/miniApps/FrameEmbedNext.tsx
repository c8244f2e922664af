import { StyleSheet, View } from 'react-native';
import type { MiniAppEmbed } from '@/api/records/QuibEmbeds';
import { Press } from '@/components/buttons/Press';
import { SimplerRemoteImage } from '@/components/images/SimplerRemoteImage';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { MiniAppLocationContext } from '@/miniapps/formats/host';
import { clipped } from '@/platform/clipped';
import { useLaunchFrame } from './useLaunchFrame';
import { useViewToken } from './useViewToken';

type CardProps = { frameEmbed: MiniAppEmbed; disabled?: boolean };

/** A mini app's card: its image and one button. */
export const FrameEmbedNext = ({
  frameEmbed: { frameUrl = '', frameEmbed, imageAspectRatio, author },
  context,
  disabled,
  debug,
}: CardProps & { context: MiniAppLocationContext; debug?: boolean }) => {
  const { dark, colors, atoms } = useTheme();
  const launchFrame = useLaunchFrame();
  const viewToken = useViewToken();
  const { title, action } = frameEmbed?.button ?? {};

  const press = () => {
    if (action?.type === 'launch_frame') launchFrame({ config: action, context, author, debug });
    else if (action?.type === 'view_token') void viewToken({ url: frameUrl, token: action.token });
  };

  return (
    <View style={[styles.card, atoms.border, atoms.rounded]}>
      <View style={{ aspectRatio: imageAspectRatio === '1:1' ? 1 : 1.5, backgroundColor: colors.bgMuted }}>
        <SimplerRemoteImage uri={frameEmbed?.imageUrl} style={styles.image} />
      </View>
      <Press
        accessibilityLabel={title}
        disabled={disabled}
        onPress={press}
        style={[styles.button, { backgroundColor: colors.actionQuaternary }, disabled && styles.disabled]}
      >
        <Text2 size="sm" weight="semibold" color={dark ? 'light' : 'primary'} numberOfLines={1}>
          {title}
        </Text2>
      </Press>
    </View>
  );
};

/** The card of a mini app that a quib links to. */
export const FrameEmbedAttachment = ({
  quibZun,
  quibHash,
  frameEmbed,
  disabled,
}: CardProps & { quibZun: number; quibHash: string }) => (
  <View style={styles.attachment}>
    <FrameEmbedNext
      frameEmbed={frameEmbed}
      disabled={disabled}
      context={{
        type: 'quib_embed',
        embed: frameEmbed.frameUrl ?? '',
        quib: { zun: quibZun, hash: quibHash },
      }}
    />
  </View>
);

const styles = StyleSheet.create({
  attachment: { marginTop: sizes.s2 },
  image: { position: 'absolute', width: '100%', height: '100%' },
  card: { ...clipped },
  button: { height: 44, alignItems: 'center', justifyContent: 'center', paddingHorizontal: sizes.s3 },
  disabled: { opacity: 0.5 },
});
