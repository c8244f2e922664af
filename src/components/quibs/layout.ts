/*
 * Holds the pure rules behind showing and composing quibs: whether a reply line appears, which
 * mention is being typed, how tall a link image is, and how lists key and measure quibs. The
 * mention lookup runs in two layers, a generic search for one trigger character and a wrapper that
 * tries '@' and then '/'.
 */
import type { QuibRecord } from '@/api/records/QuibRecord';
import { sizes } from '@/components/theme/sizes';
import { findSite } from './links/knownSites';
import { matchUrls } from './text/linkFinder';
import {
  channelMentionRegexForAutocomplete,
  mentionRegexForAutocomplete,
  preMentionAutocompleteRegEx,
} from './text/mentionPatterns';

export const MAX_DIRECT_QUIB_TEXT_LENGTH = 1024;

type ReplyingToInput = { quib: QuibRecord; isFocusedQuib?: boolean; omitReplyingTo?: boolean };

export const shouldShowQuibReplyingTo = ({ quib, isFocusedQuib, omitReplyingTo }: ReplyingToInput) => {
  if (omitReplyingTo || isFocusedQuib) return false;
  if (!quib.parentAuthor && !quib.parentSource) return false;
  // A parent source within a channel hides the line, even if a parent author is also set.
  return !(quib.parentSource && quib.channel);
};

type Range = { start: number; end: number };
export type AutocompleteMentionInfo = { replace: Range; text: string };

/** The text typed between the trigger and the caret, and the range that a suggestion replaces. */
export const getGenericAutocompleteMentionInfo = (
  text: string,
  selection: Range | undefined,
  trigger: string,
  pattern: RegExp,
): AutocompleteMentionInfo | undefined => {
  if (!selection) return undefined;
  const beforeCaret = text.slice(0, selection.end);
  const position = beforeCaret.lastIndexOf(trigger);
  if (position < 0) return undefined;
  // A trigger inside a word doesn't count: in 'mail@al' the 'l' before it rules it out.
  if (position > 0 && !preMentionAutocompleteRegEx.test(text.charAt(position - 1))) return undefined;

  const start = position + 1;
  const [matched] = pattern.exec(beforeCaret.slice(position)) ?? [];
  if (matched === undefined) {
    return text.endsWith(trigger) ? { replace: { start, end: start }, text: '' } : undefined;
  }
  const query = matched.slice(1);
  return { replace: { start, end: start + query.length }, text: query };
};

export const getAutocompleteMentionInfo = (
  text: string,
  selection: Range | undefined,
): (AutocompleteMentionInfo & { type: 'user' | 'channel' }) | undefined => {
  const user = getGenericAutocompleteMentionInfo(text, selection, '@', mentionRegexForAutocomplete);
  if (user) return { ...user, type: 'user' };
  // Reached only when the '@' lookup gives nothing, so a user mention wins.
  const channel = getGenericAutocompleteMentionInfo(text, selection, '/', channelMentionRegexForAutocomplete);
  return channel && { ...channel, type: 'channel' };
};

export const getOpenGraphQuibAttachmentPreviewUrls = ({ text }: { text: string }) => {
  const urls = matchUrls({ text });
  return urls.length ? urls : undefined;
};

export const getOpenGraphImageTypeAndHeight = (domain: string | undefined, wantsLargeImage?: boolean) => {
  // A site marked alwaysIcon overrules the wish for a large image.
  const forceFallbackAsset = !!findSite(domain).alwaysIcon;
  const useLargeImage = !forceFallbackAsset && !!wantsLargeImage;
  return { forceFallbackAsset, useLargeImage, imageHeight: useLargeImage ? sizes.s38 : sizes.s26 };
};

/** The backend gives a channel's opening quib this type; it is rendered as a heading, not a post. */
export const quibIsChannelThreadHeader = ({ quibType }: QuibRecord) => quibType === 'channel-thread-header';

/** A quib and its requib can appear in the same list. */
export const extractQuibKey = (quib: Pick<QuibRecord, 'hash' | 'requib'>, _index?: number) =>
  quib.requib ? `${quib.hash}-requib` : quib.hash;

const unitsPerLine = 44;

/**
 * Blank lines count as one. Lines of 100, 0 and 10 characters give 3 + 1 + 1 = 5.
 */
export const approximateQuibBodyNumLines = (text: string) =>
  text.split('\n').reduce((lines, line) => lines + Math.max(1, Math.ceil(line.length / unitsPerLine)), 0);
