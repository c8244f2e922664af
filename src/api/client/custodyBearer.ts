import { randomUUID } from 'expo-crypto';
import type { CustodyBearerPayload } from '@/api/records/custodyBearerPayload';
import { base64UrlEncode } from '@/utilities/base64Url';
import { custodyBearerText, type UsernameProof, usernameProofTypedData } from './custodyForms';

const DEFAULT_CUSTODY_BEARER_TOKEN_EXPIRES_IN = 300_000;

type SignMessage = (message: string) => Promise<string>;

/** Sent unchanged in the body of the request that its token authorises. */
export const buildCustodyBearerPayload = ({
  expiresIn = DEFAULT_CUSTODY_BEARER_TOKEN_EXPIRES_IN,
}: {
  expiresIn?: number;
} = {}): CustodyBearerPayload => {
  const issuedAt = Date.now();
  return { issuedAt, expiresAt: issuedAt + expiresIn, nonce: randomUUID() };
};

export const buildCustodyBearerToken = async ({
  payload,
  signMessage,
}: {
  payload: CustodyBearerPayload;
  signMessage: SignMessage;
}): Promise<string> => {
  const signature = await signMessage(custodyBearerText(payload));
  // Without a key the signer returns an empty string, which the backend would reject.
  if (!signature) throw new Error('No wallet in provider');
  return signature;
};

/** Signs a request with the custody key: returns `authRequest` for the body, and the request options. */
export const signCustodyRequest = async ({
  signMessage,
  expiresIn,
}: {
  signMessage: SignMessage;
  expiresIn?: number;
}) => {
  const authRequest = buildCustodyBearerPayload({ expiresIn });
  const token = await buildCustodyBearerToken({ payload: authRequest, signMessage });
  return { authRequest, options: { headers: { Authorization: `Bearer ${token}` } } };
};

/** A token that embeds its payload, for requests without a body. */
export const buildCustodyVerificationToken = async ({ signMessage }: { signMessage: SignMessage }) => {
  const payload = buildCustodyBearerPayload();
  const signature = await buildCustodyBearerToken({ payload, signMessage });
  return base64UrlEncode(JSON.stringify({ payload, signature }));
};

type TypedDataSigner = {
  signTypedData: (typedData: ReturnType<typeof usernameProofTypedData>) => Promise<string>;
};

export const signUsernameProof = (proof: UsernameProof, signer: TypedDataSigner): Promise<string> =>
  signer.signTypedData(usernameProofTypedData(proof));
