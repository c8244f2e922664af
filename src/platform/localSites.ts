import { isLocalBuild, serverConfiguration } from '@/settings';

/**
 * The local backend serves its made-up sites over plain http: "https://tidepool.example" is at
 * "http://tidepool.example.localhost:<its port>". Only the page view knows; the rest of the app sees the https form.
 */
const backendPort = () => new URL(serverConfiguration.baseApiUrl).port;

const parseInLocalBuild = (url: string) => (isLocalBuild && URL.canParse(url) ? new URL(url) : undefined);

const afterOrigin = ({ pathname, search, hash }: URL) => pathname + search + hash;

/** Where a page is loaded from. */
export const toServedUrl = (url: string) => {
  const parsed = parseInLocalBuild(url);
  return parsed?.protocol === 'https:' && parsed.host.endsWith('.example')
    ? `http://${parsed.host}.localhost:${backendPort()}${afterOrigin(parsed)}`
    : url;
};

/** The reverse of `toServedUrl`. */
export const fromServedUrl = (url: string) => {
  const parsed = parseInLocalBuild(url);
  return parsed?.hostname.endsWith('.example.localhost') && parsed.port === backendPort()
    ? `https://${parsed.hostname.replace(/\.localhost$/, '')}${afterOrigin(parsed)}`
    : url;
};
