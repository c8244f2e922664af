import { recoverMessageAddress, recoverTypedDataAddress } from 'viem';
import { privateKeyToAccount } from 'viem/accounts';
import {
  buildCustodyBearerPayload,
  buildCustodyBearerToken,
  buildCustodyVerificationToken,
  signUsernameProof,
} from './custodyBearer';
import { usernameProofTypedData } from './custodyForms';

const account = privateKeyToAccount(`0x${'1'.repeat(64)}`);
const signMessage = (message: string) => account.signMessage({ message });

test('the token is the signature of the four-line message', async () => {
  const payload = buildCustodyBearerPayload({ expiresIn: 1000 });
  expect(payload.expiresAt - payload.issuedAt).toBe(1000);
  const signature = (await buildCustodyBearerToken({ payload, signMessage })) as `0x${string}`;
  const message = `Vellomire custody request\nissued: ${payload.issuedAt}\nexpires: ${payload.expiresAt}\nnonce: ${payload.nonce}`;
  expect(await recoverMessageAddress({ message, signature })).toBe(account.address);
});

test('building a token without a key fails', async () => {
  const payload = buildCustodyBearerPayload();
  const withoutKey = async () => '';
  await expect(buildCustodyBearerToken({ payload, signMessage: withoutKey })).rejects.toThrow('No wallet');
  await expect(buildCustodyVerificationToken({ signMessage: withoutKey })).rejects.toThrow('No wallet');
});

test('the verification token carries its payload in base64url', async () => {
  const token = await buildCustodyVerificationToken({ signMessage });
  expect(token).toMatch(/^[\w-]+$/);
  const { payload, signature } = JSON.parse(Buffer.from(token, 'base64url').toString());
  expect(await buildCustodyBearerToken({ payload, signMessage })).toBe(signature);
});

test('the proof of a username is signed as typed data', async () => {
  const proof = { name: 'alice', timestamp: 1_700_000_000, owner: account.address };
  const signature = (await signUsernameProof(proof, account)) as `0x${string}`;
  expect(await recoverTypedDataAddress({ ...usernameProofTypedData(proof), signature })).toBe(
    account.address,
  );
});
