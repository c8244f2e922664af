import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { UserRecord } from '@/api/records/UserRecord';
import { useConnectedAccounts } from '@/api/users/accountDetails';
import { XTopHatIcon } from '@/components/quibs/header/icons';
import { OptionalSection } from '@/components/screen/OptionalSection';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useConnectX } from '@/components/users/useConnectX';
import { trackError } from '@/errors/trackError';
import { openInAppBrowser } from '@/platform/openAddress';
import { useNavigationMethods } from '@/routing/useNavigationMethods';
import { xWebOrigin } from '@/settings';
import { findXAccount } from '../profileView';
import { Chip, ChipPlaceholder } from './Chip';

const XAccountChip = ({ username, onPress }: { username: string; onPress: () => void }) => {
  const { colors } = useTheme();
  return (
    <Chip
      accessibilityLabel={`${username} on X`}
      icon={<XTopHatIcon size={12} color={colors.textMuted} />}
      text={username}
      onPress={onPress}
    />
  );
};

const ConnectedAccountsSelf = () => {
  const { colors, atoms } = useTheme();
  const account = findXAccount(useConnectedAccounts().flatData);
  const { navigate, afterWork } = useNavigationMethods();
  const { run: connect } = useConnectX('user profile', () =>
    afterWork(actions => actions.navigate('ConnectedAccounts', { success: true })),
  );
  return account ? (
    <XAccountChip
      username={account.username}
      onPress={() => navigate('ConnectedAccounts', { success: false })}
    />
  ) : (
    <Chip
      accessibilityLabel="Connect X"
      icon={<XTopHatIcon size={14} color={colors.textMuted} />}
      text="Connect"
      style={atoms.border}
      onPress={connect}
    />
  );
};

export const ConnectedAccountsSection = ({ user, isOwn }: { user: UserRecord; isOwn: boolean }) => {
  const { trackEvent } = useAnalytics();
  if (isOwn) {
    return (
      <OptionalSection placeholder={<ChipPlaceholder />}>
        <ConnectedAccountsSelf />
      </OptionalSection>
    );
  }
  const username = findXAccount(user.connectedAccounts)?.username;
  if (!username) return null;
  const open = () => {
    trackEvent(SharedAmpEvent.PressUserProfileXAccount, {});
    openInAppBrowser(`${xWebOrigin}/${encodeURIComponent(username)}`, {
      dismissButtonStyle: 'close',
      readerMode: false,
    }).catch(trackError);
  };
  return <XAccountChip username={username} onPress={open} />;
};
