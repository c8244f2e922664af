import { webOrigin } from '@/settings';

export const signInDomain = new URL(webOrigin).hostname;
export const signInUri = `${webOrigin}/login`;
export const signInChainId = 10;

/** The EIP-4361 message with which the custody key logs its account in to the wallet service. */
export const serviceSignInMessage = ({
  zun,
  address,
  nonce,
  issuedAt = new Date(),
}: {
  zun: number;
  address: string;
  nonce: string;
  issuedAt?: Date;
}) => {
  // A line break would add fields to what the custody key signs.
  if (!/^[\da-z]{8,}$/i.test(nonce)) throw new Error('The wallet service sent an invalid nonce');
  return [
    `${signInDomain} wants you to sign in with your Ethereum account:`,
    address,
    '',
    'Vellomire Auth',
    '',
    `URI: ${signInUri}`,
    'Version: 1',
    `Chain ID: ${signInChainId}`,
    `Nonce: ${nonce}`,
    `Issued At: ${issuedAt.toISOString()}`,
    'Resources:',
    `- vellomire://zun/${zun}`,
  ].join('\n');
};

export const registrationText = (zun: number, address: string) => `${zun}-${address.toLowerCase()}`;
