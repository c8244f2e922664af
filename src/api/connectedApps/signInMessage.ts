// The app loads this module with `await import`, because of the library's size.
import { createSiweMessage, parseSiweMessage } from 'viem/siwe';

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

/** The EIP-4361 message that signs an account in to a site. Throws if a parameter is invalid. */
export const buildSignInMessage = ({
  domain,
  uri,
  nonce,
  notBefore,
  expirationTime,
  requestId,
  address,
  zun,
}: SignInParameters & { address: `0x${string}`; zun: number }) =>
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

const isSame = (one: string | undefined, other: string) => one?.toLowerCase() === other.toLowerCase();

/** Whether the text is a whole EIP-4361 message for this address and, if one is given, this domain. */
export const isSignInMessage = (text: string, { address, domain }: { address: string; domain?: string }) => {
  const message = parseSiweMessage(text);
  return (
    message.version === '1' && isSame(message.address, address) && (!domain || isSame(message.domain, domain))
  );
};
