/*
 * Lists the addresses the signed-in user has verified and keeps the buttons for adding one below
 * them. A single query feeds the whole screen: its rows go to the list, the query itself drives
 * pull-to-refresh and paging, and the same rows tell the buttons which addresses are already
 * there. With no rows, an empty state takes the place of the list, and the buttons stay.
 */
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import type { VerificationRecord } from '@/api/records/AccountDetails';
import { useVerificationsWithRefreshOnMount } from '@/api/users/accountDetails';
import { PagedList } from '@/components/lists/PagedList';
import { usePullToRefreshInfinite } from '@/components/lists/usePullToRefreshInfinite';
import { buildScreen } from '@/components/screen/buildScreen';
import { Empty } from '@/components/states/Empty';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { Verification } from './Verification';
import { VerifyButtons } from './VerifyButtons';

const renderVerification = ({ item }: { item: VerificationRecord }) => <Verification verification={item} />;
/**
 * The address alone is the row's key, so it has to be unique within the list.
 */
const extractAddress = ({ address }: VerificationRecord) => address;

const emptyMessage = 'By verifying an address, you can prove ownership of NFTs.';

/**
 * Passed as the list's header, so it scrolls with the rows and is absent while there are none.
 */
const Intro = () => (
  <View style={styles.block}>
    <Text2 color="muted">Add a proof of ownership of an Ethereum or Solana account to your profile.</Text2>
    <Text2 color="muted">No onchain transaction is needed.</Text2>
  </View>
);

const ConnectedAddressesScreenContent = () => {
  const { zun } = useCurrentUser_UNSAFE();
  const query = useVerificationsWithRefreshOnMount({ zun });
  const { refreshControl } = usePullToRefreshInfinite(query);
  // An undefined result is treated as an empty list, so the length check and the buttons below
  // need no case of their own for it.
  const verifications = query.flatData ?? [];

  return (
    <>
      {verifications.length ? (
        <PagedList
          name="ConnectedAddressesScreen"
          items={verifications}
          renderItem={renderVerification}
          keyExtractor={extractAddress}
          ListHeaderComponent={Intro}
          emptyMessage={emptyMessage}
          refreshControl={refreshControl}
          query={query}
        />
      ) : (
        <Empty icon="link" message={emptyMessage} />
      )}
      <VerifyButtons verifications={verifications} />
    </>
  );
};

export const ConnectedAddressesScreen = buildScreen(
  { name: 'ConnectedAddresses' },
  ConnectedAddressesScreenContent,
);

const styles = StyleSheet.create({ block: { padding: sizes.s4, gap: sizes.s2 } });
