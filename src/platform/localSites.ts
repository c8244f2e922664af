import { isLocalBuild, serverConfiguration } from '@/settings';

/**
 * The local backend serves its made-up sites over plain http: "https://tidepool.example" is at
 * "http://tidepool.example.localhost:<its port>". Only the page view knows; the rest of the app sees the https form.
 */
const backendPort = () => new URL(serverConfiguration.baseApiUrl).port;

const parse = (url: string) => (URL.canParse(url) ? new URL(url) : undefined);

const afterOrigin = ({ pathname, search, hash }: URL) => pathname + search + hash;

/**
 * Where a page is loaded from. It is written anew, because iOS parses some URLs differently: the host of
 * "https://a.test\@b.test" is "a.test" to the app, and "b.test" to the system.
 */
export const toServedUrl = (url: string) => {
  const parsed = parse(url);
  return isLocalBuild && parsed?.protocol === 'https:' && parsed.host.endsWith('.example')
    ? `http://${parsed.host}.localhost:${backendPort()}${afterOrigin(parsed)}`
    : (parsed?.href ?? url);
};

/** The reverse of `toServedUrl`. */
export const fromServedUrl = (url: string) => {
  const parsed = isLocalBuild ? parse(url) : undefined;
  return parsed?.hostname.endsWith('.example.localhost') && parsed.port === backendPort()
    ? `https://${parsed.hostname.replace(/\.localhost$/, '')}${afterOrigin(parsed)}`
    : url;
};
