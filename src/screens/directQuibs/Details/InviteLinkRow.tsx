/*
 * Renders one pressable row whose look and action both depend on whether an invite code exists.
 * With a code, the row shows the shortened link and a press copies it. Without one, it offers to
 * create a link and shows a spinner while that work runs. The parent passes the code in, so the
 * row switches from one form to the other when that prop changes.
 */
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { displayLinkOf } from '@/components/directQuibs/groups/inviteLink';
import { ChevronRightIcon, Octicons } from '@/components/glyphs/glyphSets';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useCopyInviteLink, useOpenInviteLink } from '../useInviteLink';

/** Copies the group's link, or creates one. */
export const DirectQuibsConversationDetailsInviteLinkRow = ({
  conversationId,
  inviteCode,
}: {
  conversationId: string;
  inviteCode?: string;
}) => {
  const { colors, atoms } = useTheme();
  // Both hooks run on each render, whichever one the press will use, because React needs the same
  // hook order when a code appears between two renders.
  const copy = useCopyInviteLink(inviteCode);
  const create = useOpenInviteLink(conversationId, inviteCode);
  const title = inviteCode ? 'Share invite link' : 'Create invite link';
  // Used just in the branch without a code; the copy branch has its own icon and no busy state of
  // its own.
  const createIcon = create.isBusy ? (
    <LoadingIndicator />
  ) : (
    <ChevronRightIcon size={24} color={colors.textMuted} />
  );
  return (
    <Press loading={create.isBusy} onPress={inviteCode ? copy : create.run} style={styles.row}>
      <View style={[styles.disc, atoms.border]}>
        <Octicons name="link" size={20} color={colors.textMuted} />
      </View>
      <View style={atoms.flex1}>
        <Text2 weight="medium">{title}</Text2>
        {!!inviteCode && (
          <Text2 size="xs" color="muted" numberOfLines={1}>
            {displayLinkOf(inviteCode)}
          </Text2>
        )}
      </View>
      {inviteCode ? (
        <View style={[styles.disc, { backgroundColor: colors.bgElevated }]}>
          <Octicons name="copy" />
        </View>
      ) : (
        createIcon
      )}
    </Press>
  );
};

const styles = StyleSheet.create({
  row: { height: 82, flexDirection: 'row', alignItems: 'center', gap: sizes.s3, paddingHorizontal: sizes.s4 },
  disc: { width: 42, height: 42, borderRadius: 21, alignItems: 'center', justifyContent: 'center' },
});
