import type { Address } from 'viem';
import { webOrigin } from '@/settings';

export const signInDomain = new URL(webOrigin).hostname;
export const signInUri = `${webOrigin}/login`;
export const signInChainId = 10;

/** The EIP-4361 message with which the custody key logs its account in to the wallet service. */
export const serviceSignInMessage = async (login: { zun: number; address: Address; nonce: string }) => {
  const { buildAnySignInMessage } = await import('@/api/connectedApps/signInMessage');
  return buildAnySignInMessage({ ...login, domain: signInDomain, uri: signInUri });
};

/** What the wallet signs to become an account's own. */
export const registrationText = (zun: number, address: string) => `${zun}-${address.toLowerCase()}`;

export const isRegistrationText = (text: string) => /^\d+-0x[\da-f]{40}$/i.test(text);
