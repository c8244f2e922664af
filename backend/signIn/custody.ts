import { isHex, recoverAddress, recoverMessageAddress, recoverTypedDataAddress, size } from 'viem';
import { custodyBearerText, type UsernameProof, usernameProofTypedData } from '@/api/client/custodyForms';
import type { CustodyBearerPayload } from '@/api/records/custodyBearerPayload';
import { type BackendRequest, Refusal } from '../core/handler';
import type { Address } from '../state/state';

const allowedClockSkew = 60_000;

const lower = (address: Address) => address.toLowerCase() as Address;

const signatureOf = (text: string | undefined): Address => {
  if (!isHex(text) || size(text) !== 65) throw new Refusal(400, 'invalid_signature');
  return text;
};

const refused = () => {
  throw new Refusal(400, 'invalid_signature');
};

export const bearerOf = ({ headers }: BackendRequest) =>
  /^Bearer (.+)$/.exec(headers.authorization ?? '')?.[1];

/** Whose key signed the request. */
export const custodyAddressOf = async (
  request: BackendRequest,
  payload: CustodyBearerPayload | undefined,
): Promise<Address> => {
  const signature = bearerOf(request);
  const now = Date.now();
  if (!payload || !isHex(signature) || size(signature) !== 65)
    throw new Refusal(401, 'invalid_custody_bearer');
  if (!(payload.expiresAt > now && payload.issuedAt <= now + allowedClockSkew)) {
    throw new Refusal(401, 'custody_bearer_expired');
  }
  const message = custodyBearerText(payload);
  return recoverMessageAddress({ message, signature }).then(lower, () => {
    throw new Refusal(401, 'invalid_custody_bearer');
  });
};

/** Refuses a signature over a bare digest that another key made. */
export const checkDigestSignature = async (address: Address, hash: Address, signature: string) => {
  const signer = await recoverAddress({ hash, signature: signatureOf(signature) }).catch(refused);
  if (lower(signer) !== address) refused();
};

export const checkUsernameProof = async (proof: UsernameProof, signature: string) => {
  const signer = await recoverTypedDataAddress({
    ...usernameProofTypedData(proof),
    signature: signatureOf(signature),
  }).catch(refused);
  if (lower(signer) !== lower(proof.owner)) refused();
};
