/*
 * Maps links to the app's site onto the screens and prompts they open. Each table row pairs a path
 * form with a function that builds the resolution from the captured segments and the query.
 * resolveUniversalLink normalizes the path, picks the table for prefixed or user pages, and tries
 * its rows from top to bottom until one yields a result; false means that nothing here opens the
 * link. No navigation happens here: the result only describes the target, and acting on it is left
 * to the caller. The tables are built once, when the module loads, and hold no state between
 * calls.
 */
import { opensSystemOnlyPage } from '@/platform/systemOnlyLinks';
import type { GlobalPromptData, GlobalPromptKey } from '@/state/GlobalPrompts';
import { composerActionPromptKey, joinChannelViaInviteCodePrompt } from '@/storage/promptKeys';
import { createFeedParamsWithIntent, createFeedParamsWithMintPrompt } from './routeParameters';
import type { RouteParameters } from './routes';

/** Links also name this page, which the app has no screen for. */
type LinkedParameters = RouteParameters & { MutedAccounts: Record<string, never> };
/**
 * Wider than RouteName by MutedAccounts, so a resolution's name must be narrowed before it goes to
 * the navigation actions.
 */
type LinkedName = keyof LinkedParameters;

/**
 * Indexing the mapped type turns it into a union with one member per screen, so checking `name`
 * also narrows `params` to that screen's parameters.
 */
type ScreenResolution = {
  [Name in LinkedName]: { type: 'push' | 'navigate'; name: Name; params: LinkedParameters[Name] };
}[LinkedName];

type PromptResolution = { type: 'prompt'; key: GlobalPromptKey; globalPromptData: GlobalPromptData };

/** What a link opens: a screen or a prompt. */
export type UniversalLinkResolution = ScreenResolution | PromptResolution;

/**
 * `system`: the system opened the app with the link, or a browser its address. `app`: it was followed inside the app,
 * where strangers write links too.
 */
export type LinkOrigin = 'system' | 'app';

export type UniversalLink = { url: string; pathname: string; searchParams: URLSearchParams };

/**
 * The cast is needed because the compiler can't match a generic name and its params to one member
 * of the union; the signature still holds callers to the right params for the name.
 */
const screenTo =
  (type: 'push' | 'navigate') =>
  <Name extends LinkedName>(name: Name, params: LinkedParameters[Name]) =>
    ({ type, name, params }) as ScreenResolution;

export const push = screenTo('push');
export const navigate = screenTo('navigate');

/**
 * Collects the placeholder names of a path at the type level: '/:username/pack/:id' gives
 * 'username', then goes on with '/pack/:id' and gives 'id'. A path without placeholders gives
 * never.
 */
type NamesIn<Path> = Path extends `${string}:${infer Name}/${infer Rest}`
  ? Name | NamesIn<`/${Rest}`>
  : Path extends `${string}:${infer Name}`
    ? Name
    : never;
type Captured<Path> = { [Name in NamesIn<Path>]: Name extends 'zun' ? number : string };

/**
 * Returning undefined counts as no match, so the search goes on with the rows below.
 */
type Resolve<Path> = (
  captured: Captured<Path>,
  query: (key: string) => string | undefined,
  link: UniversalLink,
) => UniversalLinkResolution | undefined;

/** One row of a link table. `:name` matches one raw path segment, `:zun` an integer. */
const link = <Path extends string>(path: Path, resolve: Resolve<Path>) => {
  // Kept in path order, because the groups of the pattern are read by position.
  const names = Array.from(path.matchAll(/:(\w+)/g), ([, name]) => name);
  // The rest of the path becomes pattern source unescaped, so it must hold no characters that are
  // special there. Both ends are anchored, and one trailing slash is allowed. At most 15 digits
  // keep an integer below 2^53, so Number converts it exactly; one of 16 digits doesn't match.
  const pattern = new RegExp(
    `^${path.replace(/:(\w+)/g, (_, name) => (name === 'zun' ? '(\\d{1,15})' : '([^/]+)'))}/?$`,
  );
  // Takes the path apart from the link, since app links are matched without their prefix while the
  // link keeps its full URL.
  return (universalLink: UniversalLink, path: string) => {
    const match = pattern.exec(path);
    if (!match) return undefined;
    // Group 0 is the whole match, hence the shift by one. '/profiles/12/followers' gives { zun: 12
    // }; text values are passed on without percent-decoding.
    const captured = Object.fromEntries(
      names.map((name, index) => [name, name === 'zun' ? Number(match[index + 1]) : match[index + 1]]),
    ) as Captured<Path>;
    // A key missing from the query gives undefined, but one with an empty value gives an empty
    // string.
    return resolve(captured, key => universalLink.searchParams.get(key) ?? undefined, universalLink);
  };
};

const signIn = (_: unknown, __: unknown, { url }: UniversalLink) =>
  push('SignInWithVellomire', { signInUri: url });

const playground = (_: unknown, query: (key: string) => string | undefined) =>
  push('DevToolsFrames', {
    frameUrl: query('frameUrl'),
    frameSplashImageUrl: query('splashImageUrl'),
    frameSplashBackgroundColor: query('splashBackgroundColor'),
  });

const mutedWords = () => push('MutedKeywords', {});

/**
 * Has no closing slash, so what remains after cutting it off still starts with the slash that the
 * rows expect.
 */
const appPrefix = '/~';

/** The app's own pages, whose paths start with the prefix. */
const appLinks = [
  link('/compose', (_, query, { searchParams }) =>
    navigate(
      'Feed',
      createFeedParamsWithIntent({
        text: query('text'),
        embeds: searchParams.getAll('embeds[]'),
        channelKey: query('channelKey'),
        parentQuibHash: query('parentQuibHash'),
      }),
    ),
  ),
  link('/mint', (_, query) => navigate('Feed', createFeedParamsWithMintPrompt({ url: query('url') }))),
  link('/composer-action', (_, query) => {
    const url = query('url');
    // An empty address counts as missing too. No other row takes this path, so the link then stays
    // unresolved.
    if (!url) return undefined;
    // One object serves as the prompt's data and as the screen's params, so it must fit both.
    const composerAction = { url, quib: { text: '', embeds: [] } };
    return query('view') === 'prompt'
      ? { type: 'prompt', key: composerActionPromptKey, globalPromptData: { composerAction } }
      : push('ComposerAction', composerAction);
  }),
  link('/add-quib-action', (_, query) =>
    push('AddQuibAction', {
      url: query('url'),
      name: query('name'),
      icon: query('icon'),
      actionType: query('actionType'),
      postUrl: query('postUrl'),
    }),
  ),
  link('/sign-in-with-vellomire', signIn),
  link('/siwv', signIn),
  link('/frames/launch', (_, query) => {
    const domain = query('domain');
    if (!domain) return undefined;
    return push('AppFrame', { launchConfig: { type: 'manifest', domain }, context: { type: 'launcher' } });
  }),
  link('/developers', () => push('DevTools', {})),
  link('/developers/frames', playground),
  link('/developers/frame-playground', playground),
  link('/developers/domains', (_, query) => push('DevToolsDomains', { domain: query('domain') })),
  link('/channel/:channelKey/join', ({ channelKey }, query) => ({
    type: 'prompt',
    key: joinChannelViaInviteCodePrompt,
    globalPromptData: {
      joinChannelViaInviteCode: { channelKey, inviteCode: query('inviteCode') ?? 'invalid' },
    },
  })),
  link('/channel/:channelKey', channel => push('Channel', channel)),
  link('/conversations/:quibHash', quib => push('Quib', quib)),
  link('/conversations/:quibHash/reactions', quib =>
    push('QuibReactionUsers', { headerTitle: 'Quib reactions', ...quib }),
  ),
  link('/conversations/:quibHash/quotes', quib => push('QuibQuotes', quib)),
  link('/conversations/:quibHash/requibs', quib => push('QuibRequibUsers', quib)),
  link('/bookmarks', () => push('Bookmarks', {})),
  link('/token/:ticker', token => push('Token', token)),
  link('/ca/:address', contract => push('ContractAddressTransition', contract)),
  link('/explore/channels', () => navigate('Explore', { initialTab: 'channels' })),
  link('/group/:inviteCode', invite => navigate('DirectQuibsGroupInvite', invite)),
  link('/inbox/create/:zun', ({ zun }, query) =>
    navigate('DirectQuibsIntent', { targetZun: zun, intentText: query('text') || undefined }),
  ),
  link('/starter-packs/:id', ({ id }) => push('StarterPack', { starterPackId: id })),
  link('/profiles/:zun', user => push('User', user)),
  link('/profiles/:zun/quibs-and-replies', user => push('User', { ...user, initialTab: 'quibsAndReplies' })),
  link('/profiles/:zun/followers', user => push('Follows', { ...user, initialTab: 'followers' })),
  link('/profiles/:zun/following', user => push('Follows', { ...user, initialTab: 'following' })),
  link('/zints', () => push('Zints', {})),
  link('/settings/connected-accounts', (_, query) =>
    navigate('ConnectedAccounts', { success: query('success') === 'true' }),
  ),
  link('/settings/notifications', () => push('NotificationSettings', {})),
  link('/settings/advanced', (_, query) => push('Advanced', { section: query('section') })),
  link('/settings/data-usage', () => push('DataUsage', {})),
  link('/settings/preferred-wallet', () => push('PreferredWallet', {})),
  link('/settings/muted-accounts', () => push('MutedAccounts', {})),
  link('/settings/muted-keywords', mutedWords),
  link('/settings/muted-words', mutedWords),
  link('/settings/starter-packs', () => push('StarterPacks', {})),
];

/** User pages, under their usernames. */
const userLinks = [
  link('/:username/pack/:id', ({ id }) => push('StarterPack', { starterPackId: id })),
  link('/:username/quibs-and-replies', user => push('User', { ...user, initialTab: 'quibsAndReplies' })),
  link('/:username/followers', user => push('Follows', { ...user, initialTab: 'followers' })),
  link('/:username/following', user => push('Follows', { ...user, initialTab: 'following' })),
  link('/:username/:quibHashPrefix/reactions', quib =>
    push('QuibReactionUsers', { headerTitle: 'Quib reactions', ...quib }),
  ),
  link('/:username/:quibHashPrefix/quotes', quib => push('QuibQuotes', quib)),
  link('/:username/:quibHashPrefix/requibs', quib => push('QuibRequibUsers', quib)),
  link('/:username/:quibHashPrefix', quib => push('Quib', quib)),
  link('/:username', user => push('User', user)),
];

/** Pages of the site that belong to no user, and open in a browser. */
const isHelpPage = (pathname: string) => /^\/(help|docs)(\/|$)/.test(pathname);

/** Resolves a link to the app's site by its path and query; the caller must check the host. */
export const resolveUniversalLink = (
  universalLink: UniversalLink,
  origin: LinkOrigin = 'app',
): UniversalLinkResolution | false => {
  // The default origin is the stricter one: a caller that names none gets this check.
  if (origin === 'app' && opensSystemOnlyPage(universalLink.url)) return false;
  // Some apps escape the "~" of a link that they pass on.
  const pathname = universalLink.pathname.replace(/^\/%7e/i, appPrefix);
  // Must come before the tables, or '/help' would match '/:username' and open a profile.
  // '/helpful' still does, as whole segments are compared.
  if (isHelpPage(pathname)) return false;
  // '/~alice' is no app link and goes to the user pages. '/~' alone is one, but leaves an empty
  // path that no row matches.
  const isAppLink = pathname === appPrefix || pathname.startsWith(`${appPrefix}/`);
  const path = isAppLink ? pathname.slice(appPrefix.length) : pathname;
  // Order matters among the user links: '/alice/followers' also fits '/:username/:quibHashPrefix',
  // so rows with fixed words must come before it. An app link that no row takes isn't tried as a
  // user page, where '/compose' would read as a username.
  for (const resolve of isAppLink ? appLinks : userLinks) {
    const resolution = resolve(universalLink, path);
    if (resolution) return resolution;
  }
  return false;
};

/** The screen that a page of the app's site maps to, if any. */
export const screenOfPage = ({ href, pathname, searchParams }: URL) => {
  // Runs with the default origin, so a page refused to links followed inside the app has no screen
  // here either.
  const resolution = resolveUniversalLink({ url: href, pathname, searchParams });
  return resolution && resolution.type !== 'prompt' ? resolution.name : undefined;
};

/** Whether a path shows one of the apps to explore, which the app renders a card for but doesn't open. */
export const resolveUniversalExploreApps = (pathname: string) =>
  /^\/~\/explore\/apps\/[^/]+\/?$/.test(pathname);
