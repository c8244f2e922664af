/**
 * Recognises well-known sites by host name, so that their links can show a built-in icon. A lookup
 * lowercases the host and takes the first entry that owns it, either exactly or as a parent
 * domain; other hosts get the plain link icon.
 */
export type SiteIcon =
  | 'link'
  | 'amazon'
  | 'appleMusic'
  | 'facebook'
  | 'instagram'
  | 'openSea'
  | 'replit'
  | 'substack'
  | 'x'
  | 'wikipedia'
  | 'youTube'
  | 'notion'
  | 'hackerNews'
  | 'etherscan';

type Site = {
  icon: SiteIcon;
  /**
   * Must be in lower case, because only the looked-up host is lowercased before comparing.
   */
  domains: readonly string[];
  /** The site's preview images are generic, so always show the built-in icon. */
  alwaysIcon?: boolean;
};

/**
 * A subdomain entry covers just that part of a site: "music.apple.com" matches, "apple.com"
 * doesn't.
 */
const sites: readonly Site[] = [
  { icon: 'amazon', domains: ['amazon.com'], alwaysIcon: true },
  { icon: 'appleMusic', domains: ['music.apple.com'] },
  { icon: 'facebook', domains: ['facebook.com'] },
  { icon: 'instagram', domains: ['instagram.com'] },
  { icon: 'openSea', domains: ['opensea.io'] },
  { icon: 'replit', domains: ['replit.com'], alwaysIcon: true },
  { icon: 'substack', domains: ['substack.com'], alwaysIcon: true },
  { icon: 'x', domains: ['twitter.com'] },
  { icon: 'wikipedia', domains: ['wikipedia.org'], alwaysIcon: true },
  { icon: 'youTube', domains: ['youtube.com'] },
  { icon: 'notion', domains: ['notion.so', 'notion.site'], alwaysIcon: true },
  { icon: 'hackerNews', domains: ['news.ycombinator.com'], alwaysIcon: true },
  { icon: 'etherscan', domains: ['etherscan.io'], alwaysIcon: true },
];

/** Matches the domain and its subdomains, but not hosts that merely contain it. */
export const isHostOf = (host: string, domain: string) => host === domain || host.endsWith(`.${domain}`);

export const findSite = (domain: string | undefined): Pick<Site, 'icon' | 'alwaysIcon'> => {
  if (!domain) return { icon: 'link', alwaysIcon: true };
  const host = domain.toLowerCase();
  // Compared as a whole host and kept out of the table, whose entries also match subdomains.
  if (host === 'x.com') return { icon: 'x' };
  // For example, "en.wikipedia.org" ends with ".wikipedia.org" and gets the Wikipedia icon.
  return sites.find(({ domains }) => domains.some(own => isHostOf(host, own))) ?? { icon: 'link' };
};
