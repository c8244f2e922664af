/*
 * Shows a channel's invite link, if it has one, above a button that replaces the code behind it.
 * The code is read from the channel record, while the reset runs through its own mutation hook,
 * whose result is not used here. A new link therefore appears when the record changes, not when
 * the button's action ends.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { useResetChannelInviteCode } from '@/api/channels/channelInvites';
import { useChannel } from '@/api/channels/channels';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import type { ScreenProps } from '@/components/screen/buildScreen';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { ShareInviteLink } from '../ShareInviteLink';

const ChannelManageInviteLinkScreenContent = ({ route }: ScreenProps<'ChannelManageInviteLink'>) => {
  const { channelKey } = route.params;
  const { colors } = useTheme();
  const { inviteCode } = useChannel({ key: channelKey }).data;
  const resetInviteCode = useResetChannelInviteCode();
  const toast = useRootToast();
  const { run: reset, isBusy } = useAsyncAction(
    async () => {
      // The toast waits for the mutation, so a rejection skips it and goes to onError instead.
      await resetInviteCode({ channelKey });
      toast.show('Invite link was reset');
    },
    {
      onError: cause => {
        // The wrapper gives reports a fixed message and keeps the real error as its cause.
        trackError(new Error('Failed to update invite code', { cause }));
        toast.show('Failed to reset link', { type: 'danger' });
      },
    },
  );
  // Without a code the button remains, since only the share part depends on it. While a reset
  // runs, the button is disabled and dimmed, so another tap can't start a second one.
  return (
    <ScrollView contentContainerStyle={styles.content}>
      {!!inviteCode && <ShareInviteLink channelKey={channelKey} inviteCode={inviteCode} />}
      <Press
        accessibilityLabel="Reset link"
        disabled={isBusy}
        onPress={reset}
        style={[styles.reset, isBusy && styles.dimmed]}
        pressedStyle={styles.dimmed}
      >
        <View style={[styles.circle, { backgroundColor: colors.bgElevated }]}>
          <Octicons name="sync" size={20} color={colors.textDefault} />
        </View>
        <Text2 weight="medium">Reset link</Text2>
      </Press>
    </ScrollView>
  );
};

export const ChannelManageInviteLinkScreen = buildScreen(
  { name: 'ChannelManageInviteLink', avoidKeyboard: true },
  ChannelManageInviteLinkScreenContent,
);

const styles = StyleSheet.create({
  content: { gap: sizes.s4, paddingHorizontal: sizes.s4, paddingVertical: sizes.s3 },
  reset: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, minHeight: 44 },
  circle: { width: 40, height: 40, borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
  dimmed: { opacity: 0.3 },
});
