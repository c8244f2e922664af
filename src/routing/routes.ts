/*
 * Lists the app's routes in tables grouped by where they can open, and derives the type of each
 * route's params from them. At run time the keys carry the information: navigationState looks
 * names up in commonRoutes and tabRoutes to decide where a route opens, and takes a tab's first
 * key as its root. The values are empty objects that carry a param type for the compiler.
 * ParametersOf reads these types back, and RouteParameters merges the tables into one map, against
 * which the navigation actions and the link tables are checked.
 */
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import type { ComposerActionDraft } from '@/api/records/ComposerAction';
import type { QuibEmbeds, SwapIntent } from '@/api/records/QuibEmbeds';
import type { QuibRecord } from '@/api/records/QuibRecord';
import type { StarterPackRecord } from '@/api/records/StarterPackRecord';
import type { UserRecord } from '@/api/records/UserRecord';
import type { UserQualityValue } from '@/api/records/UserResult';
import type { WalletNft } from '@/api/records/Wallet';
import type { MiniAppLocationContext } from '@/miniapps/formats/host';

/** A route in the tables below. Its params exist only at the type level. */
type Route<Parameters extends object> = { parameters?: Parameters };

/**
 * Returns an empty object whatever the type. Nothing is checked at run time, so params from a link
 * must be checked where they are built or read.
 */
const takes = <Parameters extends object>(): Route<Parameters> => ({});
/**
 * One object shared by the routes without params, so it mustn't be changed for one of them. Its
 * type also lets callers of the navigation actions leave the params out, as ParametersFor makes
 * them optional.
 */
const takesNothing = takes<Record<string, never>>();

/**
 * Text, embeds and mentions are required, so readers needn't handle their absence; the functions
 * in routeParameters fill them with empty values.
 */
export type QuibComposerIntent = {
  text: string;
  embeds: string[];
  mentions: UserRecord[];
  channelKey?: string;
  activeDraftId?: string;
  parentQuibHash?: string;
  draftQuibs?: { text: string; embeds: string[] }[];
};

export type QueuedQuib = {
  localKey: number;
  text: string;
  userMentions: UserRecord[];
  channelMentions: ChannelRecord[];
};

/**
 * Check `type` first: a standalone launch brings its own address and name, while a manifest launch
 * has only the domain. Links to '/~/frames/launch' make the manifest kind.
 */
export type MiniAppLaunch =
  | {
      type: 'standalone';
      url: string;
      name: string;
      splashImageUrl?: string;
      splashBackgroundColor?: string;
      author?: UserRecord;
    }
  | { type: 'manifest'; domain: string };

/**
 * A quib is named by its full hash, or by a hash prefix together with the username, as in
 * '/alice/0x12ab'. The type doesn't accept a prefix alone, and readers must handle both forms.
 */
type ThisQuib = { quibHash: string; username?: string } | { username: string; quibHashPrefix: string };
/**
 * At least one of the two is present, but neither can be counted on: '/~/profiles/12' gives only
 * the zun, and '/alice' only the username.
 */
type ThisUser = { zun: number; username?: string } | { username: string; zun?: number };
type ThisChannel = { channelKey: string };

/** The screens above drawer and tabs. */
export const rootRoutes = {
  NewUserFollowInstructions: takesNothing,
  Drawer: takesNothing,
  CreateQuib: takes<{ intent?: QuibComposerIntent }>(),
  PreviewQuib: takes<{
    /**
     * Nothing in the type ties the parent's record to its hash: either, both or neither can be
     * given.
     */
    parentQuib?: QuibRecord;
    parentQuibHash?: string;
    channelKey?: string;
    activeDraftId?: string;
    /**
     * Adds the embeds, which QueuedQuib itself leaves out. The processed ones may be absent, so
     * readers can't rely on them.
     */
    queuedQuibs: (QueuedQuib & { embeds: string[]; processedEmbeds?: QuibEmbeds })[];
  }>(),
  DraftQuibs: takesNothing,
  ComposerAction: takes<{ url: string; quib: ComposerActionDraft }>(),
  PaidInvite: takesNothing,
  PaidInviteSponsoredInvites: takesNothing,
  PaidInviteShare: takes<{ paidInviteUrl: string; paidInviteChannelImages?: string[] }>(),
  AppFrame: takes<{ launchConfig: MiniAppLaunch; context: MiniAppLocationContext; debug?: boolean }>(),
  SelectQuibAction: takes<{
    quibActions: readonly { id: string; name: string; octicon: string }[];
    /**
     * A function in params can't be serialized, so this route can't be restored from saved state
     * or opened by a link.
     */
    onSelect: (id: string) => void;
  }>(),
  SelectCountry: takes<{
    onSelect: (code: string) => void;
    currentCode?: string;
    allowedCountyCodes?: string[];
  }>(),
};

/**
 * Spread into both commonRoutes and unauthedRoutes, so one entry here adds the screen to both
 * sets.
 */
export const debugRoutes = {
  DebugMenu: takesNothing,
  DebugBenchmarks: takesNothing,
  DebugCryptography: takesNothing,
  DebugPasskeys: takesNothing,
  DebugStorage: takesNothing,
  DebugErrors: takesNothing,
  DebugFeed: takesNothing,
  DebugLogs: takesNothing,
  DebugInAppPurchases: takesNothing,
  DebugImages: takesNothing,
  DebugNavigateTo: takesNothing,
  DebugNavigationHistory: takesNothing,
  DebugRelease: takesNothing,
  DebugTimeoutHistory: takesNothing,
  DebugPushNotifications: takesNothing,
  DebugSyncChannel: takesNothing,
  DebugContacts: takesNothing,
  DebugConnectWallet: takesNothing,
  DebugCamera: takesNothing,
  DebugUserQuality: takesNothing,
  DebugEmbeddedWallet: takesNothing,
};

/** The sign-up steps that admins open from the signed-in app too. */
export const adminRoutes = {
  OnboardingInterests: takes<{ adminForceNavigate?: boolean }>(),
  OnboardingDisplayNameAndBio: takes<{ adminForceNavigate?: boolean }>(),
  OnboardingProfilePicture: takes<{ adminForceNavigate?: boolean }>(),
};

/** Available both signed in and signed out. */
const pairingRoutes = {
  OnboardingSignInAnotherDevice: takes<{
    /**
     * Optional because a pairing link may lack its channel-id value; resolveDeepLink then passes
     * undefined.
     */
    channelId?: string;
    peerPublicKey?: string;
    /**
     * For a pairing link, this comes from the first path segment: 'login-wallet' gives 'wallet'.
     */
    type: 'mobile' | 'wallet' | 'web';
  }>(),
  SignedKeyRequest: takes<{ token: string; redirectUrl?: string }>(),
};

/** Registered in every tab, so that they open on top of the current screen. */
export const commonRoutes = {
  Quib: takes<ThisQuib>(),
  FeedPreview: takes<{ feedKey: string }>(),
  FeedDetails: takes<{ feedKey: string }>(),
  Bookmarks: takesNothing,
  QuibReactionUsers: takes<ThisQuib & { headerTitle: string }>(),
  QuibRequibUsers: takes<ThisQuib>(),
  QuibQuotes: takes<ThisQuib>(),
  QuibWatchUsers: takesNothing,
  Actions: takesNothing,
  AddQuibAction: takes<{
    /**
     * These are all optional because the '/~/add-quib-action' link copies them from its query,
     * where each can be missing.
     */
    url?: string;
    name?: string;
    icon?: string;
    actionType?: string;
    postUrl?: string;
  }>(),
  DiscoverQuibActions: takesNothing,
  Channel: takes<ThisChannel>(),
  ChannelUsers: takes<ThisChannel & { initialTab: 'members' | 'followers' }>(),
  ChannelManage: takes<ThisChannel>(),
  ChannelManageDetails: takes<ThisChannel>(),
  ChannelManageInvites: takes<ThisChannel>(),
  ChannelManageInviteLink: takes<ThisChannel>(),
  ChannelManageWhoCanQuib: takes<ThisChannel>(),
  ChannelManageMembers: takes<ThisChannel>(),
  ChannelManageBannedUsers: takes<ThisChannel>(),
  CreateChannel: takesNothing,
  EditChannel: takes<ThisChannel>(),
  EditChannelName: takes<ThisChannel>(),
  EditChannelDescription: takes<ThisChannel>(),
  ManageChannels: takesNothing,
  ManageChannelsForCategory: takes<{ category: string }>(),
  User: takes<ThisUser & { initialTab?: 'quibs' | 'quibsAndReplies' | 'likes' | 'starterPacks' }>(),
  CurrentUser: takes<{ initialTab?: 'quibs' | 'quibsAndReplies' | 'likes' | 'starterPacks' }>(),
  UserQuality: takes<{ user: UserRecord; quality?: UserQualityValue; badness?: number }>(),
  NotFound: takesNothing,
  EditProfile: takesNothing,
  EditPfp: takesNothing,
  EditDisplayName: takesNothing,
  EditUsername: takesNothing,
  AddENSUsername: takesNothing,
  EditBio: takesNothing,
  EditEmail: takesNothing,
  EditLocation: takesNothing,
  EditRecoveryAddress: takes<{
    succeededRecoveryAddressChangeId?: string;
    failedRecoveryAddressChangeId?: string;
  }>(),
  BroadcastingChangeRecoveryAddress: takes<{ recoveryAddressChangeId: string }>(),
  ConnectedAccounts: takes<{ success: boolean }>(),
  ConnectAddress: takesNothing,
  ConnectedAddresses: takesNothing,
  Follows: takes<
    ThisUser & { displayName?: string; initialTab?: 'followersYouKnow' | 'followers' | 'following' }
  >(),
  LeastInteractedWithFollowing: takesNothing,
  LocationUsers: takes<{ placeId: string; description: string }>(),
  ContactsUsers: takesNothing,
  CreateStarterPack: takes<{ existingStarterPack?: StarterPackRecord }>(),
  StarterPacks: takesNothing,
  StarterPack: takes<{ starterPackId: string; newlyCreatedStarterPack?: boolean }>(),
  Token: takes<{ ticker: string }>(),
  ContractAddressTransition: takes<{ address: string }>(),
  TokenOverview: takes<{ ca: string; chain: string }>(),
  WalletSwap: takes<{ swapIntent?: SwapIntent }>(),
  FeaturedFrames: takesNothing,
  FrameSettings: takes<{ domain: string }>(),
  DevTools: takesNothing,
  DevToolsFrames: takes<{
    frameUrl?: string;
    /**
     * Playground links fill this from a query key of another name, splashImageUrl; the color below
     * likewise comes from splashBackgroundColor.
     */
    frameSplashImageUrl?: string;
    frameSplashBackgroundColor?: string;
    frameEmbedUrl?: string;
  }>(),
  DevToolsDomains: takes<{ domain?: string }>(),
  ...pairingRoutes,
  PasskeysBackupExistingUser: takesNothing,
  MyDevices: takesNothing,
  MyDevicesAddADesktopDevice: takesNothing,
  MyDevicesAddAMobileDevice: takesNothing,
  SignerRemove: takes<{ publicKey: string }>(),
  SignerRemoveBroadcasting: takes<{
    keyTransactionId: string;
    appPfpUrl?: string;
    appDisplayName?: string;
  }>(),
  Signers: takesNothing,
  AdvancedSigners: takesNothing,
  SignInWithVellomire: takes<{ signInUri: string }>(),
  Zints: takesNothing,
  Storage: takesNothing,
  BuyStorage: takesNothing,
  StorageTransaction: takes<{ productPurchaseTrackingId: string; units: number }>(),
  Settings: takesNothing,
  Feeds: takesNothing,
  QuibsAndUsersSettings: takesNothing,
  NotificationSettings: takesNothing,
  DirectQuibSettings: takesNothing,
  DirectQuibSettingsRecommended: takesNothing,
  DirectQuibSettingsOthers: takesNothing,
  MutedKeywords: takesNothing,
  MutedKeyword: takes<{ keyword?: string }>(),
  DataUsage: takesNothing,
  PreferredWallet: takesNothing,
  Advanced: takes<{ section?: string }>(),
  ...debugRoutes,
  ...adminRoutes,
};

/** The screens specific to each tab; the first one is the tab's root. */
export const tabRoutes = {
  HomeTab: {
    Feed: takes<{
      /**
       * Without the two draft fields, an intent for the feed can't refer to a draft; CreateQuib
       * takes the full form.
       */
      quibComposerIntent?: Omit<QuibComposerIntent, 'activeDraftId' | 'draftQuibs'>;
      /**
       * createFeedParamsWithMintPrompt sets this only for a non-empty url, so '/~/mint' without
       * one just opens the feed.
       */
      prompt?: { type: 'mint-with-zints'; params: { url: string } };
    }>(),
  },
  FramesHomeTab: { FramesHome: takesNothing, FramesHomeSettings: takesNothing },
  TrendingTab: { TrendingFeed: takesNothing },
  WalletTab: {
    Wallet: takesNothing,
    WalletSend: takesNothing,
    WalletNfts: takes<{ address: string; collectionId: string; collectionName: string }>(),
    WalletNftDetails: takes<{ nft: WalletNft }>(),
  },
  ExploreTab: {
    Explore: takes<{ initialTab?: 'suggested' | 'channels'; resetSearchInput?: boolean }>(),
  },
  NotificationsTab: {
    Notifications: takesNothing,
    NotificationsInGroup: takes<{ groupId: string; type: string; title: string }>(),
    NotificationActorsInGroup: takes<{ groupId: string; type: string; locationDescription?: string }>(),
  },
  DirectQuibsTab: {
    PlaintextDirectQuibs: takesNothing,
    DirectQuibsSearch: takesNothing,
    DirectQuibsArchived: takesNothing,
    DirectQuibsRequests: takesNothing,
    PlaintextDirectQuibsCreateConversation: takesNothing,
    PlaintextDirectQuibsCreateConversationAddMembers: takes<{
      conversationId?: string;
      excludeZuns?: number[];
    }>(),
    DirectQuibsGroupEdit: takes<{ conversationId: string }>(),
    DirectQuibsGroupInviteLink: takes<{ conversationId: string }>(),
    DirectQuibsGroupInvite: takes<{ inviteCode: string }>(),
    PlaintextDirectQuibsConversation: takes<{
      conversationId: string;
      counterParty?: UserRecord;
      create: boolean;
      intentText?: string;
    }>(),
    DirectQuibsConversationDetailsScreen: takes<{ conversationId: string }>(),
    DirectQuibsIntent: takes<{ targetZun: number; intentText?: string }>(),
  },
};

/**
 * While signed out there are no tabs to search, so findPlace finds a name only among the routes of
 * the focused stack and the root.
 */
export const unauthedRoutes = {
  Landing: takesNothing,
  OnboardingSignIn: takesNothing,
  OnboardingSignInWithMobile: takesNothing,
  OnboardingSignInWithDesktop: takesNothing,
  OnboardingSignInWithDesktopInitiate: takes<{ channelId?: string }>(),
  OnboardingSignInWithWalletInitiate: takes<{ channelId?: string }>(),
  OnboardingImportWallet: takesNothing,
  OnboardingImportWalletHelp: takesNothing,
  OnboardingBackUpMnemonic: takesNothing,
  OnboardingEmail: takesNothing,
  OnboardingPhone: takes<{ errorMessage?: string }>(),
  OnboardingVerifyPhone: takes<{ phone: string }>(),
  OnboardingEmailConfirmation: takesNothing,
  OnboardingApprovalPending: takesNothing,
  OnboardingExternalRegistration: takesNothing,
  OnboardingRegisterZun: takes<{ allowBack?: boolean }>(),
  OnboardingClaimPaidInvite: takesNothing,
  OnboardingRegisterLodix: takesNothing,
  OnboardingBrimlarkSigner: takesNothing,
  OnboardingConnectAddress: takesNothing,
  OnboardingPushNotificationsNudge: takesNothing,
  OnboardingContactsNudge: takesNothing,
  PasskeysBackup: takesNothing,
  RecoveryInitiate: takes<{ email?: string }>(),
  RecoveryConfirm: takes<{ email: string }>(),
  RecoveryStart: takes<{ token?: string; email?: string }>(),
  RecoveryNotFound: takes<{ email?: string }>(),
  ...pairingRoutes,
  ...debugRoutes,
  ...adminRoutes,
};

/** The only screens available during an account recovery. */
export const recoveryRoutes = {
  Recovery: takesNothing,
  RecoveryBackupRecoveryPhrase: takesNothing,
};

/**
 * Reads each param type back from the optional `parameters` field. An entry that isn't a Route
 * becomes never, so no params fit it.
 */
type ParametersOf<Routes> = {
  [Name in keyof Routes]: Routes[Name] extends Route<infer Parameters> ? Parameters : never;
};

/**
 * The keys double as route names: getStackOfTab finds a tab's stack by them and openInTab
 * navigates to them, so they must equal the names in the tab navigator.
 */
export type TabName = keyof typeof tabRoutes;

/**
 * A union of the tables, not a merged table: keyof on it would give only the names that all tabs
 * share.
 */
type TabRoutes = (typeof tabRoutes)[TabName];
/**
 * The conditional type takes the union apart to collect the names of each tab, and Extract then
 * finds the table that holds a name: 'Wallet' leads to the table of WalletTab and the params
 * there. A name in two tabs would get a union of both param types, while tabOf would find only the
 * first tab.
 */
type RoutesOfAllTabs = {
  [Name in TabRoutes extends infer R ? (R extends R ? keyof R : never) : never]: Extract<
    TabRoutes,
    { [Key in Name]: unknown }
  >[Name];
};

/** The parameters of every route, by its name. */
export type RouteParameters = ParametersOf<
  typeof rootRoutes & typeof commonRoutes & RoutesOfAllTabs & typeof unauthedRoutes & typeof recoveryRoutes
>;
/**
 * Covers signed-in and signed-out routes alike, so a valid name needn't be reachable. findPlace
 * decides that at run time, and the push and navigate actions skip a name it can't place.
 */
export type RouteName = keyof RouteParameters;
