import { LinkifyIt, type Match } from 'linkify-it';
import topLevelDomains from 'tlds';
import { webOrigin } from '@/settings';
import {
  cashtagMentionRegexForLinkify,
  channelMentionRegexForLinkify,
  mentionRegexForLinkify,
} from './mentionPatterns';

export const userLinkPrefix = 'vellomire://user/';
export const channelLinkPrefix = 'vellomire://channel/';
export const quibLinkPrefix = 'vellomire://quibs/';

const ETH_CHAIN_ID = 1;
const OP_CHAIN_ID = 10;
const BASE_CHAIN_ID = 8453;
const ZORA_CHAIN_ID = 7777777;

const chainLinkPrefixes = [ETH_CHAIN_ID, BASE_CHAIN_ID, ZORA_CHAIN_ID, OP_CHAIN_ID].map(
  chainId => `chain://eip155:${chainId}/`,
);

export type LinkFinder = {
  match: (text: string) => Pick<Match, 'index' | 'lastIndex' | 'text' | 'url'>[] | null;
};

const lengthAt = (text: string, position: number, pattern: RegExp) =>
  pattern.exec(text.slice(position))?.[0].length ?? 0;

const mailSign = '@';
/** The prefix of punycode top-level domains. */
const punycodePrefix = 'xn--';
const topLevelDomainNames = new Set(topLevelDomains);

/**
 * Finds links without a scheme only if `marks` includes their top-level domain, or "@" for e-mail addresses.
 */
const createLinkFinder = (marks: readonly string[]): LinkFinder => {
  const finder = new LinkifyIt({
    fuzzyLink: marks.some(mark => mark !== mailSign),
    fuzzyEmail: marks.includes(mailSign),
  });
  finder.tlds(marks.filter(mark => topLevelDomainNames.has(mark)));

  const addMention = (sign: string, pattern: RegExp, prefix: string) =>
    finder.add(sign, {
      validate: (text, position) => lengthAt(text, position, pattern),
      normalize: match => {
        match.url = `${prefix}${match.url.slice(sign.length)}`;
      },
    });
  const addLink = (prefix: string, pattern: RegExp) =>
    finder.add(prefix, {
      validate: (text, position) => lengthAt(text, position, pattern),
      normalize: () => {},
    });

  addMention('@', mentionRegexForLinkify, userLinkPrefix);
  addMention('/', channelMentionRegexForLinkify, channelLinkPrefix);
  addLink('vellomire:', /^\/\/quibs\/[a-z0-9]+\/[a-z0-9]+/i);
  for (const prefix of chainLinkPrefixes) addLink(prefix, /^[a-z0-9]+:(?:0x)?[0-9a-f]+(?:\/\d+)?$/);
  addMention('$', cashtagMentionRegexForLinkify, `${webOrigin}/~/token/`);
  finder.add('0x', {
    validate: (text, position) => lengthAt(text, position, /^[0-9a-f]{40}/i),
    normalize: match => {
      match.url = `${webOrigin}/~/ca/${match.url}`;
    },
  });
  return finder;
};

const marksIn = (text: string) =>
  (text.toLowerCase().match(/(?<=\.)(?:xn--|[\p{L}\p{M}]+)|(?<=\S)@/gu) ?? []).filter(
    mark => mark === mailSign || mark === punycodePrefix || topLevelDomainNames.has(mark),
  );

/** Every link without a mark begins with one of these, or has it after its scheme. */
const linkSigns = /[@/$:]|0x/i;

const marksSoFar = new Set<string>();
let plainFinder: LinkFinder | undefined;
let markedFinder: LinkFinder | undefined;

/**
 * Matches web links, mentions, cashtags, contract addresses and the network's own links. Top-level domains
 * are added as texts use them: compiling patterns for all 1,400 delays startup by half a second on a phone.
 */
export const linkFinder: LinkFinder = {
  match: text => {
    const marks = marksIn(text);
    // Most texts are spared the large patterns.
    if (!marks.length) {
      if (!linkSigns.test(text)) return null;
      plainFinder ??= createLinkFinder([]);
      return plainFinder.match(text);
    }
    if (!markedFinder || marks.some(mark => !marksSoFar.has(mark))) {
      for (const mark of marks) marksSoFar.add(mark);
      markedFinder = createLinkFinder([...marksSoFar]);
    }
    return markedFinder.match(text);
  },
};

export const mailPrefix = 'mailto:';

const prefixesWithoutPreview = [userLinkPrefix, quibLinkPrefix, channelLinkPrefix, mailPrefix];

/** The link targets of a text that can have a preview. */
export const matchUrls = ({ text }: { text: string }): string[] =>
  (linkFinder.match(text) ?? [])
    .filter(
      match =>
        !match.text.startsWith('$') && !prefixesWithoutPreview.some(prefix => match.url.startsWith(prefix)),
    )
    .map(match => match.url);

/** All matches of a text; `schema` is "@" for a user and "/" for a channel. */
export const linkifyWithMentionsMatch = (text: string) => linkFinder.match(text);
