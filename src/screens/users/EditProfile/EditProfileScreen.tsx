/*
 * Shows the profile of the signed-in user as rows, each leading to the screen that edits it. Most
 * values come straight from the cached user, so the page can be drawn at once. The X account is
 * the exception: its row loads a separate list inside its own error boundary and suspense, and
 * falls back to the accounts in the user record when that fails. Loading or failing there leaves
 * the other rows usable.
 */
import { type ComponentProps, Suspense } from 'react';
import { ScrollView, StyleSheet } from 'react-native';
import { useGloballyCachedCurrentUser } from '@/account/useGloballyCachedCurrentUser';
import type { ConnectedAccount } from '@/api/records/UserRecord';
import { useConnectedAccountsWithRefreshOnMount } from '@/api/users/accountDetails';
import { StaticFormField } from '@/components/fields/StaticFormField';
import { Avatar } from '@/components/images/Avatar';
import { buildScreen } from '@/components/screen/buildScreen';
import { ErrorBoundary } from '@/components/screen/ErrorBoundary';
import { useFailedReads } from '@/components/screen/useFailedReads';
import { sizes } from '@/components/theme/sizes';
import { trackError } from '@/errors/trackError';
import { usePush } from '@/routing/useNavigationMethods';

/**
 * The props are spread last, so a row can replace the label width or the dash that stands for a
 * missing value.
 */
const Row = (props: ComponentProps<typeof StaticFormField>) => (
  <StaticFormField labelWidth={132} placeholder="–" {...props} />
);

/**
 * Shared by the loaded list and the fallback, so both look and behave alike. It passes success
 * false because the accounts screen takes true as a finished authorization and would refresh its
 * data.
 */
const XAccountRow = ({ accounts }: { accounts: readonly ConnectedAccount[] | undefined }) => {
  const push = usePush();
  const account = accounts?.find(({ platform }) => platform === 'x');
  return (
    <Row
      label="X account"
      value={account?.username}
      onPress={() => push('ConnectedAccounts', { success: false })}
    />
  );
};

/**
 * A component of its own, so that a hook that suspends or throws does so below the boundaries in
 * the page. Called in the page itself, it would take all the rows with it.
 */
const EditProfileXAccountField = () => {
  const { flatData } = useConnectedAccountsWithRefreshOnMount();
  return <XAccountRow accounts={flatData} />;
};

/** When the list can't be loaded, the user record may still know the account. */
const XAccountFieldOfUser = ({ error }: { error: unknown }) => {
  useFailedReads(error);
  const user = useGloballyCachedCurrentUser();
  return <XAccountRow accounts={user?.connectedAccounts} />;
};

const EditProfileScreenContent = () => {
  const user = useGloballyCachedCurrentUser();
  const push = usePush();
  return (
    <ScrollView contentContainerStyle={styles.page}>
      <Row label="Display name" value={user?.displayName} onPress={() => push('EditDisplayName')} />
      <Row label="Username" value={user?.username} onPress={() => push('EditUsername')} />
      <Row label="Profile photo" onPress={() => push('EditPfp')}>
        <Avatar pfpUrl={user?.pfp?.url} diameter={32} style={styles.photo} />
      </Row>
      <Row label="Bio" value={user?.profile?.bio?.text} onPress={() => push('EditBio')} />
      <Row
        label="Location"
        value={user?.profile?.location?.description}
        onPress={() => push('EditLocation')}
      />
      <ErrorBoundary onError={trackError} renderFailure={error => <XAccountFieldOfUser error={error} />}>
        <Suspense>
          <EditProfileXAccountField />
        </Suspense>
      </ErrorBoundary>
    </ScrollView>
  );
};

export const EditProfileScreen = buildScreen({ name: 'EditProfile' }, EditProfileScreenContent);

/**
 * The photo is 32 high, and the margins of -6 above and below leave 20 of that for the layout of
 * its row.
 */
const styles = StyleSheet.create({
  page: { paddingHorizontal: sizes.s4, paddingVertical: sizes.s2 },
  // Higher than a line of text, but the rows stay equally high.
  photo: { marginVertical: -6 },
});
