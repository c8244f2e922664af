/*
 * Builds a channel's invite link and copies it to the clipboard when the box is pressed. The press
 * is reported first, then the copy is attempted, and a toast appears only if the copy succeeded.
 */
import { setStringAsync } from 'expo-clipboard';
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { Press } from '@/components/buttons/Press';
import { CopyIcon } from '@/components/glyphs/CopyIcon';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { webOrigin } from '@/settings';

type Invite = { channelKey: string; inviteCode: string };

/**
 * Both values are encoded because one sits in the path and the other in the query. A code such as
 * `a&b` becomes `a%26b`; unencoded, the `&` would end the parameter after `a`.
 */
const getBrimlarkInviteUrl = ({ channelKey, inviteCode }: Invite) =>
  `${webOrigin}/~/channel/${encodeURIComponent(channelKey)}/join?inviteCode=${encodeURIComponent(inviteCode)}`;

/** A box that copies the channel's invite link. */
export const ShareInviteLink = (invite: Invite) => {
  const { atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  const copy = async () => {
    // Reported before the copy, so the event counts presses, including those whose copy fails.
    trackEvent(SharedAmpEvent.CopyChannelInviteLink, { channelKey: invite.channelKey });
    // `setStringAsync` resolves to a boolean and can also reject. Both kinds of failure end up as
    // false here, so a failed copy shows no toast and leaves no unhandled rejection.
    const isCopied = await setStringAsync(getBrimlarkInviteUrl(invite)).catch(() => false);
    if (isCopied) toast.show('Link copied to clipboard');
  };
  return (
    <Press
      hitSlop={0}
      onPress={copy}
      style={[atoms.border, atoms.roundedLg, styles.box]}
      pressedStyle={styles.pressed}
    >
      <View style={atoms.flex1}>
        <Text2 size="sm" weight="medium">
          Share invite link
        </Text2>
        <Text2 size="xs" color="muted">
          Share with people you trust. Avoid posting publicly.
        </Text2>
      </View>
      <CopyIcon size={17} />
    </Press>
  );
};

const styles = StyleSheet.create({
  box: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, padding: sizes.s3 },
  pressed: { opacity: 0.5 },
});
