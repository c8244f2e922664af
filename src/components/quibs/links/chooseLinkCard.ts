/*
 * Decides how a link in a quib is shown, from its page metadata alone and without any request. The
 * choice runs from specific to general: pages on our own host first, then X posts, then a large
 * picture card, and at last a slim row that fits whatever is left. Each step either returns a
 * finished card or falls through, so the order of the checks is the order of precedence.
 */
import type { OpenGraph, TokenEmbed, UrlEmbed } from '@/api/records/QuibEmbeds';
import { resolveUniversalExploreApps, screenOfPage } from '@/routing/resolveUniversalLink';
import { webHost } from '@/settings';
import { getOpenGraphImageTypeAndHeight } from '../layout';
import { findSite, isHostOf, type SiteIcon } from './knownSites';

/**
 * The kind tells which other fields exist. The first group carries none, so whoever draws those
 * cards needs the embed itself.
 */
export type LinkCard =
  | { kind: 'channel' | 'xPost' | 'app' | 'settings' | 'starterPack' }
  | { kind: 'contract'; token: TokenEmbed }
  | { kind: 'large'; picture: string; pictureHeight: number; title: string; domain: string }
  | {
      kind: 'slim';
      /** Falls back to the site's icon. */
      picture?: string;
      icon: SiteIcon;
      /**
       * Absent when the page has no title or one that only repeats the domain.
       */
      title?: string;
      subtitle: string;
    };

const parseOwnUrl = ({ title, url }: OpenGraph) => {
  // The check comes first because the URL constructor throws on an address it can't parse.
  if (!title || !URL.canParse(url)) return undefined;
  const parsed = new URL(url);
  return isHostOf(parsed.host, webHost) ? parsed : undefined;
};

/**
 * Returns undefined for a foreign page and also for an own page without a special card, which then
 * goes through the general rules.
 */
const chooseOwnCard = ({ openGraph, token }: UrlEmbed): LinkCard | undefined => {
  const url = parseOwnUrl(openGraph);
  if (!url) return undefined;
  // Attached channel data wins over whatever the path would resolve to.
  if (openGraph.channel) return { kind: 'channel' };
  if (resolveUniversalExploreApps(url.pathname)) return { kind: 'app' };
  switch (screenOfPage(url)) {
    case 'MutedAccounts':
    case 'MutedKeywords':
    case 'StarterPacks':
      return { kind: 'settings' };
    case 'StarterPack':
      return { kind: 'starterPack' };
    case 'ContractAddressTransition':
      // Without a token this gives undefined, so the link falls back to a large or slim card.
      return token && { kind: 'contract', token };
  }
};

/**
 * Etherscan and Amazon get a fixed name even when the page has no title; otherwise a missing title
 * becomes an empty string.
 */
const titleOf = (title = '', icon: SiteIcon) => {
  if (icon === 'etherscan') return 'Etherscan';
  if (icon === 'amazon') return 'Amazon';
  return title === '- YouTube' ? 'YouTube' : title;
};

type Options = { enforceSlimUrlEmbedRender?: boolean; hasPictureFailed?: boolean };

/** Chooses a link's card type and content. */
export const chooseLinkCard = (
  urlEmbed: UrlEmbed,
  { enforceSlimUrlEmbedRender = false, hasPictureFailed = false }: Options = {},
): LinkCard => {
  const { openGraph } = urlEmbed;
  const { url, domain = '', description, image, logo } = openGraph;
  const { icon } = findSite(domain);

  const ownCard = chooseOwnCard(urlEmbed);
  if (ownCard) return ownCard;
  // Both texts are required, so an X page with only a title, such as a profile, goes on to the
  // general rules.
  if (icon === 'x' && openGraph.title && description) return { kind: 'xPost' };

  const { forceFallbackAsset, useLargeImage, imageHeight } = getOpenGraphImageTypeAndHeight(
    domain,
    openGraph.useLargeImage,
  );
  const title = titleOf(openGraph.title, icon);
  // The logo stands in only for an empty image. When the image is undefined there is no picture,
  // even if a logo exists.
  const picture = image === undefined ? undefined : image || logo;
  const mayBeLarge = useLargeImage && !enforceSlimUrlEmbedRender && !hasPictureFailed;
  // Tests the raw title, since the derived one is never undefined: an empty title may still be
  // large, a missing one may not.
  if (mayBeLarge && picture && openGraph.title !== undefined) {
    return { kind: 'large', picture, pictureHeight: imageHeight, title, domain };
  }

  // Unlike the large card, the slim row doesn't use the logo: an empty image means the icon.
  const showsIcon = !image || hasPictureFailed || forceFallbackAsset;
  const texts = title && title !== domain ? { title, subtitle: domain } : { subtitle: url };
  return { kind: 'slim', picture: showsIcon ? undefined : image, icon, ...texts };
};
