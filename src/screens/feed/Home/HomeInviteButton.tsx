/*
 * Draws the header button that opens the sponsored invites screen, for users whom
 * `useCanAccessZints` lets through. `InviteButton` reads the data of both invite queries without a
 * loading check, so it must stay under the `Suspense` boundary, which shows nothing while
 * something inside it suspends. A render error goes to `trackError` and leaves the header without
 * the button. The comparison of the two counts picks the icon, the border and the text color
 * together.
 */
import { Suspense } from 'react';
import { StyleSheet } from 'react-native';
import Svg, { Circle, Path, Rect } from 'react-native-svg';
import { useBrimlarkSponsoredInvites, useInvitesAvailable } from '@/api/zints/invites';
import { HeaderButton } from '@/components/feed/HeaderButton';
import { ErrorBoundary } from '@/components/screen/ErrorBoundary';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { useNavigate } from '@/routing/useNavigationMethods';
import { useCanAccessZints } from '@/state/useCanAccessZints';

/**
 * Shared by both icons, so the bow keeps its shape when the button switches between the muted and
 * the highlighted look. It is drawn in the same 16 by 16 view box in each.
 */
const ribbon =
  'M8 5C5.5 5 4 4.2 4 2.9 4 2 4.7 1.4 5.5 1.4 7 1.4 8 3 8 5ZM8 5c2.5 0 4-.8 4-2.1 0-.9-.7-1.5-1.5-1.5C9 1.4 8 3 8 5Z';

const InviteIcon = () => {
  const { colors } = useTheme();
  return (
    <Svg
      width={16}
      height={16}
      viewBox="0 0 16 16"
      fill="none"
      stroke={colors.textMuted}
      strokeWidth={1.3}
      strokeLinejoin="round"
      aria-hidden
    >
      <Rect x={1.5} y={5} width={13} height={3.2} rx={0.8} />
      <Path d="M2.7 8.2v5.1c0 .7.5 1.2 1.2 1.2h8.2c.7 0 1.2-.5 1.2-1.2V8.2M8 5v9.5" />
      <Path d={ribbon} />
    </Svg>
  );
};

const InviteIconActive = () => {
  const { colors } = useTheme();
  return (
    <Svg width={16} height={16} viewBox="0 0 16 16" aria-hidden>
      <Path d={ribbon} fill="none" stroke={colors.textLink} strokeWidth={1.3} />
      <Path
        d="M2 5h5.4v3.4H1.2V5.8C1.2 5.4 1.6 5 2 5Zm6.6 0H14c.4 0 .8.4.8.8v2.6H8.6V5ZM2.4 9.4h5v5.2H3.8c-.8 0-1.4-.6-1.4-1.4V9.4Zm6.2 0h5v3.8c0 .8-.6 1.4-1.4 1.4H8.6V9.4Z"
        fill={colors.textLink}
      />
      <Circle cx={13.4} cy={2.6} r={2.4} fill={colors.textDanger} />
    </Svg>
  );
};

const styles = StyleSheet.create({ button: { width: 70, height: 32, flexDirection: 'row', gap: 5 } });

const InviteButton = () => {
  const { colors } = useTheme();
  const navigate = useNavigate();
  const { data: available } = useInvitesAvailable();
  const { data: sponsored } = useBrimlarkSponsoredInvites();
  // With 3 allocated and 2 sponsored invites the button is highlighted; with 3 and 3 it is muted.
  // Only the look changes: a press opens the same screen in both cases, so past invites stay
  // reachable.
  const hasInvitesLeft = available.allocatedInvitesCount > sponsored.invites.length;
  return (
    <HeaderButton
      haptics
      accessibilityLabel="Invite"
      onPress={() => navigate('PaidInviteSponsoredInvites')}
      style={[styles.button, { borderColor: hasInvitesLeft ? colors.actionPrimary : colors.borderDefault }]}
    >
      {hasInvitesLeft ? <InviteIconActive /> : <InviteIcon />}
      <Text2 size="xs" weight="medium" color={hasInvitesLeft ? 'primary' : 'muted'}>
        Invite
      </Text2>
    </HeaderButton>
  );
};

/** Highlighted while free invites are left. Never blocks the feeds from rendering. */
export const HomeInviteButton = () =>
  useCanAccessZints() && (
    <ErrorBoundary onError={trackError} renderFailure={() => null}>
      <Suspense>
        <InviteButton />
      </Suspense>
    </ErrorBoundary>
  );
