/*
 * Pins down where links lead. An address is parsed, then resolved to a navigation, a prompt or a
 * refusal. `resolve` runs both stages and condenses the outcome, so that a table row needs only a
 * text and its result. The first table holds paths on the web site, the second the app's own
 * scheme and texts that are no links to the site. The last two tests call the resolvers directly,
 * because they need other arguments or only a yes or no.
 */
import { composerActionPromptKey, joinChannelViaInviteCodePrompt } from '@/storage/promptKeys';
import { parseUniversalLink } from './parseUniversalLink';
import { resolveUniversalExploreApps, resolveUniversalLink } from './resolveUniversalLink';

const site = 'https://vellomire.com';

/** A summary of the resolution: its type, name and defined params. */
const resolve = (text: string) => {
  const link = parseUniversalLink(text);
  // With `'system'` a mint link is expected to resolve. Without this argument it is expected to be
  // refused, as a later test shows.
  const resolution = link && resolveUniversalLink(link, 'system');
  // The falsy results are handed on unchanged, because the tables tell them apart: `undefined` for
  // a text that is no link to the site, `false` for a link that leads nowhere.
  if (!resolution) return resolution;
  // The JSON round trip drops params that are undefined. It needs `params` to be an object, even
  // an empty one, since parsing fails on `undefined`.
  return resolution.type === 'prompt'
    ? [resolution.type, resolution.key, resolution.globalPromptData]
    : [resolution.type, resolution.name, JSON.parse(JSON.stringify(resolution.params))];
};

/**
 * A compose link without parameters is still expected to carry these three fields.
 */
const emptyIntent = { text: '', embeds: [], mentions: [] };
const emptyQuib = { text: '', embeds: [] };

// A first segment other than `~` is read as a username, so `/alice` opens a user while
// `/~/unknown` opens nothing. Zuns must be plain whole numbers in a range that JavaScript can hold
// exactly: 12 passes, while `abc`, -7 and 99999999999999999999 are refused. Incomplete input has
// different outcomes: an empty `text=` leaves `intentText` out, a join link without a code still
// opens its prompt with `invalid`, and a launch without a domain is refused. For `success`, only
// the word `true` counts, so `1` gives false.
it.each<[string, unknown]>([
  [
    '/~/compose?text=gm%20all&embeds[]=https://a.example&embeds[]=https://b.example&channelKey=memes&parentQuibHash=0x1',
    [
      'navigate',
      'Feed',
      {
        quibComposerIntent: {
          text: 'gm all',
          embeds: ['https://a.example', 'https://b.example'],
          mentions: [],
          channelKey: 'memes',
          parentQuibHash: '0x1',
        },
      },
    ],
  ],
  ['/~/compose', ['navigate', 'Feed', { quibComposerIntent: emptyIntent }]],
  [
    '/~/mint?url=https://nft.example',
    ['navigate', 'Feed', { prompt: { type: 'mint-with-zints', params: { url: 'https://nft.example' } } }],
  ],
  ['/~/mint', ['navigate', 'Feed', {}]],
  [
    '/~/composer-action?url=https://a.example',
    ['push', 'ComposerAction', { url: 'https://a.example', quib: emptyQuib }],
  ],
  [
    '/~/composer-action?url=https://a.example&view=prompt',
    ['prompt', composerActionPromptKey, { composerAction: { url: 'https://a.example', quib: emptyQuib } }],
  ],
  ['/~/composer-action?view=prompt', false],
  [
    '/~/add-quib-action?name=Pin&icon=pin&actionType=post&postUrl=https://a.example',
    ['push', 'AddQuibAction', { name: 'Pin', icon: 'pin', actionType: 'post', postUrl: 'https://a.example' }],
  ],
  ['/~/siwv?nonce=1', ['push', 'SignInWithVellomire', { signInUri: `${site}/~/siwv?nonce=1` }]],
  [
    '/~/sign-in-with-vellomire',
    ['push', 'SignInWithVellomire', { signInUri: `${site}/~/sign-in-with-vellomire` }],
  ],
  [
    '/~/frames/launch?domain=app.example',
    [
      'push',
      'AppFrame',
      { launchConfig: { type: 'manifest', domain: 'app.example' }, context: { type: 'launcher' } },
    ],
  ],
  ['/~/frames/launch', false],
  ['/~/developers/', ['push', 'DevTools', {}]],
  ['/~/developers/frames?splashImageUrl=x', ['push', 'DevToolsFrames', { frameSplashImageUrl: 'x' }]],
  ['/~/developers/frame-playground?frameUrl=x', ['push', 'DevToolsFrames', { frameUrl: 'x' }]],
  ['/~/developers/domains?domain=a.example', ['push', 'DevToolsDomains', { domain: 'a.example' }]],
  [
    '/~/channel/memes/join?inviteCode=abc',
    [
      'prompt',
      joinChannelViaInviteCodePrompt,
      { joinChannelViaInviteCode: { channelKey: 'memes', inviteCode: 'abc' } },
    ],
  ],
  [
    '/~/channel/memes/join',
    [
      'prompt',
      joinChannelViaInviteCodePrompt,
      { joinChannelViaInviteCode: { channelKey: 'memes', inviteCode: 'invalid' } },
    ],
  ],
  ['/~/channel/memes', ['push', 'Channel', { channelKey: 'memes' }]],
  ['/~/conversations/0xab', ['push', 'Quib', { quibHash: '0xab' }]],
  [
    '/~/conversations/0xab/reactions',
    ['push', 'QuibReactionUsers', { headerTitle: 'Quib reactions', quibHash: '0xab' }],
  ],
  ['/~/conversations/0xab/quotes', ['push', 'QuibQuotes', { quibHash: '0xab' }]],
  ['/~/conversations/0xab/requibs', ['push', 'QuibRequibUsers', { quibHash: '0xab' }]],
  ['/~/bookmarks', ['push', 'Bookmarks', {}]],
  ['/%7E/bookmarks', ['push', 'Bookmarks', {}]],
  ['/%7e/unknown', false],
  ['/~/token/ABC', ['push', 'Token', { ticker: 'ABC' }]],
  ['/~/ca/0xab', ['push', 'ContractAddressTransition', { address: '0xab' }]],
  ['/~/explore/channels', ['navigate', 'Explore', { initialTab: 'channels' }]],
  ['/~/group/abc', ['navigate', 'DirectQuibsGroupInvite', { inviteCode: 'abc' }]],
  ['/~/inbox/create/12?text=hi', ['navigate', 'DirectQuibsIntent', { targetZun: 12, intentText: 'hi' }]],
  ['/~/inbox/create/12?text=', ['navigate', 'DirectQuibsIntent', { targetZun: 12 }]],
  ['/~/inbox/create/abc', false],
  ['/~/inbox/create/99999999999999999999', false],
  ['/~/starter-packs/p1', ['push', 'StarterPack', { starterPackId: 'p1' }]],
  ['/~/profiles/7', ['push', 'User', { zun: 7 }]],
  ['/~/profiles/7/quibs-and-replies', ['push', 'User', { zun: 7, initialTab: 'quibsAndReplies' }]],
  ['/~/profiles/7/followers', ['push', 'Follows', { zun: 7, initialTab: 'followers' }]],
  ['/~/profiles/7/following', ['push', 'Follows', { zun: 7, initialTab: 'following' }]],
  ['/~/profiles/-7', false],
  ['/~/zints', ['push', 'Zints', {}]],
  ['/~/settings/connected-accounts?success=true', ['navigate', 'ConnectedAccounts', { success: true }]],
  ['/~/settings/connected-accounts?success=1', ['navigate', 'ConnectedAccounts', { success: false }]],
  ['/~/settings/notifications', ['push', 'NotificationSettings', {}]],
  ['/~/settings/advanced?section=delete', ['push', 'Advanced', { section: 'delete' }]],
  ['/~/settings/data-usage', ['push', 'DataUsage', {}]],
  ['/~/settings/preferred-wallet', ['push', 'PreferredWallet', {}]],
  ['/~/settings/muted-accounts', ['push', 'MutedAccounts', {}]],
  ['/~/settings/muted-keywords', ['push', 'MutedKeywords', {}]],
  ['/~/settings/muted-words', ['push', 'MutedKeywords', {}]],
  ['/~/settings/starter-packs', ['push', 'StarterPacks', {}]],
  ['/alice/pack/p1', ['push', 'StarterPack', { starterPackId: 'p1' }]],
  ['/alice/quibs-and-replies', ['push', 'User', { username: 'alice', initialTab: 'quibsAndReplies' }]],
  ['/alice/followers', ['push', 'Follows', { username: 'alice', initialTab: 'followers' }]],
  ['/alice/following', ['push', 'Follows', { username: 'alice', initialTab: 'following' }]],
  [
    '/alice/0x12345678/reactions',
    [
      'push',
      'QuibReactionUsers',
      { headerTitle: 'Quib reactions', username: 'alice', quibHashPrefix: '0x12345678' },
    ],
  ],
  ['/alice/0x1/quotes', ['push', 'QuibQuotes', { username: 'alice', quibHashPrefix: '0x1' }]],
  ['/alice/0x1/requibs', ['push', 'QuibRequibUsers', { username: 'alice', quibHashPrefix: '0x1' }]],
  ['/alice/0x1', ['push', 'Quib', { username: 'alice', quibHashPrefix: '0x1' }]],
  ['/alice', ['push', 'User', { username: 'alice' }]],
  // A malformed or unknown path must not resolve to a user or a quib.
  ['/', false],
  ['/~', false],
  ['/~/', false],
  ['/~/unknown', false],
  ['/~/channel//join', false],
  ['/alice/0x1/unknown', false],
  ['/alice//', false],
])('opens %s', (path, expected) => {
  // `site` ends without a slash, so each path has to begin with one.
  expect(resolve(site + path)).toEqual(expected);
});

it.each<[string, unknown]>([
  ['vellomire://~/zints', ['push', 'Zints', {}]],
  ['vellomire://profiles/7', ['push', 'User', { zun: 7 }]],
  ['vellomire://profiles/alice', ['push', 'Quib', { username: 'profiles', quibHashPrefix: 'alice' }]],
  ['vellomire://quibs/alice/0xab?x=1', ['push', 'Quib', { quibHash: '0xab' }]],
  ['vellomire://@evil.example/~/zints', false],
  ['vellomire://', false],
  ['javascript:alert(1)', undefined],
  ['mailto:a@b.example', undefined],
  ['https://', undefined],
  ['', undefined],
])("parses %s as a link to the app's site", (text, expected) => {
  expect(resolve(text)).toEqual(expected);
});

it('a link to share a mint opens from inside the app, the mint itself doesn’t', () => {
  const mint = `${site}/~/mint?url=https://nft.example`;
  // Encoding keeps the whole mint address a single `embeds[]` value, whatever characters it
  // contains.
  const links = [`${site}/~/compose?embeds[]=${encodeURIComponent(mint)}`, mint];
  // The second argument is left out here, unlike in `resolve`. The share link must pass although
  // it carries the mint's address, so a refusal has to depend on the link's own path and not on a
  // search through its text.
  expect(links.map(text => resolveUniversalLink(parseUniversalLink(text)!))).toEqual([
    expect.objectContaining({ name: 'Feed' }),
    false,
  ]);
});

it('recognizes the pages of apps to explore', () => {
  // Exactly one segment has to follow `/~/explore/apps/`: `chess` does, while no segment, a path
  // without `~` and the two segments `a/b` don't.
  const paths = ['/~/explore/apps/chess', '/~/explore/apps', '/explore/apps/chess', '/~/explore/apps/a/b'];
  // `map` also passes the index and the array, so a second parameter added to this function would
  // receive the index here.
  expect(paths.map(resolveUniversalExploreApps)).toEqual([true, false, false, false]);
});
