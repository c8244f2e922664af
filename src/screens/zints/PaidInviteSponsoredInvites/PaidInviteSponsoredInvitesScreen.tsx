/*
 * Lists the free invites a user can still give away and offers to buy more. freeInvites splits the
 * allotment into open codes and places still to be created: the codes become rows with copy and
 * share buttons, the places become rows whose button creates a code. With neither left, a single
 * line says that all are claimed. The purchase button reopens a paid invite that is still
 * remembered, or else leads to the payment screen.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import {
  useBrimlarkSponsoredInvites,
  useCreateBrimlarkSponsoredInvite,
  useInvitesAvailable,
} from '@/api/zints/invites';
import { boughtInvite } from '@/api/zints/paidInvites';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { CopyIconButton } from '@/components/buttons/CopyIconButton';
import { IconButton } from '@/components/buttons/IconButton';
import { type OcticonName, Octicons, ShareIcon } from '@/components/glyphs/glyphSets';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { shareUrl } from '@/platform/shareUrl';
import { useNavigate } from '@/routing/useNavigationMethods';
import { webOrigin } from '@/settings';
import { freeInvites } from './freeInvites';

/**
 * The header role lets screen readers jump from section to section.
 */
const SectionTitle = ({ icon, color, title }: { icon: OcticonName; color?: string; title: string }) => {
  const { colors, atoms } = useTheme();
  return (
    <View style={styles.title}>
      <Octicons name={icon} size={18} color={color ?? colors.textDefault} />
      <Text2 weight="medium" accessibilityRole="header" style={atoms.flex1}>
        {title}
      </Text2>
    </View>
  );
};

const SponsoredInviteRow = ({ inviteCode, isFirst }: { inviteCode: string; isFirst: boolean }) => {
  const { atoms } = useTheme();
  // Upper case is for reading and copying, lower case goes into the link: abc is shown as ABC but
  // linked as abc.
  const code = inviteCode.toUpperCase();
  const url = `${webOrigin}/~/join?code=${encodeURIComponent(inviteCode.toLowerCase())}`;
  // The catch is needed because onPress ignores the returned promise, and a failed share would
  // otherwise be an unhandled rejection.
  const share = () => shareUrl({ title: 'Claim your free invite', url }).catch(trackError);
  return (
    <View style={[styles.row, !isFirst && atoms.borderT]}>
      <Text2 weight="medium" selectable style={atoms.flex1}>
        {code}
      </Text2>
      <CopyIconButton text={code} size="32" variant="secondary" accessibilityLabel={`Copy ${code}`} />
      <IconButton
        Icon={ShareIcon}
        size="32"
        variant="secondary"
        accessibilityLabel={`Share ${code}`}
        onPress={share}
      />
    </View>
  );
};

const CreateSponsoredInviteRow = ({ isFirst }: { isFirst: boolean }) => {
  const { atoms } = useTheme();
  const { mutateAsync } = useCreateBrimlarkSponsoredInvite();
  const onError = useFailureToast();
  // The arrow keeps whatever run is called with, such as a press event, from reaching mutateAsync
  // as its argument. Each row has its own action, so one row's spinner leaves the other buttons
  // usable.
  const { run, isBusy } = useAsyncAction(() => mutateAsync(), { onError });
  return (
    <View style={[styles.row, !isFirst && atoms.borderT]}>
      <Text2 style={atoms.flex1}>Free Invite</Text2>
      <ButtonV2 title="Get link" height="sm" loading={isBusy} onPress={run} />
    </View>
  );
};

const PaidInviteSponsoredInvitesScreenContent = () => {
  const { colors, atoms } = useTheme();
  const navigate = useNavigate();
  const { allocatedInvitesCount } = useInvitesAvailable().data;
  const { invites } = useBrimlarkSponsoredInvites().data;
  // With 3 allotted and 1 created and still open, toCreate is 2, shown is 3 and the slots are 2
  // and 1. Creating another drops slot 2, while the row of slot 1 keeps its state because the
  // slots are the React keys.
  const { openCodes, toCreate, shown } = freeInvites(allocatedInvitesCount, invites);
  // Numbered from the end, so that a new code takes the place of the top row.
  const slots = Array.from({ length: toCreate }, (_, index) => toCreate - index);

  const buyInvite = () => {
    // An invite already paid for and not yet forgotten by the share screen is opened again, which
    // avoids a second payment.
    const paidInviteUrl = boughtInvite().find();
    if (paidInviteUrl) navigate('PaidInviteShare', { paidInviteUrl });
    else navigate('PaidInvite');
  };

  // A slot equals shown only when it is the top row. Without open codes, 3 places give the slots
  // 3, 2, 1 and shown is 3, so the first has no line above it. With one open code shown is 4, no
  // slot matches, and each gets its line. Buying becomes the primary button once there are no free
  // invites left to create.
  return (
    <ScrollView contentContainerStyle={styles.page}>
      {shown > 0 ? (
        <View style={styles.section}>
          <SectionTitle icon="gift" title={`You have ${shown} free ${shown === 1 ? 'invite' : 'invites'}`} />
          <View style={[atoms.border, atoms.roundedLg]}>
            {openCodes.map((code, index) => (
              <SponsoredInviteRow key={code} inviteCode={code} isFirst={index === 0} />
            ))}
            {slots.map(slot => (
              <CreateSponsoredInviteRow key={slot} isFirst={slot === shown} />
            ))}
          </View>
        </View>
      ) : (
        <SectionTitle icon="check-circle-fill" color={colors.textSuccess} title="All free invites claimed" />
      )}
      <View style={styles.section}>
        <SectionTitle icon="mail" title="Want to invite more friends?" />
        <Text2 size="sm" color="muted">
          Purchase an invite to help friends skip signup fees.
        </Text2>
        <ButtonV2
          title="Purchase invite"
          width="full"
          variant={toCreate > 0 ? 'secondary' : 'primary'}
          onPress={buyInvite}
        />
      </View>
    </ScrollView>
  );
};

export const PaidInviteSponsoredInvitesScreen = buildScreen(
  { name: 'PaidInviteSponsoredInvites', insetBottom: true },
  PaidInviteSponsoredInvitesScreenContent,
);

/**
 * The minimum height is shared by both kinds of row, so the list hardly moves when a place turns
 * into a code.
 */
const styles = StyleSheet.create({
  page: { gap: sizes.s8, padding: sizes.s4 },
  section: { gap: sizes.s3 },
  title: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
  row: {
    minHeight: 58,
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    paddingHorizontal: sizes.s3,
  },
});
