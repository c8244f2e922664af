import { serverConfiguration, webOrigin } from '@/settings';
import { hostnameOf } from '@/utilities/hostOf';
import { showNotice } from './notice';

/** The pages that pair a device, sign in, approve a key or fill in a payment. */
const systemOnlyPath =
  /\/(login-(mobile|wallet|web|desktop)|signed-key-request|~\/+(siwv|sign-in-with-vellomire|mint))(\/|$)/i;

const ownHosts = [webOrigin, serverConfiguration.baseApiUrl, globalThis.location?.origin]
  .map(hostnameOf)
  .filter(Boolean);

const isOwnHost = (hostname: string) => {
  const host = hostname.toLowerCase().replace(/\.$/, '');
  return ownHosts.some(own => host === own || host.endsWith(`.${own}`));
};

const decode = (path: string) => {
  try {
    return decodeURIComponent(path);
  } catch {
    return path;
  }
};

const toWebUrl = (address: string) =>
  URL.canParse(address)
    ? new URL(new URL(address).href.replace(/^vellomire:\/*/, `${webOrigin}/`))
    : undefined;

/**
 * Whether a link opens a page that the app may show only if the system opens the app with it. Inside the app, links
 * come from strangers: mini apps, quibs, return addresses.
 */
export const opensSystemOnlyPage = (address: string) => {
  const url = toWebUrl(address);
  return !!url && isOwnHost(url.hostname) && systemOnlyPath.test(decode(url.pathname));
};

/** Whether a link opens such a page, or wraps a link to one, which its site may redirect to. */
export const isSystemOnlyLink = (address: string): boolean => {
  if (opensSystemOnlyPage(address)) return true;
  const { origin, searchParams } = toWebUrl(address) ?? {};
  return [...(searchParams?.values() ?? [])].some(value =>
    isSystemOnlyLink(value.startsWith('/') ? origin + value : value),
  );
};

/** Handing such a link to the system would bring it back as one of the system's own. */
export const refuseSystemOnlyLink = (address: string) => {
  const isRefused = isSystemOnlyLink(address);
  if (isRefused) showNotice('This link can’t be opened from inside the app');
  return isRefused;
};
