// The app loads this module with `await import`, because of the library's size.
import { createSiweMessage, parseSiweMessage } from 'viem/siwe';
import { namesOwnSite } from './ownSite';

/** What the site that asks for a sign-in puts into the message. Times are in ISO 8601. */
export type SignInParameters = {
  domain: string;
  uri: string;
  nonce: string;
  notBefore?: string;
  expirationTime?: string;
  requestId?: string;
};

export const zunResource = (zun: number) => `vellomire://zun/${zun}`;

const toDate = (time: string | undefined) => (time ? new Date(time) : undefined);

type Account = { address: `0x${string}`; zun: number };

/** The EIP-4361 message that signs an account in to any site, even the app's own. */
export const buildAnySignInMessage = ({
  domain,
  uri,
  nonce,
  notBefore,
  expirationTime,
  requestId,
  address,
  zun,
}: SignInParameters & Account) =>
  createSiweMessage({
    domain,
    uri,
    nonce,
    requestId,
    address,
    notBefore: toDate(notBefore),
    expirationTime: toDate(expirationTime),
    version: '1',
    chainId: 10,
    statement: 'Vellomire Auth',
    resources: [zunResource(zun)],
  });

/** The message that signs an account in to another site. Throws if a parameter is invalid. */
export const buildSignInMessage = (parameters: SignInParameters & Account) => {
  if (namesOwnSite(parameters)) throw new Error('A sign-in request names the app’s own site');
  return buildAnySignInMessage(parameters);
};

const isSame = (one: string | undefined, other: string) => one?.toLowerCase() === other.toLowerCase();

/** Whether the text is a whole EIP-4361 message for this address and another site: this domain, if one is given. */
export const isSignInMessage = (text: string, { address, domain }: { address: string; domain?: string }) => {
  const message = parseSiweMessage(text);
  return (
    message.version === '1' &&
    isSame(message.address, address) &&
    (!domain || isSame(message.domain, domain)) &&
    !namesOwnSite(message)
  );
};
