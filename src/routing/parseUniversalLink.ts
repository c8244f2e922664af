import { webOrigin } from '@/settings';
import type { UniversalLink } from './resolveUniversalLink';
import { parseUrl } from './urls';

/** Addresses of the app's own scheme that stand for another path of the site. */
const ownForms: [RegExp, string][] = [
  [/^profiles\/(?=\d+\/?(?:[?#]|$))/, '~/profiles/'],
  [/^quibs\/[^/?#]+\/(?=[^/?#]+\/?(?:[?#]|$))/, '~/conversations/'],
];

/** Reads a web address, or one of the app's own scheme as a page of the app's site. */
export const parseUniversalLink = (text: string): UniversalLink | undefined => {
  const [, path] = /^vellomire:\/\/\/*(.*)$/is.exec(text) ?? [];
  const url = parseUrl(
    path === undefined
      ? text
      : `${webOrigin}/${ownForms.reduce((rest, [form, sitePath]) => rest.replace(form, sitePath), path)}`,
  );
  return url && { url: url.href, pathname: url.pathname, searchParams: url.searchParams };
};
