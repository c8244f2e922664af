import { webOrigin } from '@/settings';
import { hostnameOf } from '@/utilities/hostOf';

const isOwnHost = (address: string | undefined) =>
  hostnameOf(address).replace(/\.$/, '') === hostnameOf(webOrigin);

/**
 * Whether a sign-in names the app's own site. Its text then equals the login to the service that holds the embedded
 * wallet, so nobody else may have it signed.
 */
export const namesOwnSite = ({ domain, uri }: { domain?: string; uri?: string }) =>
  isOwnHost(`https://${domain}`) || isOwnHost(uri);
