/*
 * Gathers the small debug tools: feed reset and export, image caches, a test purchase, navigation
 * by hand, passkeys, the sync channel and the user quality switch. Most of them pass actions to
 * WithActions or draw a DebugPage, and tell the outcome by toast or alert. The tools share no
 * state with one another; what they change lives in the stores, caches and services behind their
 * hooks. The purchase screen and the onboarding previews depend on the admin flag.
 */
import { Image } from 'expo-image';
import { reloadAsync } from 'expo-updates';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useInAppPurchases } from '@/account/InAppPurchases';
import { useFamilyTools } from '@/api/cache/family';
import { useFetchSyncChannel } from '@/api/devices/syncChannel';
import { buildFeedItemsKey } from '@/api/feed/feedItems';
import { useOffering } from '@/api/purchases/offering';
import { useProductCatalog } from '@/api/purchases/productCatalog';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { PurchaseButton } from '@/components/connectedApps/PurchaseButton';
import { useShowDebugUserQuality } from '@/components/feed/useShowDebugUserQuality';
import { TextInput } from '@/components/fields/TextInput';
import { Divider } from '@/components/glyphs/Divider';
import { OpenEmailAppButton } from '@/components/onboarding/OpenEmailAppButton';
import { buildScreen } from '@/components/screen/buildScreen';
import { Empty } from '@/components/states/Empty';
import { Text2 } from '@/components/text/Text2';
import { useToast } from '@/components/toasts/useToast';
import { deleteStoredPasskey, getStoredPasskeys, isPasskeysSupported } from '@/cryptography/passkeys';
import type { StoredPasskey } from '@/cryptography/records';
import { useVellomireCryptographyKeyStore } from '@/cryptography/stores';
import { logErrorInDevOnly } from '@/errors/devLog';
import { isError, stringifyError } from '@/errors/errors';
import { trackError } from '@/errors/trackError';
import { isWebAddress } from '@/platform/openableAddress';
import { showAlert } from '@/platform/showAlert';
import { resolveUniversalLink } from '@/routing/resolveUniversalLink';
import { useNavigate, useUnmediatedNavigation } from '@/routing/useNavigationMethods';
import { useOpenResolution } from '@/routing/useOpenResolution';
import { debugSyncChannel, webHost } from '@/settings';
import { useIsAdmin } from '@/state/useIsAdmin';
import { useOnMount } from '@/utilities/hooks';
import { resolveUsernameShort } from '@/utilities/userNames';
import { DebugButton, DebugPage, useCopy, ValueRows, WithActions } from './debugLayout';
import { mask, toJson } from './debugText';
import { Block } from './walletParts';

const Benchmarks = () => null;

/**
 * The title and the error text go in as separate arguments, so the alert shows them as heading and
 * body.
 */
const alerting = (title: string) => (error: unknown) => showAlert(title, stringifyError(error));

/**
 * The reload hangs on the OK button, so the success message can be read before the app restarts.
 */
const offerReload = () =>
  showAlert('Success', 'The app will now reload', [
    { text: 'OK', onPress: () => void reloadAsync().catch(alerting('Error reloading')) },
  ]);

const Feed = () => {
  const { apiClient, queryClient } = useFamilyTools();
  const copy = useCopy();
  // Success leads to the reload offer and a rejection to an alert. Both are dealt with here,
  // because an alert button starts this and there is no DebugButton to report a failure.
  const reset = () =>
    void apiClient.resetToNewUserExperience().then(offerReload, alerting('Error resetting'));
  // Nothing is sent until the destructive choice is pressed. Cancel has no handler, so it just
  // closes the alert.
  const confirmReset = () =>
    showAlert(
      'You will unfollow everybody',
      'Resetting to new user experience will make you unfollow all currently followed users',
      [
        { text: 'Cancel', style: 'cancel' },
        { text: 'Unfollow and reset', style: 'destructive', onPress: reset },
      ],
    );
  // Takes the feed from the query cache at press time and fetches nothing. For a feed that isn't
  // cached, getQueryData returns undefined and the copied text is "null".
  const copyFeed = (feedKey: string) => () =>
    copy(
      toJson(queryClient.getQueryData(buildFeedItemsKey({ feedKey, feedType: 'default' })), 2),
      'Copied feed JSON to clipboard',
    );
  return (
    <WithActions
      actions={[
        { title: 'Reset to new user experience', isDanger: true, onPress: confirmReset },
        { title: 'Copy Home feed JSON', onPress: copyFeed('home') },
        { title: 'Copy Trending feed JSON', onPress: copyFeed('trending') },
      ]}
    />
  );
};

const Images = () => {
  const toast = useToast();
  // Builds a callback for then, so the toast waits until the cache call has resolved. A rejection
  // isn't caught here and passes on to DebugButton.
  const say = (text: string) => () => toast.show(text, { placement: 'top' });
  return (
    <WithActions
      actions={[
        {
          title: 'Clear Image Memory Cache',
          onPress: () => Image.clearMemoryCache().then(say('Cleared memory disk cache')),
        },
        {
          title: 'Clear Image Disk Cache',
          onPress: () => Image.clearDiskCache().then(say('Cleared image disk cache')),
        },
      ]}
    />
  );
};

const TestPurchase = () => {
  // One constant goes to both the offering lookup and the purchase button, so the product shown
  // and the one bought belong to the same transaction type.
  const onchainTransactionType = 'create-onchain-signer';
  const { productId } = useOffering({ onchainTransactionType }).data.offering;
  // The store's prices need the catalogue, which is otherwise only fetched before signing in.
  useProductCatalog();
  const { getAvailableOffering, hasPurchasedOffering } = useInAppPurchases();
  // While the store has no such product, the details and the button are left out and only the
  // warning is shown.
  const product = getAvailableOffering({ productId });
  // A purchase that is already owned changes the label and disables the button, so it can't be
  // started again from here.
  const isPurchased = hasPurchasedOffering({ productId });
  return (
    <DebugPage>
      <Text2 size="lg" weight="semibold" color="warn">
        Expect long delays during debug purchases. Apple limits the speed of these transactions, purposefully,
        on TestFlight and Sandbox environments (basically fake purchases). Note that this will charge your
        TestFlight device Apple ID user and we won't be able to clear that state. (Not an issue in general but
        something to note regardless)
      </Text2>
      <Divider marginVertical="none" />
      {product && (
        <>
          <Text2 size="lg" weight="semibold">{`Name: ${product.name}`}</Text2>
          <Text2>{`Product Id: ${productId}`}</Text2>
          <Text2>{`Price: ${product.localizedPrice}`}</Text2>
          <View style={styles.row}>
            <Text2 color={isPurchased ? 'success' : 'default'}>
              {isPurchased ? 'Purchased' : 'Can be purchased'}
            </Text2>
            <PurchaseButton
              onchainTransactionType={onchainTransactionType}
              productId={productId}
              disabled={isPurchased}
            />
          </View>
        </>
      )}
      <Divider marginVertical="none" />
    </DebugPage>
  );
};

/**
 * Wrapping the check around the component means the offering, catalogue and purchase hooks don't
 * run at all for non-admins.
 */
const InAppPurchases = () => (useIsAdmin() ? <TestPurchase /> : null);

/**
 * Each instance keeps its own text, so the two fields on the navigation screen don't affect each
 * other. The text is handed over exactly as typed; trimming or parsing is up to onNavigate.
 */
const Destination = ({
  placeholder,
  onNavigate,
}: {
  placeholder: string;
  onNavigate: (text: string) => void;
}) => {
  const [text, setText] = useState('');
  return (
    <>
      <TextInput
        placeholder={placeholder}
        accessibilityLabel={placeholder}
        autoCorrect={false}
        value={text}
        onChangeText={setText}
      />
      <DebugButton title="Navigate" onPress={() => onNavigate(text)} />
    </>
  );
};

/** Any host will do, and the scheme may be left out. */
const resolveTyped = (text: string) => {
  const url = /^\w+:\/\//.test(text) ? text : `https://${text}`;
  // Has to come before new URL, which throws on text it can't parse.
  if (!isWebAddress(url)) return undefined;
  const { href, pathname, searchParams } = new URL(url);
  // Passes on the href after parsing, so the address, path and query all describe the same
  // normalized URL.
  return resolveUniversalLink({ url: href, pathname, searchParams }, 'system');
};

/**
 * Onboarding steps that an admin can open directly. The routes are also the React keys.
 */
const previews = [
  ['Interests', 'OnboardingInterests'],
  ['Name and description', 'OnboardingDisplayNameAndBio'],
  ['Profile picture', 'OnboardingProfilePicture'],
] as const;

const NavigateTo = () => {
  const navigate = useNavigate();
  const actions = useUnmediatedNavigation();
  const openResolution = useOpenResolution();
  const isAdmin = useIsAdmin();
  // Trimming matters for the scheme test: with a leading space, a full address would fail it and
  // get a second scheme in front. Text that resolves to nothing leaves the screen as it is.
  const follow = (text: string) => {
    const resolution = resolveTyped(text.trim());
    if (resolution) openResolution(resolution, actions);
  };
  return (
    <DebugPage>
      <Destination
        placeholder="Username to navigate to"
        onNavigate={username => navigate('User', { username })}
      />
      <Destination placeholder={`Brimlark path i.e. ${webHost}/~/channel/:channelKey`} onNavigate={follow} />
      <OpenEmailAppButton />
      {isAdmin && (
        <Block title="Onboarding">
          {previews.map(([title, route]) => (
            <DebugButton
              key={route}
              title={title}
              onPress={() => navigate(route, { adminForceNavigate: true })}
            />
          ))}
        </Block>
      )}
    </DebugPage>
  );
};

/**
 * Lists the passkeys stored on this device and lets them be deleted one by one.
 */
const Passkeys = () => {
  const { keyStore } = useVellomireCryptographyKeyStore();
  const toast = useToast();
  // Undefined and an empty list mean different things: undefined draws the "not supported"
  // message, an empty list draws a page without rows.
  const [passkeys, setPasskeys] = useState<StoredPasskey[]>();
  const load = async () => {
    // The stored passkeys are read only once support is confirmed; without it the state stays
    // undefined.
    if (await isPasskeysSupported({ keyStore })) setPasskeys(await getStoredPasskeys({ keyStore }));
  };
  // The list is read again after the deletion and before the toast, so the row is gone by the time
  // the message appears. If a step fails, the later ones are skipped and the button gets the
  // rejection.
  const remove = async ({ credentialId }: StoredPasskey) => {
    await deleteStoredPasskey({ keyStore, credentialId });
    await load();
    toast.show('Passkey deleted', { placement: 'top' });
  };
  // No button runs this first load, so a rejection would go unhandled without its own catch.
  useOnMount(() => void load().catch(trackError));
  if (!passkeys) return <Empty icon="passkey-fill" message="Passkeys are not supported on this device." />;
  return (
    <DebugPage>
      {passkeys.map(passkey => (
        <View key={passkey.credentialId} style={styles.row}>
          <Text2 weight="semibold">{resolveUsernameShort(passkey)}</Text2>
          <DebugButton title="Delete" isDanger onPress={() => remove(passkey)} />
        </View>
      ))}
    </DebugPage>
  );
};

const SyncChannel = () => {
  const fetchSyncChannel = useFetchSyncChannel();
  // The channel comes from the settings. Parts that aren't set show a dash, and without a
  // channelId the fetch is disabled. The signature is drawn as bullets, so just its length can be
  // seen.
  const { base64PublicKey, base64Signature, channelId } = debugSyncChannel;
  // The fetched channel is shown as indented JSON. Errors are handled in the same call to then, so
  // the promise resolves either way.
  const fetchChannel = () =>
    fetchSyncChannel(debugSyncChannel).then(
      data => showAlert(toJson(data, 2)),
      error => {
        logErrorInDevOnly(error);
        // A real Error shows its bare message; anything else that was thrown goes through
        // stringifyError.
        showAlert(`Error fetching channel: ${isError(error) ? error.message : stringifyError(error)}`);
      },
    );
  return (
    <WithActions actions={[{ title: 'Fetch channel', disabled: !channelId, onPress: fetchChannel }]}>
      <DebugPage>
        <ValueRows
          values={{
            base64PublicKey: base64PublicKey || '–',
            base64Signature: mask(base64Signature) || '–',
            channelId: channelId || '–',
          }}
        />
      </DebugPage>
    </WithActions>
  );
};

/**
 * The button flips the setting it describes: while the quality is shown it reads "Hide", looks
 * secondary and sets false; otherwise it reads "Show", looks primary and sets true.
 */
const UserQuality = () => {
  const { getShowDebugUserQuality, setShowDebugUserQuality } = useShowDebugUserQuality();
  const isShown = getShowDebugUserQuality();
  return (
    <DebugPage>
      <ButtonV2
        title={`${isShown ? 'Hide' : 'Show'} user quality on home feeds`}
        variant={isShown ? 'secondary' : 'primary'}
        onPress={() => setShowDebugUserQuality(!isShown)}
      />
    </DebugPage>
  );
};

/**
 * Each name given to buildScreen is also the key under which DebugScreens lists the component, so
 * a rename has to be made in both places and in the menu.
 */
export const DebugBenchmarksScreen = buildScreen({ name: 'DebugBenchmarks' }, Benchmarks);
export const DebugFeedScreen = buildScreen({ name: 'DebugFeed' }, Feed);
export const DebugImagesScreen = buildScreen({ name: 'DebugImages' }, Images);
export const DebugInAppPurchasesScreen = buildScreen({ name: 'DebugInAppPurchases' }, InAppPurchases);
export const DebugNavigateToScreen = buildScreen({ name: 'DebugNavigateTo' }, NavigateTo);
export const DebugPasskeysScreen = buildScreen({ name: 'DebugPasskeys' }, Passkeys);
export const DebugSyncChannelScreen = buildScreen({ name: 'DebugSyncChannel' }, SyncChannel);
export const DebugUserQualityScreen = buildScreen({ name: 'DebugUserQuality' }, UserQuality);

/**
 * Pushes the two children of a row to opposite edges: status and purchase button, or passkey name
 * and Delete.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
