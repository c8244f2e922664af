/*
 * Maps each site icon name to a bundled image and draws it as a square. The link preview uses the
 * component when a card has no picture, and takes the link entry directly as the fallback for
 * remote pictures.
 */
import { Image, type ImageProps } from 'expo-image';
import amazon from '@/assets/images/open-graph/amazon.png';
import appleMusic from '@/assets/images/open-graph/apple-music.png';
import etherscan from '@/assets/images/open-graph/etherscan.png';
import facebook from '@/assets/images/open-graph/facebook.png';
import hackerNews from '@/assets/images/open-graph/hacker-news.png';
import instagram from '@/assets/images/open-graph/instagram.png';
import link from '@/assets/images/open-graph/link.png';
import notion from '@/assets/images/open-graph/notion.png';
import openSea from '@/assets/images/open-graph/opensea.png';
import replit from '@/assets/images/open-graph/replit.png';
import substack from '@/assets/images/open-graph/substack.png';
import wikipedia from '@/assets/images/open-graph/wikipedia.png';
import x from '@/assets/images/open-graph/x.png';
import youTube from '@/assets/images/open-graph/youtube.png';
import type { SiteIcon } from './knownSites';

/**
 * Typed as a Record over SiteIcon, so a name added to that type fails to compile until it has an
 * image here.
 */
export const siteImages: Record<SiteIcon, ImageProps['source']> = {
  amazon,
  appleMusic,
  etherscan,
  facebook,
  hackerNews,
  instagram,
  link,
  notion,
  openSea,
  replit,
  substack,
  wikipedia,
  x,
  youTube,
};

export const SiteImage = ({ icon, size }: { icon: SiteIcon; size: number }) => (
  <Image accessibilityLabel="" source={siteImages[icon]} style={{ width: size, height: size }} />
);
