/*
 * Shows the signed-in user's linked X account, or a way to link one. The account list alone
 * decides which row is drawn: an entry whose platform is 'x' gives the row with Disconnect, and an
 * undefined list or one without such an entry gives the row with Connect. Connecting hands the
 * list's refetch to the connect hook, while disconnecting asks for confirmation before it sends
 * the removal. Separately, route params with success set close the in-app browser and invalidate
 * the cached account list and user records, so that the newly linked account can appear.
 */
import { type PropsWithChildren, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { ConnectedAccount } from '@/api/records/UserRecord';
import {
  useConnectedAccountsWithRefreshOnMount,
  useInvalidateConnectedAccounts,
} from '@/api/users/accountDetails';
import { useRemoveConnectedAccount } from '@/api/users/userProfile';
import { useInvalidateUser, useInvalidateUserByZun } from '@/api/users/users';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { EditorPage } from '@/components/fields/EditorPage';
import { XTopHatIcon } from '@/components/quibs/header/icons';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useConnectX } from '@/components/users/useConnectX';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { askToConfirm } from '@/platform/askToConfirm';
import { dismissInAppBrowser } from '@/platform/openAddress';

const XRow = ({ children }: PropsWithChildren) => {
  const { colors } = useTheme();
  return (
    <View style={styles.row}>
      <View style={styles.logo}>
        <XTopHatIcon size={14} color={colors.textLight} />
      </View>
      {children}
    </View>
  );
};

/**
 * The screen passes the list's refetch as onReturn. This row keeps no result of its own: it is
 * replaced by the connected row once the refetched list contains an X account.
 */
const ConnectXRow = ({ onReturn }: { onReturn: () => unknown }) => {
  const { run: connect, isBusy } = useConnectX('socials settings', onReturn);
  return (
    <XRow>
      <Text2 weight="semibold" style={styles.name}>
        X <Text2 color="muted">(formerly Twitter)</Text2>
      </Text2>
      <ButtonV2 title="Connect" height="sm" loading={isBusy} onPress={connect} />
    </XRow>
  );
};

const ConnectedXAccountRow = ({
  account: { connectedAccountId, username },
}: {
  account: ConnectedAccount;
}) => {
  const { zun } = useCurrentUser_UNSAFE();
  const { trackEvent } = useAnalytics();
  const removeConnectedAccount = useRemoveConnectedAccount();
  // The removal's promise is returned so that its outcome reaches useAsyncAction. Without the
  // return, a rejected request could not lead to the failure toast.
  const { run: disconnect, isBusy } = useAsyncAction(
    () => {
      // Tracked after the user has confirmed but before the request is sent, so a cancelled dialog
      // isn't counted and a failed removal is.
      trackEvent(SharedAmpEvent.PressDisconnectXAccount);
      return removeConnectedAccount({ connectedAccountId, zun });
    },
    { onError: useFailureToast() },
  );
  // The button's busy state comes from disconnect, which starts only after the user has confirmed,
  // so it doesn't cover the time the dialog is open.
  const askToDisconnect = async () => {
    const title = 'Are you sure you want to disconnect this account?';
    if (await askToConfirm({ title, confirm: 'Disconnect', isDestructive: true })) await disconnect();
  };
  return (
    <XRow>
      <Text2 weight="semibold" numberOfLines={1} style={styles.name}>
        {username}
      </Text2>
      <ButtonV2
        title="Disconnect"
        variant="tertiary"
        height="sm"
        loading={isBusy}
        onPress={askToDisconnect}
      />
    </XRow>
  );
};

/** Each navigation brings a new params object, also when the flag was set before. */
const useRefreshAfterAuthorization = (params: { success: boolean }) => {
  const { zun } = useCurrentUser_UNSAFE();
  const invalidateConnectedAccounts = useInvalidateConnectedAccounts();
  const invalidateUser = useInvalidateUser();
  const invalidateUserByZun = useInvalidateUserByZun();
  // The effect depends on the params object and not just on its flag. Two authorizations in a row
  // both carry success true, and comparing the boolean would skip the second refresh.
  useEffect(() => {
    // The profile editor opens this screen with success false, and such a visit leaves the browser
    // and the caches alone.
    if (!params.success) return;
    void dismissInAppBrowser();
    void invalidateConnectedAccounts();
    // The user record carries connected accounts too, and the profile editor falls back to them,
    // so refreshing the list alone would leave that copy stale. None of these calls is awaited, so
    // a slow one doesn't hold up the next.
    void invalidateUser({ zun });
    void invalidateUserByZun({ zun });
  }, [params, zun, invalidateConnectedAccounts, invalidateUser, invalidateUserByZun]);
};

const ConnectedAccountsScreenContent = ({ route: { params } }: ScreenProps<'ConnectedAccounts'>) => {
  const { flatData, refetch } = useConnectedAccountsWithRefreshOnMount();
  useRefreshAfterAuthorization(params);
  const account = flatData?.find(({ platform }) => platform === 'x');
  return (
    <EditorPage>
      <Text2 color="muted">
        Verify your X account to display it on your profile and reach more users on Brimlark.
      </Text2>
      {account ? <ConnectedXAccountRow account={account} /> : <ConnectXRow onReturn={refetch} />}
    </EditorPage>
  );
};

export const ConnectedAccountsScreen = buildScreen(
  { name: 'ConnectedAccounts' },
  ConnectedAccountsScreenContent,
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, minHeight: sizes.s14 },
  // The brand's own colour, in both themes.
  logo: {
    width: 32,
    height: 32,
    borderRadius: 16,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'black',
  },
  name: { flex: 1 },
});
