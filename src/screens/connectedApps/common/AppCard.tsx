/*
 * Builds the cards that present an account on the connected-app screens. AccountCard lays out a
 * picture, the names and an optional link, with any details below. AppCard fills it with the app's
 * picture, the viewer's avatar over one corner and a link to the app's profile page. The two
 * exported detail cards wrap AppCard and add a count: users when connecting, followers when
 * disconnecting.
 */
import dayjs from 'dayjs';
import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser } from '@/account/signedIn';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { SignerUserMetadata } from '@/api/records/ConnectedApps';
import type { UserRecord } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Avatar } from '@/components/images/Avatar';
import { Well } from '@/components/layout/Well';
import { Text2 } from '@/components/text/Text2';
import { hitSlopLg } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { webOrigin } from '@/settings';
import { formatNumber } from '@/utilities/numbers';

/**
 * Passing true drops the suffix, so a time three days back gives "3 days" and callers add "ago"
 * where they want it. fromNow comes from the relativeTime plugin of dayjs, which must be extended
 * before the first call.
 */
export const timeSince = (time: number) => dayjs(time).fromNow(true);

export const AppPicture = ({ pfpUrl }: { pfpUrl?: string }) => (
  <Avatar pfpUrl={pfpUrl} diameter={68} shouldFadeIn={false} style={styles.appPicture} />
);

/**
 * Renders nothing for an undefined or empty address, so callers needn't check. An empty label
 * leaves the icon alone, and the accessibility label then falls back to a fixed text.
 */
const ExternalLink = ({ label, externalUrl }: { label: string; externalUrl?: string }) => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  if (!externalUrl) return null;
  const open = () => {
    trackEvent(AmpEvent.VisitingExternalURL, { externalUrl });
    openAddress(externalUrl).catch(trackError);
  };
  return (
    <Press
      accessibilityRole="link"
      accessibilityLabel={label || 'Open profile page'}
      hitSlop={hitSlopLg}
      style={styles.link}
      onPress={open}
    >
      {label !== '' && (
        <Text2 size="xs" color="muted">
          {label}
        </Text2>
      )}
      <Octicons name="link-external" size={12} color={colors.textMuted} />
    </Press>
  );
};

/**
 * The picture is a node and not an address, which lets AppCard pass two overlapping avatars.
 */
type AccountCardProps = { account: UserRecord; picture: ReactNode; link?: ReactNode };

/** An account's picture and names; the children go under a divider. */
export const AccountCard = ({ account, picture, link, children }: PropsWithChildren<AccountCardProps>) => {
  const { atoms } = useTheme();
  return (
    <Well>
      <View style={styles.identity}>
        {picture}
        <View style={styles.names}>
          <Text2 size="xl" weight="semibold" numberOfLines={1}>
            {account.displayName}
          </Text2>
          {!!account.username && (
            <Text2 color="muted" numberOfLines={1}>
              @{account.username}
            </Text2>
          )}
        </View>
        {link}
      </View>
      {children && <View style={[styles.details, atoms.borderT]}>{children}</View>}
    </Well>
  );
};

/**
 * Without a username, `app.username && ...` passes on the undefined or empty value, and the link
 * disappears. With the username "sam" the address is the web origin followed by "/sam".
 */
const AppCard = ({ app, children }: PropsWithChildren<{ app: UserRecord }>) => {
  const viewer = useCurrentUser();
  return (
    <AccountCard
      account={app}
      picture={
        <View style={styles.pictures}>
          <AppPicture pfpUrl={app.pfp?.url} />
          <Avatar pfpUrl={viewer?.pfp?.url} diameter={34} shouldFadeIn={false} style={styles.viewerPicture} />
        </View>
      }
      link={<ExternalLink label="" externalUrl={app.username && `${webOrigin}/${app.username}`} />}
    >
      {children}
    </AccountCard>
  );
};

const Count = ({ count, label }: { count: number; label: string }) => (
  <Text2 color="muted">
    <Text2 weight="bold">{formatNumber(count)}</Text2> {label}
  </Text2>
);

/**
 * Exactly one user gives the singular; zero takes the plural like the rest. An app with one user,
 * created two years ago, reads "1 User · Joined 2 years ago".
 */
export const ConnectAppAppDetails = ({
  app,
  appMetadata: { usersCount, createdAt },
}: {
  app: UserRecord;
  appMetadata: SignerUserMetadata;
}) => (
  <AppCard app={app}>
    <Count
      count={usersCount}
      label={`${usersCount === 1 ? 'User' : 'Users'} · Joined ${timeSince(createdAt)} ago`}
    />
  </AppCard>
);

/**
 * Comparing with undefined keeps a count of zero visible. When the count is undefined the child is
 * false, so AccountCard leaves out the divider too.
 */
export const DisconnectAppAppDetails = ({ app }: { app: UserRecord }) => (
  <AppCard app={app}>
    {app.followerCount !== undefined && <Count count={app.followerCount} label="Followers" />}
  </AppCard>
);

/**
 * The 68-point app picture leaves 12 points free in its 80-point box. The 34-point viewer avatar
 * sits in the bottom right corner and so overlaps the picture by 22 points in each direction.
 */
const styles = StyleSheet.create({
  appPicture: { borderRadius: 14 },
  viewerPicture: { position: 'absolute', right: 0, bottom: 0 },
  pictures: { width: 80, height: 80 },
  identity: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3 },
  names: { flex: 1 },
  link: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: sizes.s1 },
  details: { gap: sizes.s3, marginTop: sizes.s3, paddingTop: sizes.s3 },
});
