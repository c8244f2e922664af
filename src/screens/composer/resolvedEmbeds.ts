import type { EmbedLists, QuibEmbeds } from '@/api/records/QuibEmbeds';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { webOrigin } from '@/settings';

export const noResolvedEmbeds: QuibEmbeds = { images: [], videos: [], urls: [], unknowns: [] };

/** A quib's link ends with its hash or a prefix of it. */
const isLinkToQuib = (url: string, { hash }: QuibRecord) => {
  const prefix = /\/(0x[0-9a-f]+)\/?(?:[?#].*)?$/.exec(url)?.[1];
  return !!prefix && hash.startsWith(prefix);
};

/** A contract's page has a preview only if the contract is a known token. */
const isContractLink = (url: string) => url.startsWith(`${webOrigin}/~/ca/`);

/** The records for these URLs, in their order. For each URL, the first source that knows it wins. */
export const pickEmbeds = (urls: readonly string[], sources: readonly QuibEmbeds[]): EmbedLists => {
  const pick = <Item>(
    listOf: (source: QuibEmbeds) => Item[] | undefined,
    isFor: (item: Item, url: string) => boolean,
  ) => {
    const items = sources.flatMap(source => listOf(source) ?? []);
    return [...new Set(urls.flatMap(url => items.find(item => isFor(item, url)) ?? []))];
  };
  const hasUrl = (item: { url?: string; sourceUrl?: string }, url: string) =>
    item.url === url || item.sourceUrl === url;
  return {
    images: pick(source => source.images, hasUrl),
    videos: pick(source => source.videos, hasUrl),
    urls: pick(
      source => source.urls,
      ({ openGraph, token }, url) => hasUrl(openGraph, url) && (!!token || !isContractLink(openGraph.url)),
    ),
    quibs: pick(
      source => source.quibs,
      (quib, url) => isLinkToQuib(url, quib),
    ),
    groupInvites: pick(
      source => source.groupInvites,
      ({ inviteCode }, url) => url.includes(inviteCode),
    ),
    unknowns: [],
  };
};

/** The URLs that have no record in the source. */
export const unresolvedUrls = (urls: readonly string[], source: QuibEmbeds) =>
  urls.filter(url => Object.values(pickEmbeds([url], [source])).every(records => !records.length));
