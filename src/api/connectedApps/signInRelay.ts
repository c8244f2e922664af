import { signInRelayUrl } from '@/settings';
import { withTimeout } from '@/utilities/withTimeout';
import type { SignInParameters } from './signInMessage';

const maxWait = 10_000;

export type SignatureParams = SignInParameters & { redirectUrl?: string };

/** The relay's record of one sign-in. */
export type ChannelStatus = { signatureParams: Omit<SignatureParams, 'uri'> & { siweUri: string } };

/** The relay responded, but not with a sign-in. */
export class RelayError extends Error {}

/** The relay doesn't know the sign-in, or no longer does. */
export class MissingSignInError extends RelayError {}

/** The channel that a sign-in link names; undefined if the link is malformed. */
export const parseSignInUri = (signInUri: string) => {
  const channelToken = URL.canParse(signInUri) ? new URL(signInUri).searchParams.get('channelToken') : null;
  return channelToken && /^[\w-]+$/.test(channelToken) ? { channelToken } : undefined;
};

const readStatus = async (channelToken: string): Promise<SignatureParams> => {
  const response = await fetch(`${signInRelayUrl}/channel`, {
    headers: { authorization: `Bearer ${channelToken}` },
  });
  if (!response.ok) {
    const FailureClass = [404, 410].includes(response.status) ? MissingSignInError : RelayError;
    throw new FailureClass(`The sign-in relay responded with status ${response.status}`);
  }
  const { signatureParams }: Partial<ChannelStatus> = await response.json();
  if (typeof signatureParams?.domain !== 'string') throw new RelayError('The sign-in relay named no site');
  const { siweUri, ...others } = signatureParams;
  return { ...others, uri: siweUri };
};

/** What the site that opened the channel wants signed. It comes from the relay, never from the link. */
export const fetchSignatureParams = (channelToken: string) => withTimeout(maxWait, readStatus(channelToken));
