import { bytesToHex, hexToBytes, utf8ToBytes } from '@noble/hashes/utils';
import { hostnameOf } from '@/utilities/hostOf';
import { isHex } from '@/wallet/hex';

/** The text of a personal message, which may come as bytes in hex. */
export const decodeMessage = (message: string) => {
  if (!isHex(message)) return message;
  const digits = message.slice(2);
  return new TextDecoder().decode(hexToBytes(digits.length % 2 ? `0${digits}` : digits));
};

/** In the one form that all wallets take for the same bytes. */
export const toMessageBytes = (message: string) =>
  isHex(message) ? message : (`0x${bytesToHex(utf8ToBytes(message))}` as const);

const signIn = /^\s*(?:[a-z][a-z\d+.-]*:\/\/)?(\S+) wants you to sign in with your Ethereum account:/i;

/** The site that an EIP-4361 message signs in to; undefined for any other message. */
export const signInSiteOf = (message: string) => {
  const [, authority] = signIn.exec(decodeMessage(message)) ?? [];
  return authority && (hostnameOf(`https://${authority}`) || authority);
};
