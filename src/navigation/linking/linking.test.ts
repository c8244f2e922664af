import { isSystemOnlyLink } from '@/platform/systemOnlyLinks';
import { parseUniversalLink } from '@/routing/parseUniversalLink';
import { resolveUniversalLink, type UniversalLinkResolution } from '@/routing/resolveUniversalLink';
import { resolveDeepLink, withoutDeeplinks } from './resolveDeepLink';
import { resolvePushTap } from './resolvePushTap';

const inShort = (resolution: UniversalLinkResolution | string | undefined) => {
  if (typeof resolution !== 'object') return resolution;
  return resolution.type === 'prompt'
    ? [resolution.key, resolution.globalPromptData]
    : [resolution.type, resolution.name, JSON.parse(JSON.stringify(resolution.params))];
};

const open = (text: string, person: { isSignedIn?: boolean; hasCustodyAddress?: boolean }) => {
  const link = parseUniversalLink(text);
  const { isSignedIn = false, hasCustodyAddress = isSignedIn } = person;
  return link && inShort(resolveDeepLink(withoutDeeplinks(link), { isSignedIn, hasCustodyAddress }));
};

const site = 'https://vellomire.com';
const pairing = (type: string, peerPublicKey?: string) => [
  'push',
  'OnboardingSignInAnotherDevice',
  { channelId: 'c1', type, peerPublicKey },
];

it.each<[path: string, signedIn: unknown, signedOut: unknown]>([
  ['/deeplinks/login-mobile?channel-id=c1', pairing('mobile'), pairing('mobile')],
  ['/deeplinks/login-mobile?channel-id=c1&key=k-_1', pairing('mobile', 'k-_1'), pairing('mobile', 'k-_1')],
  ['/login-wallet?channel-id=c1', pairing('wallet'), pairing('wallet')],
  ['/login-web/?channel-id=c1', pairing('web'), pairing('web')],
  [
    '/login-desktop?channel-id=c1',
    undefined,
    ['push', 'OnboardingSignInWithDesktopInitiate', { channelId: 'c1' }],
  ],
  [
    '/start-recovery?token=t&email=a%2Bb@c.example',
    undefined,
    ['navigate', 'RecoveryStart', { token: 't', email: 'a+b@c.example' }],
  ],
  ['/recovery', undefined, ['navigate', 'RecoveryNotFound', {}]],
  ['/recovery-fan', ['push', 'User', { username: 'recovery-fan' }], undefined],
  ['/login-web-dev', ['push', 'User', { username: 'login-web-dev' }], undefined],
  ['/constructor', ['push', 'User', { username: 'constructor' }], undefined],
  ['/~/recovery-init', undefined, ['navigate', 'RecoveryInitiate', {}]],
  [
    '/~/signed-key-request?token=t&redirectUrl=app://done',
    ['navigate', 'SignedKeyRequest', { token: 't', redirectUrl: 'app://done' }],
    undefined,
  ],
  ['/signed-key-request', ['navigate', 'SignedKeyRequest', { token: '' }], undefined],
  ['/wallet-connected', 'walletConnected', undefined],
  [
    '/deeplinks/~/siwv?nonce=1',
    ['push', 'SignInWithVellomire', { signInUri: `${site}/~/siwv?nonce=1` }],
    undefined,
  ],
  ['/~/zints', ['push', 'Zints', {}], undefined],
  ['/help/power-badge', 'webPage', 'webPage'],
  ['/~/privacy-policy', 'webPage', 'webPage'],
  ['/helper', ['push', 'User', { username: 'helper' }], undefined],
  ['/', undefined, undefined],
])('opens %s signed in and signed out', (path, signedIn, signedOut) => {
  expect(open(site + path, { isSignedIn: true })).toEqual(signedIn);
  expect(open(site + path, {})).toEqual(signedOut);
});

const api = 'https://api.vellomire.com';

it.each([
  [`${api}/deeplinks/login-mobile?channel-id=c&key=k`, 'OnboardingSignInAnotherDevice'],
  ['vellomire://login-wallet?channel-id=c&key=k', 'OnboardingSignInAnotherDevice'],
  ['VELLOMIRE:///deeplinks/x/../login-web?channel-id=c&key=k', 'OnboardingSignInAnotherDevice'],
  [`${site}/login-desktop?channel-id=c`, 'OnboardingSignInWithDesktopInitiate'],
  [`${site}/signed-key-request?token=t`, 'SignedKeyRequest'],
  ['vellomire://ana/signed-key-request/?token=t', 'SignedKeyRequest'],
  ['HTTPS://somebody@VELLOMIRE.com:443/~/siwv?channelToken=t', 'SignInWithVellomire'],
  ['vellomire://~/sign-in-with-vellomire', 'SignInWithVellomire'],
  [`${site}/~/mint?url=https://nft.example`, 'Feed'],
])('%s opens %s from the system, and nothing from inside the app', (text, screen) => {
  const link = parseUniversalLink(text)!;
  const person = { isSignedIn: screen !== 'OnboardingSignInWithDesktopInitiate', hasCustodyAddress: false };
  expect(resolveDeepLink(withoutDeeplinks(link), person)).toMatchObject({ name: screen });
  expect(resolveUniversalLink(link)).toBe(false);
  expect(isSystemOnlyLink(text)).toBe(true);
});

it('resumes a sign-up after its wallet was connected', () => {
  expect(open('vellomire://wallet-connected', { hasCustodyAddress: true })).toBe('walletConnected');
});

const notifications = ['navigate', 'Notifications', {}];

it.each<[payload: Record<string, unknown>, expected: unknown]>([
  [
    { type: 'unread-direct-quibs', conversationId: '1-2', counterParty: { zun: 1 } },
    ['navigate', 'PlaintextDirectQuibsConversation', { conversationId: '1-2', create: false }],
  ],
  [{ type: 'unread-direct-quibs' }, ['navigate', 'PlaintextDirectQuibs', {}]],
  [{ type: 'view-highlights' }, ['push', 'FeedPreview', { feedKey: 'trending' }]],
  [
    { type: 'view-super-follow-quibs', groupId: 'g' },
    ['navigate', 'NotificationsInGroup', { groupId: 'g', type: 'new-quib', title: 'Quibs' }],
  ],
  [{ type: 'view-super-follow-quibs', groupId: 7 }, notifications],
  [{ type: 'view-explore-channels' }, ['navigate', 'Explore', { initialTab: 'channels' }]],
  [{ type: 'view-for-you-users' }, ['navigate', 'Explore', { initialTab: 'suggested' }]],
  [{ type: 'sync-contacts', zun: '12' }, ['push', 'Follows', { zun: 12, initialTab: 'followers' }]],
  [{ type: 'sync-contacts', zun: 1.5 }, notifications],
  [{ type: 'matched-contacts' }, ['push', 'ContactsUsers', {}]],
  [
    { type: 'view-location', placeId: 'p', description: 'Oslo' },
    ['push', 'LocationUsers', { placeId: 'p', description: 'Oslo' }],
  ],
  [{ type: 'view-location', placeId: 'p' }, notifications],
  [{ type: 'view-edit-location' }, ['push', 'EditLocation', {}]],
  [{ type: 'connect-account' }, ['push', 'ConnectedAccounts', { success: false }]],
  [{ type: 'view-connected-addresses' }, ['push', 'ConnectedAddresses', {}]],
  [{ type: 'view-zints' }, ['push', 'Zints', {}]],
  [{ type: 'view-muted-keywords' }, ['push', 'MutedKeywords', {}]],
  [
    { type: 'remote-siwv-request', token: 't' },
    [expect.stringContaining('siwv'), { remoteSiwvRequest: { token: 't' } }],
  ],
  [{ type: 'remote-siwv-request' }, notifications],
  [{ type: 'remote-siwv-request', token: '' }, notifications],
  [
    { type: 'view-user-boost-info' },
    [expect.stringContaining('boost'), { userBoostInfo: { showQuibButton: true } }],
  ],
  [
    { type: 'view-creator-reward', rank: 3 },
    [expect.stringContaining('reward'), { creatorReward: { type: 'view-creator-reward', rank: 3 } }],
  ],
  [{ type: 'reply', quibHash: '0xab', zun: 3 }, ['push', 'Quib', { quibHash: '0xab' }]],
  [{ type: 'follow', zun: 3 }, ['push', 'User', { zun: 3 }]],
  [{ type: 'toString', zun: '-3' }, notifications],
  [{ type: 'follow', zun: -3 }, notifications],
  [{ type: 'follow', zun: '' }, notifications],
  [{ type: 'follow', zun: null }, notifications],
  [{ type: { nested: true } }, notifications],
  [{}, notifications],
])('a tap on %j opens its screen', (payload, expected) => {
  expect(inShort(resolvePushTap(payload))).toEqual(expected);
});
