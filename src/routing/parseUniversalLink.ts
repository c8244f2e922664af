import { webOrigin } from '@/settings';
import type { UniversalLink } from './resolveUniversalLink';
import { parseUrl } from './urls';

/** App-scheme URLs that map to a different path on the site. */
const appSchemeAliases: [RegExp, string][] = [
  [/^profiles\/(?=\d+\/?(?:[?#]|$))/, '~/profiles/'],
  [/^quibs\/[^/?#]+\/(?=[^/?#]+\/?(?:[?#]|$))/, '~/conversations/'],
];

/** Parses a web URL, or an app-scheme URL as the matching page of the app's site. */
export const parseUniversalLink = (text: string): UniversalLink | undefined => {
  const [, path] = /^vellomire:\/\/\/*(.*)$/is.exec(text) ?? [];
  const url = parseUrl(
    path === undefined
      ? text
      : `${webOrigin}/${appSchemeAliases.reduce((rest, [form, sitePath]) => rest.replace(form, sitePath), path)}`,
  );
  return url && { url: url.href, pathname: url.pathname, searchParams: url.searchParams };
};
