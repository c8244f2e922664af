/*
 * Turns a text into segments ready for rendering. The matches of the link finder are visited in
 * order: the text between them becomes plain segments, image URLs go to a separate list, and
 * toSegment classifies the others by target. Matching uses the full text but display uses the cut
 * one, which is how a truncated link keeps its target. Results of the cached variant are shared
 * between callers, so they must not be mutated.
 */
import { isOpenableAddress } from '@/platform/openableAddress';
import { screenOfPage } from '@/routing/resolveUniversalLink';
import { hasImageExtension, truncateMiddle, truncateURLForFeeds } from '@/routing/urls';
import { webHost } from '@/settings';
import { cutText } from '@/utilities/text';
import { channelLinkPrefix, type LinkFinder, linkFinder, quibLinkPrefix, userLinkPrefix } from './linkFinder';

export type TextSegment =
  | { kind: 'plain'; shown: string }
  | { kind: 'user'; shown: string; name: string }
  | { kind: 'channel'; shown: string; key: string }
  | { kind: 'internal' | 'token' | 'web'; shown: string; target: string }
  | { kind: 'contract'; shown: string; target: string; address: string };

export type LinkifyOptions = {
  linkifyInstance?: LinkFinder;
  /** When false, channel mentions and links to contracts show what was typed. */
  textChangeAllowed?: boolean;
  skipVellomireLinkTruncate?: boolean;
  skipURLTruncates?: boolean;
  treatImageUrlsAsLinks?: boolean;
};

export type LinkifyInput = {
  text: string;
  /**
   * Entries must be in lower case, here and in `channelMentions`: the typed name is lower-cased
   * before the lookup, but the entries aren't.
   */
  mentions: readonly string[];
  channelMentions: readonly string[];
  /** The contract addresses that become links; all of them by default. */
  tokenMentions?: readonly string[];
  /** The image URLs that are rendered elsewhere and removed from the text; all of them by default. */
  renderedImages?: readonly string[];
  /** Truncates the text here and appends "..."; truncated links keep their full targets. */
  cutAt?: number;
  options?: LinkifyOptions;
};

export type LinkifiedText = { segments: TextSegment[]; imageTargets: string[]; hasOnlyImages: boolean };

export const renderChannelKey = (key: string) => `/${key}`;

/**
 * `matched` is the displayed text and may be cut short, so the kind is decided from `found`. The
 * app's own prefixes are tested first, because the check for openable addresses below applies only
 * to what remains.
 */
const toSegment = (
  matched: string,
  found: string,
  { mentions, channelMentions, tokenMentions, options = {} }: LinkifyInput,
): TextSegment => {
  // Protocol-relative URLs have no page to inherit a scheme from.
  const target = found.startsWith('//') ? `https:${found}` : found;
  if (target.startsWith(userLinkPrefix)) {
    const name = target.slice(userLinkPrefix.length).toLowerCase();
    return name && mentions.includes(name)
      ? { kind: 'user', shown: matched, name }
      : { kind: 'plain', shown: matched };
  }
  if (target.startsWith(channelLinkPrefix)) {
    const key = target.slice(channelLinkPrefix.length).toLowerCase();
    if (!key || !channelMentions.includes(key)) return { kind: 'plain', shown: matched };
    const shown = options.textChangeAllowed === false ? matched : renderChannelKey(matched.slice(1));
    return { kind: 'channel', shown, key };
  }
  if (target.startsWith(quibLinkPrefix)) {
    const shown = options.skipVellomireLinkTruncate ? matched : truncateMiddle(matched);
    return { kind: 'internal', shown, target };
  }

  // Must precede `new URL`, which throws on an address that it can't parse. Targets such as ftp
  // links end here as plain text.
  if (!isOpenableAddress(target)) return { kind: 'plain', shown: matched };

  const url = new URL(target);
  // The same path on a foreign host is just a web link.
  const screen = url.host === webHost ? screenOfPage(url) : undefined;
  if (screen === 'Token') return { kind: 'token', shown: matched, target };
  if (screen === 'ContractAddressTransition') {
    // Empty parts are filtered out, so a trailing slash doesn't hide the address.
    const address = url.pathname.split('/').filter(Boolean).at(-1) ?? '';
    // A missing list allows every contract, an empty one allows none.
    const isAllowed =
      !tokenMentions || tokenMentions.some(mention => mention.toLowerCase() === address.toLowerCase());
    if (!isAllowed) return { kind: 'plain', shown: matched };
    // An address typed on its own has no slash and stays as typed; a link is replaced by the
    // address in it.
    const isShortened = options.textChangeAllowed !== false && matched.includes('/');
    return { kind: 'contract', shown: isShortened ? address : matched, target, address };
  }
  const shown = options.skipURLTruncates ? matched : truncateURLForFeeds({ url: matched });
  return { kind: 'web', shown, target };
};

/** Splits a text into plain and link segments, and removes the URLs of images that are rendered elsewhere. */
export const linkifyText = (input: LinkifyInput): LinkifiedText => {
  const { text, renderedImages, cutAt = text.length, options = {} } = input;
  // The result can be shorter than `cutAt`, since no character is split. The code below therefore
  // compares with its length, not with `cutAt`.
  const shownText = cutText(text, cutAt);
  const segments: TextSegment[] = [];
  const imageTargets: string[] = [];
  let position = 0;
  let textWithoutImages = '';

  // Adds the text from `position` up to `end`, if there is any. The loop moves `position` itself,
  // after handling the match.
  const addPlain = (end: number) => {
    const shown = shownText.slice(position, end);
    if (shown) segments.push({ kind: 'plain', shown });
    textWithoutImages += shown;
  };

  for (const match of (options.linkifyInstance ?? linkFinder).match(text) ?? []) {
    // Matches come in text order, so the first one that starts beyond the cut ends the work.
    if (match.index >= shownText.length) break;
    addPlain(match.index);
    // A URL typed without a scheme differs between `url` and `text`, and the list may contain
    // either form.
    const isRenderedElsewhere =
      !options.treatImageUrlsAsLinks &&
      hasImageExtension(match.url) &&
      (!renderedImages || renderedImages.includes(match.url) || renderedImages.includes(match.text));
    if (isRenderedElsewhere) {
      imageTargets.push(match.url);
    } else {
      const shown = shownText.slice(match.index, match.lastIndex);
      segments.push(toSegment(shown, match.url, input));
      textWithoutImages += shown;
    }
    // This can lie beyond the cut when the last link is truncated; the final slice is then empty
    // and adds nothing.
    position = match.lastIndex;
  }
  addPlain(shownText.length);
  // Also true for an empty or blank text. In that case no "..." is appended either.
  const hasOnlyImages = !textWithoutImages.trim();
  if (shownText.length < text.length && !hasOnlyImages) segments.push({ kind: 'plain', shown: '...' });
  return { segments, imageTargets, hasOnlyImages };
};

const maxCachedTexts = 600;
const remembered = new Map<string, LinkifiedText>();

/** Cached, because linkifying costs more than rendering and lists scroll back to the same texts. */
export const linkifyTextOnce = (input: LinkifyInput): LinkifiedText => {
  // JSON.stringify omits functions, so results of different finders would end up under the same
  // key.
  if (input.options?.linkifyInstance) return linkifyText(input);
  const key = JSON.stringify(input);
  const known = remembered.get(key);
  if (known) return known;
  const linkified = linkifyText(input);
  // A Map iterates in insertion order, so its first key is the oldest. Hits don't move an entry,
  // so even a frequently used text is evicted in its turn.
  const [oldest] = remembered.keys();
  if (remembered.size >= maxCachedTexts && oldest !== undefined) remembered.delete(oldest);
  remembered.set(key, linkified);
  return linkified;
};
