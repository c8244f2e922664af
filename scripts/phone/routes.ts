import { adminRoutes, commonRoutes, rootRoutes, tabRoutes, unauthedRoutes } from '@/routing/routes';
import { toPhone } from './engine';
import { isNetworkIdle } from './native/network';
import { skipSecond } from './native/runtime';
import { isLoading, until, visibleViews, wordsOn } from './screen';
import { type Fiber, isScreen } from './views';

/** React Navigation's container, which offers itself to the screens as a context value. */
type Navigation = {
  dispatch: (action: { type: string; payload: object }) => void;
  navigate: (name: string, params?: object) => void;
  getRootState: () => object;
  getCurrentRoute: () => { key: string };
};

const screens = () => visibleViews().filter(isScreen);

const getNavigation = () => {
  for (let fiber: Fiber | null | undefined = screens().at(-1)?.fiber; fiber; fiber = fiber.return) {
    const value = fiber.memoizedProps?.value as Navigation | undefined;
    if (value?.getRootState) return value;
  }
  throw new Error('The app has no navigation container');
};

const coin = '0x5eed0ac0125eed0ac0125eed0ac0125eed0ac012';

/** Every route gets all of these parameters, and takes those that it knows. */
const parameters = {
  address: coin,
  ca: coin,
  category: 'member',
  chain: 'base',
  channelKey: 'growers',
  collectionId: 'unknown',
  collectionName: 'Ridges',
  context: { type: 'launcher' },
  create: false,
  description: 'Lisbon',
  domain: 'testbench.example',
  email: 'juniper@mail.example',
  feedKey: 'kitchen',
  headerTitle: 'Likes',
  inviteCode: 'unknown',
  keyword: 'moon',
  launchConfig: { type: 'manifest', domain: 'tidepool.example' },
  nft: { chainId: 1, tokenId: '1', collection: { name: 'Ridges' } },
  paidInviteUrl: 'https://vellomire.com/invite',
  phone: '+12125550123',
  placeId: 'lisbon',
  queuedQuibs: [],
  quib: { text: '', embeds: [] },
  quibActions: [{ id: 'remind', name: 'Remind me', octicon: 'clock' }],
  signInUri: 'vellomire://siwv?channelToken=tidepool',
  targetZun: 1045,
  ticker: 'ACORN',
  token: 'sponsored',
  type: 'mobile',
  url: 'https://testbench.example',
  user: { zun: 1045, username: 'pilar', displayName: 'Pilar' },
  username: 'pilar',
  zun: 1045,
};

/** Parameters that mean something else on other routes. */
const ownParameters: Record<string, object> = {
  AddQuibAction: { url: 'https://tally.example/words' },
  ComposerAction: { url: 'https://tally.example/draft' },
  // A token would start a recovery, which closes everything else.
  RecoveryStart: { token: undefined },
};

/** These stay blank, or don't stop loading. */
const unfinished = new Set([
  // There are no web views.
  'AppFrame',
  // Only admins see their content, and a few accounts the first one's.
  'AdvancedSigners',
  'DebugCamera',
  'DebugConnectWallet',
  'DebugContacts',
  'DebugEmbeddedWallet',
  'DebugInAppPurchases',
  // No request has timed out.
  'DebugTimeoutHistory',
  // It instructs new users.
  'NewUserFollowInstructions',
  // Nobody has any content.
  'DebugBenchmarks',
]);

/** These need an account that is being set up, or a transaction that is on its way. */
const unreachable = new Set([
  'BroadcastingChangeRecoveryAddress',
  'Drawer',
  'OnboardingConnectAddress',
  'SignerRemoveBroadcasting',
  'StorageTransaction',
]);

/** Each route is opened once. Of those that exist signed in and signed out, only these steps can't be left again. */
const signUpSteps = new Set(Object.keys(adminRoutes));
const isOpenedSignedIn = (name: string) =>
  !(name in unauthedRoutes) || (name in commonRoutes && !signUpSteps.has(name));

/** Opens routes of the stack in front, one after the other. `check` is told the name of each. */
const openAll = async (routes: object, isLeft: boolean, check: (name: string) => void, records: object) => {
  const navigation = getNavigation();
  for (const name of Object.keys(routes)) {
    if (unreachable.has(name) || isOpenedSignedIn(name) !== isLeft) continue;
    const { key } = navigation.getCurrentRoute();
    const before = new Set(screens().map(({ tag }) => tag));
    const params = toPhone({ ...parameters, ...records, ...ownParameters[name] });
    skipSecond();
    navigation.dispatch({ type: 'PUSH', payload: { name, params } });
    await until(`something on ${name}`, () => {
      const added = screens().filter(({ tag }) => !before.has(tag));
      const isFinished = !isLoading() && added.some(screen => wordsOn(screen).length);
      return added.length && isNetworkIdle() && (isFinished || unfinished.has(name));
    });
    check(name);
    if (isLeft && navigation.getCurrentRoute().key !== key) {
      navigation.dispatch({ type: 'POP', payload: { count: 1 } });
    }
  }
};

export const openSignedInRoutes = async (records: object, check: (name: string) => void) => {
  const navigation = getNavigation();
  await openAll(commonRoutes, true, check, records);
  await openAll(rootRoutes, true, check, records);
  for (const [screen, routes] of Object.entries(tabRoutes)) {
    // A release has no tab for what its settings leave out.
    if (!JSON.stringify(navigation.getRootState()).includes(`"${screen}"`)) continue;
    navigation.navigate('Drawer', toPhone({ screen: 'BottomTabs', params: { screen } }));
    await openAll(routes, true, check, records);
  }
};

/** Stacks the screens: a sign-up doesn't let go of some. */
export const openSignedOutRoutes = (check: (name: string) => void) =>
  openAll(unauthedRoutes, false, check, {});
