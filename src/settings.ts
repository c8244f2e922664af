/** Build-time settings, read once at startup. */

const isTestHarness = 'jest' in globalThis || 'expect' in globalThis;

// The local backend shares a few modules with the app, and Node.js doesn't define `__DEV__`.
export const env: 'development' | 'production' =
  typeof __DEV__ !== 'undefined' && __DEV__ ? 'development' : 'production';
export const isDev = env === 'development';
export const isProd = env === 'production';
export const isTest = isDev && isTestHarness;

/**
 * Set by `npm start`, `npm run preview` and the browser tests, never in a release. It opens every feature
 * gate, and switches on the stand-ins for services that a local build can't reach.
 */
export const isLocalBuild = process.env.EXPO_PUBLIC_LOCAL_BUILD === '1';

/** The origin of the app's own web pages and links, without a slash at the end. */
export const webOrigin = process.env.EXPO_PUBLIC_WEB_ORIGIN || 'https://vellomire.com';

const productionApiUrl = 'https://api.vellomire.com';
const productionStreamUrl = 'wss://ws.vellomire.com/stream';

/** Resolves a URL that starts with "/" against the page's host. */
const onPageHost = (address: string, scheme: 'http' | 'ws') =>
  address.startsWith('/') && globalThis.location
    ? `${location.origin.replace('http', scheme)}${address}`.replace(/\/$/, '')
    : address;

export const serverConfiguration = {
  baseApiUrl: onPageHost(process.env.EXPO_PUBLIC_API_URL || productionApiUrl, 'http'),
  wsUrl: onPageHost(process.env.EXPO_PUBLIC_STREAM_URL || productionStreamUrl, 'ws'),
  registryProxyAddress:
    process.env.EXPO_PUBLIC_REGISTRY_PROXY_ADDRESS || '0x0000000000000000000000000000000000000000',
};

export const webHost = new URL(webOrigin).host.toLowerCase();

/** The username registry; username proofs must use its clock. */
export const usernameRegistryUrl = onPageHost(
  process.env.EXPO_PUBLIC_USERNAME_REGISTRY_URL || 'https://names.vellomire.com',
  'http',
);

/** The relay on which other sites open a "Sign in with Vellomire". */
export const signInRelayUrl = onPageHost(
  process.env.EXPO_PUBLIC_SIGN_IN_RELAY_URL || 'https://relay.vellomire.com',
  'http',
);

/** The store pages of the recommended wallet app. */
export const coinbaseWalletAppStoreUrl =
  process.env.EXPO_PUBLIC_WALLET_APP_STORE_URL || 'https://apps.apple.com/app/id1278383455';
export const coinbaseWalletPlayStoreUrl =
  process.env.EXPO_PUBLIC_WALLET_PLAY_STORE_URL || 'https://play.google.com/store/apps/details?id=org.toshi';

/** How the outside wallet apps are reached, and where the other one is installed from. */
export const coinbaseWalletHostUrl =
  process.env.EXPO_PUBLIC_COINBASE_WALLET_HOST_URL || 'https://wallet.coinbase.com/wsegue';
export const coinbaseWalletPackageName = process.env.EXPO_PUBLIC_COINBASE_WALLET_PACKAGE || 'org.toshi';
export const rainbowHostUrl = process.env.EXPO_PUBLIC_RAINBOW_HOST_URL || 'https://rnbwapp.com/wsegue';
export const rainbowPackageName = process.env.EXPO_PUBLIC_RAINBOW_PACKAGE || 'me.rainbow';
export const rainbowAppStoreUrl =
  process.env.EXPO_PUBLIC_RAINBOW_APP_STORE_URL || 'https://apps.apple.com/app/id1457119021';
export const rainbowPlayStoreUrl =
  process.env.EXPO_PUBLIC_RAINBOW_PLAY_STORE_URL ||
  'https://play.google.com/store/apps/details?id=me.rainbow';

/** The site's page that leads to the stores. */
export const downloadUrl = `${webOrigin}/~/download`;
/** The app's store pages. The App Store's address has a number that the app gets when it is registered there. */
export const appStoreUrl = process.env.EXPO_PUBLIC_APP_STORE_URL || downloadUrl;
export const playStoreUrl =
  process.env.EXPO_PUBLIC_PLAY_STORE_URL ||
  'https://play.google.com/store/apps/details?id=com.vellomire.brimlark';

/** The origin that serves and resizes images; a local backend serves its own. */
export const pictureOrigin = onPageHost(process.env.EXPO_PUBLIC_PICTURE_ORIGIN || webOrigin, 'http');

/** A resize URL is this prefix, then the options, then the original image URL. */
export const imageResizePrefix =
  process.env.EXPO_PUBLIC_IMAGE_RESIZE_PREFIX || `${pictureOrigin}/cdn-cgi/image`;

/** The URL prefix of images uploaded to the image service. */
export const BRIMLARK_CLOUDFLARE_CDN_PREFIX =
  process.env.EXPO_PUBLIC_IMAGE_DELIVERY_PREFIX || `${pictureOrigin}/cdn-cgi/imagedelivery/brimlark`;

/** Third-party services start only in builds that have their keys. */
export const amplitudeApiKey = process.env.EXPO_PUBLIC_AMPLITUDE_API_KEY;
export const datadogClientToken = process.env.EXPO_PUBLIC_DATADOG_CLIENT_TOKEN;
export const datadogApplicationId = process.env.EXPO_PUBLIC_DATADOG_APPLICATION_ID;
export const statsigApiKey = process.env.EXPO_PUBLIC_STATSIG_API_KEY;
export const statsigEnv = env;
export const privyAppId = process.env.EXPO_PUBLIC_PRIVY_APP_ID;
export const privyClientId = process.env.EXPO_PUBLIC_PRIVY_CLIENT_ID;

const toZuns = (list = '') => new Set(list.split(',').filter(Boolean).map(Number));

/** The accounts with access to admin features. */
export const ADMIN_ZUNS = toZuns(process.env.EXPO_PUBLIC_ADMIN_ZUNS);
export const SUPER_ADMIN_ZUNS = toZuns(process.env.EXPO_PUBLIC_SUPER_ADMIN_ZUNS);
/** The accounts whose every session is monitored. */
export const fullSamplingZuns = toZuns(process.env.EXPO_PUBLIC_FULL_SAMPLING_ZUNS);
/** The accounts that aren't notified of over-the-air updates. */
export const accountsWithoutUpdateNotices = toZuns(process.env.EXPO_PUBLIC_NO_UPDATE_NOTICES_ZUNS);
/** The accounts that are never asked to back up their phrase in a passkey. */
export const passkeyNudgeExcludedZuns = toZuns(process.env.EXPO_PUBLIC_NO_PASSKEY_NUDGE_ZUNS);
/** The accounts whose direct quibs carry the verified badge. */
export const verifiedSenderZuns = toZuns(process.env.EXPO_PUBLIC_VERIFIED_SENDER_ZUNS);

/** The accounts that the in-app currency is hidden from. */
export const accountsWithoutZints = toZuns(process.env.EXPO_PUBLIC_NO_ZINTS_ZUNS);
/** The accounts that see only the image of an older frame. */
export const accountsWithoutFrameButtons = toZuns(process.env.EXPO_PUBLIC_NO_FRAME_BUTTONS_ZUNS);
/** Accounts that are offered the store's advanced signers. */
export const advancedSignerAccounts = toZuns(process.env.EXPO_PUBLIC_ADVANCED_SIGNER_ZUNS);

/** The app's own account on the network. */
export const appAccountZun = Number(process.env.EXPO_PUBLIC_APP_ACCOUNT_ZUN || 1);

/** How the app announces its wallet to mini apps. */
export const appPackageId = process.env.EXPO_PUBLIC_PACKAGE_ID || 'com.vellomire.brimlark';
export const walletAnnouncementIcon =
  process.env.EXPO_PUBLIC_WALLET_ICON ||
  'data:image/svg+xml;base64,PHN2ZyB4bWxucz0iaHR0cDovL3d3dy53My5vcmcvMjAwMC9zdmciIHZpZXdCb3g9IjAgMCAxMDAgMTAwIj48cGF0aCBmaWxsPSIjN0M2NUMxIiBkPSJNMTIgNDljMTggNCAzOCA0IDQwLTEzYTE2IDE2IDAgMCAxIDMzLTJsMTAgNC0xMCA1YzEgMjMtMTMgNDAtMzQgNDBTMTYgNjkgMTIgNDl6Ii8+PC9zdmc+';

/** An outside RPC address for reads from Base. Without one, they go through the backend's proxy. */
export const baseRpcUrl = process.env.EXPO_PUBLIC_BASE_RPC_URL;

export const supportEmail = process.env.EXPO_PUBLIC_SUPPORT_EMAIL || 'support@vellomire.com';

const helpOrigin = process.env.EXPO_PUBLIC_HELP_ORIGIN || `${webOrigin}/help`;
export const supportUrl = process.env.EXPO_PUBLIC_SUPPORT_URL || helpOrigin;
export const reportingQuibsHelpUrl = `${helpOrigin}/reporting-quibs`;
export const blockingHelpUrl = `${helpOrigin}/blocking`;
export const channelHelpUrl = `${helpOrigin}/channels`;
export const usernamePolicyUrl = `${helpOrigin}/username-policy`;
export const channelChangesHelpUrl = `${helpOrigin}/channel-changes`;
export const channelStreaksHelpUrl = `${helpOrigin}/channel-streaks`;
export const quibActionsHelpUrl = `${helpOrigin}/quib-actions`;
export const registrationFeesHelpUrl = `${helpOrigin}/registration-fees`;
export const unsupportedAccountsHelpUrl = `${helpOrigin}/unsupported-accounts`;
export const nftCollectionsHelpUrl = `${helpOrigin}/nft-collections`;
export const storageHelpUrl = `${helpOrigin}/storage`;
export const priorityModeHelpUrl = `${helpOrigin}/priority-mode`;
export const directQuibRequestsHelpUrl = `${helpOrigin}/direct-quib-requests`;
export const boostHelpUrl = `${helpOrigin}/boost`;
export const creatorRewardsHelpUrl = `${helpOrigin}/creator-rewards`;
export const zintsHelpPageUrl = `${helpOrigin}/zints`;
export const powerBadgeHelpUrl = `${helpOrigin}/power-badge`;
export const spammyRepliesHelpUrl = `${helpOrigin}/spammy-replies`;
export const nerfsHelpUrl = `${helpOrigin}/nerfs`;
export const followsHelpUrl = `${helpOrigin}/follows`;
export const contactsHelpUrl = `${helpOrigin}/contacts`;
export const passkeysLearnMoreUrl = `${helpOrigin}/passkeys`;
export const usernamesHelpUrl = `${helpOrigin}/usernames`;
export const recoveryAddressHelpUrl = `${helpOrigin}/recovery-address`;
export const signersLearnMoreUrl = `${helpOrigin}/app-keys`;
export const connectWalletHelpUrl = `${helpOrigin}/connecting-a-wallet`;
export const transactionSimulationHelpUrl = `${helpOrigin}/transaction-simulations`;
export const walletRewardsHelpUrl = `${helpOrigin}/wallet-rewards`;
export const tokenLinksHelpUrl = `${helpOrigin}/token-links`;
export const transactionLimitHelpUrl = `${helpOrigin}/transaction-limit`;

/** The site on which users verify the address of an outside wallet. */
export const verificationOrigin = onPageHost(
  process.env.EXPO_PUBLIC_VERIFICATION_ORIGIN || 'https://verify.vellomire.com',
  'http',
);

export const solanaExplorerOrigin =
  process.env.EXPO_PUBLIC_SOLANA_EXPLORER_ORIGIN || 'https://explorer.solana.com';

/** The outside site with the price charts of trading pairs. */
export const chartSiteOrigin = process.env.EXPO_PUBLIC_CHART_SITE_ORIGIN || 'https://dexscreener.com';

/** The quib actions of the outside pay services. Those without an address aren't offered. */
export const paybotActionUrl = process.env.EXPO_PUBLIC_PAYBOT_ACTION_URL;
export const payflowActionUrl = process.env.EXPO_PUBLIC_PAYFLOW_ACTION_URL;
export const glideActionUrl = process.env.EXPO_PUBLIC_GLIDE_ACTION_URL;

export const framesDocumentationUrl = process.env.EXPO_PUBLIC_FRAMES_DOCS_URL || `${webOrigin}/docs/frames`;
/** The demos in the developer tools. Those without an address aren't offered. */
export const demoAppOrigin = process.env.EXPO_PUBLIC_DEMO_APP_ORIGIN;
export const secondDemoApp = {
  name: process.env.EXPO_PUBLIC_SECOND_DEMO_APP_NAME || 'Second demo',
  origin: process.env.EXPO_PUBLIC_SECOND_DEMO_APP_ORIGIN,
};
export const simpleSendAppOrigin = process.env.EXPO_PUBLIC_SIMPLE_SEND_APP_ORIGIN;

/** Where linked X accounts have their profile pages. */
export const xWebOrigin = process.env.EXPO_PUBLIC_X_WEB_ORIGIN || 'https://x.com';

/** The sites whose mentions are labelled in notifications. */
export const xDomains = ['x.com', 'twitter.com'];
export const gitHubDomain = 'github.com';

/** The third-party bot check. */
export const challengeHost = process.env.EXPO_PUBLIC_CHALLENGE_HOST || 'https://challenges.cloudflare.com';

/** Picks a debug flag's value for development builds or for all others. */
const getDebugValue = (development: boolean, production: boolean) => (isDev ? development : production);

export const debugSuspenseEnabled = getDebugValue(false, false);
/** Labels full-screen spinners in development. */
export const debugLoadingIndicatorsEnabled = getDebugValue(false, false);

/** The sync channel that the debug menu fetches, and the identity it uses for that. */
export const debugSyncChannel = {
  channelId: process.env.EXPO_PUBLIC_DEBUG_SYNC_CHANNEL_ID ?? '',
  base64PublicKey: process.env.EXPO_PUBLIC_DEBUG_SYNC_PUBLIC_KEY ?? '',
  base64Signature: process.env.EXPO_PUBLIC_DEBUG_SYNC_SIGNATURE ?? '',
};
