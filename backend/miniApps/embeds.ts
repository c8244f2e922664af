/*
 * Builds the embeds for links to mini apps: a launch card, and a link preview that wraps such a
 * card.
 */
import type { MiniAppEmbed, UrlEmbed } from '@/api/records/QuibEmbeds';
import { seededZunOf } from '../users/people';
import { findMiniApp } from './apps';

/** The card of any page on a known mini app's domain. */
export const miniAppEmbedOf = (url: string, imageAspectRatio = '3:2'): MiniAppEmbed | undefined => {
  // The URL constructor throws on text that is no URL, hence the test first. Only the host name
  // decides the match; the path and query stay in `url`, so the launch opens that very page.
  const app = URL.canParse(url) ? findMiniApp(new URL(url).hostname) : undefined;
  if (!app) return undefined;
  const { name, imageUrl, iconUrl, buttonTitle, color, author } = app;
  const action = {
    type: 'launch_frame',
    name,
    url,
    splashImageUrl: iconUrl,
    splashBackgroundColor: color,
  } as const;
  return {
    frameUrl: url,
    frameEmbed: { version: 'next', imageUrl, button: { title: buttonTitle, action } },
    imageAspectRatio,
    author: author ? { zun: seededZunOf(author), username: author } : undefined,
  };
};

/** A link preview that shows the given card. */
export const previewWithCard = (frameEmbedNext: MiniAppEmbed | undefined): UrlEmbed => {
  const { frameUrl: url = '', frameEmbed } = frameEmbedNext ?? {};
  const domain = new URL(url).hostname;
  // A card from a domain outside the catalogue is titled with the domain itself.
  const title = findMiniApp(domain)?.name ?? domain;
  return { openGraph: { url, domain, title, image: frameEmbed?.imageUrl, frameEmbedNext } };
};
