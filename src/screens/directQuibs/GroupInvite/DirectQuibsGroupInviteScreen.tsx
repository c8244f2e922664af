/*
 * Shows what a group invite leads to and lets the viewer join. The invite is looked up by the code
 * in the route, and its record drives the heading, the verdict, the notes and the choice of action
 * at the bottom. Joining adds the viewer with the code, tries to fetch the conversation and then
 * replaces this screen with it. The rules for who may join are kept in inviteStatus.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useFetchDirectQuibConversation } from '@/api/directQuibs/conversations';
import { usePlaintextDirectQuibGroupInvite } from '@/api/directQuibs/groups';
import type { DirectQuibGroupInviteRecord } from '@/api/records/DirectQuibGroupInvite';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { GuardedButton } from '@/components/buttons/GuardedButton';
import { GroupConversationImage } from '@/components/directQuibs/GroupConversationImage';
import { useChangeMembers } from '@/components/directQuibs/groups/useChangeMembers';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { useGoBack } from '@/routing/useNavigationMethods';
import { canJoin, inviteNotes, maxMembers } from './inviteStatus';

/**
 * Mounted only for an invite that can be used, so conversationId is a plain string here and needs
 * no further check.
 */
const JoinButton = ({ conversationId, inviteCode }: { conversationId: string; inviteCode: string }) => {
  const viewer = useCurrentUser_UNSAFE();
  const changeMembers = useChangeMembers(conversationId);
  const fetchConversation = useFetchDirectQuibConversation();
  const navigateAfterWork = useNavigateAfterWork();
  const { trackEvent } = useAnalytics();
  const onError = useFailureToast();
  const { run, isBusy } = useAsyncAction(
    async () => {
      // Marks the attempt, whereas the second event marks success. If adding the viewer fails, the
      // error goes to onError and neither that event nor the navigation happens.
      trackEvent(AmpEvent.ClientDirectQuibInviteJoin, { conversationId });
      await changeMembers('add', [viewer], inviteCode);
      trackEvent(AmpEvent.JoinDirectQuibsGroup, { conversationId });
      // The viewer has joined either way, and the conversation screen has its own retry.
      const response = await fetchConversation({ conversationId }).catch(() => undefined);
      // Undefined when the fetch failed, as the optional chain stops at the missing response. The
      // navigation goes ahead without it.
      const counterParty = response?.result.conversation.participants[0];
      // Replaces rather than pushes, so going back from the conversation doesn't return to an
      // invite that has already been used.
      return navigateAfterWork(({ replace }) =>
        replace('PlaintextDirectQuibsConversation', { conversationId, counterParty, create: false }),
      );
    },
    { onError, staysBusyIf: hasLeft => hasLeft },
  );
  return <GuardedButton title="Join" loading={isBusy} onPress={run} />;
};

/**
 * Picks one outcome by order of precedence: expired, full, joinable, then the way back. The order
 * matters because canJoin looks at neither expiry nor size.
 */
const InviteAction = ({
  invite,
  inviteCode,
}: {
  invite: DirectQuibGroupInviteRecord;
  inviteCode: string;
}) => {
  const goBack = useGoBack();
  const { expired, participantCount = 0, conversationId } = invite;
  // Shows no button here, since the notes above already say to ask the host for a new link.
  if (expired) return null;
  // A group of 1000 gets this text and one of 999 goes on to the next check. A missing count is
  // taken as 0 and so doesn't block joining.
  if (participantCount >= maxMembers)
    return <Text2 color="muted" align="center">{`Groups can have a maximum ${maxMembers} users`}</Text2>;
  // The separate test of conversationId narrows its type for JoinButton; canJoin checks it too,
  // but returns a plain boolean. The key gives each code its own button, so a busy state isn't
  // carried over to another invite.
  return conversationId && canJoin(invite) ? (
    <JoinButton key={inviteCode} conversationId={conversationId} inviteCode={inviteCode} />
  ) : (
    <ButtonV2 title="Back to home" onPress={goBack} />
  );
};

const DirectQuibsGroupInvite = ({
  route: {
    params: { inviteCode },
  },
}: ScreenProps<'DirectQuibsGroupInvite'>) => {
  const { colors, atoms } = useTheme();
  const { bottom } = useSafeAreaInsets();
  const { zun } = useCurrentUser_UNSAFE();
  const invite = usePlaintextDirectQuibGroupInvite({ zun, inviteCode }).data;
  const { trackEvent } = useAnalytics();
  // An effect event reads the latest trackEvent without making it a dependency, so a new function
  // identity doesn't count as another view.
  const trackView = useEffectEvent((conversationId?: string) =>
    trackEvent(AmpEvent.ViewDirectQuibInvite, { conversationId }),
  );
  // Runs on mount and again when the id changes, so an invite whose id arrives later is reported
  // once more with it.
  useEffect(() => trackView(invite.conversationId), [invite.conversationId]);

  return (
    <View style={[styles.page, { backgroundColor: colors.bgAppEnd, paddingBottom: bottom + sizes.s4 }]}>
      <View style={[styles.group, atoms.borderB]}>
        <GroupConversationImage imageURL={invite.photoUrl} diameter={96} />
        <Text2 role="heading" size="2xl" weight="semibold" align="center">
          {(!invite.expired && invite.name) || 'Expired Link'}
        </Text2>
      </View>
      <View style={styles.status}>
        <Text2 size="lg" weight="medium" align="center">
          {canJoin(invite) && !invite.expired ? 'You can join the group.' : 'You cannot join the group.'}
        </Text2>
        {inviteNotes(invite).map(note => (
          <Text2 key={note} color="muted" align="center">
            {note}
          </Text2>
        ))}
      </View>
      <InviteAction invite={invite} inviteCode={inviteCode} />
    </View>
  );
};

export const DirectQuibsGroupInviteScreen = buildScreen(
  { name: 'DirectQuibsGroupInvite' },
  DirectQuibsGroupInvite,
);

const styles = StyleSheet.create({
  page: { flex: 1, paddingHorizontal: sizes.s4 },
  group: { alignItems: 'center', gap: sizes.s4, paddingTop: sizes.s10, paddingBottom: sizes.s6 },
  status: { flex: 1, gap: sizes.s2, paddingVertical: sizes.s6 },
});
