import { randomBytes } from 'node:crypto';
import type { IncomingHttpHeaders } from 'node:http';
import { toHex, verifyTypedData } from 'viem';
import { generatePrivateKey, privateKeyToAccount } from 'viem/accounts';
import type { VerificationRecord } from '@/api/records/AccountDetails';
import {
  type SignedVerificationClaim,
  signVerificationClaim,
  verificationClaimTypedData,
} from '@/api/users/verificationClaim';
import type { Route } from '../core/area';
import { done, found, type Handlers, HttpError, type PublicHandlers, pageOf } from '../core/handler';
import type { State } from '../core/state';
import { addressOfVerificationToken, bearerOf } from '../signIn/custody';
import { accountOf } from '../signIn/handlers';
import { allAccounts } from '../signIn/state';
import { appLink, openConsent } from './consentPage';
import { type Person, personOf, verificationsOf } from './state';

const isAt = (address: string) => (verification: VerificationRecord) =>
  verification.address.toLowerCase() === address.toLowerCase();

/** The person whose custody key made the token; throws unless that is the user with this zun. */
const authorize = async (state: State, token: string | undefined, zun: number) => {
  const { person } = accountOf(state, await addressOfVerificationToken(token));
  if (person?.zun !== zun) throw new HttpError(403, 'not_your_account');
  return person;
};

const isSignedByItsAddress = async ({ claim, signature }: SignedVerificationClaim) =>
  verifyTypedData({ ...verificationClaimTypedData(claim), address: claim.address, signature });

const addVerification = async (state: State, person: Person, signedClaim: SignedVerificationClaim) => {
  if (!(await isSignedByItsAddress(signedClaim).catch(() => false)))
    throw new HttpError(400, 'invalid_signature');
  const address = signedClaim.claim.address.toLowerCase();
  const verifications = verificationsOf(state, person);
  if (!verifications.some(isAt(address))) verifications.unshift({ address, protocol: 'ethereum' });
  for (const account of allAccounts(state).values()) {
    if (account.person === person) account.state.handledConnectAddress = true;
  }
};

/** Stands in for the verification site, with a new key in place of the user's own wallet. */
const openVerification = (state: State, person: Person, headers: IncomingHttpHeaders) =>
  openConsent(state, {
    title: 'Verify an address',
    text: 'This page stands in for the verification site. It signs with a new test wallet.',
    button: 'Sign',
    returnTo: appLink(headers, '/wallet-connected'),
    grant: async () => {
      const key = privateKeyToAccount(generatePrivateKey());
      const claim = { zun: person.zun, address: key.address, blockHash: toHex(randomBytes(32)) };
      await addVerification(state, person, await signVerificationClaim(claim, key));
    },
  });

export const verificationPage: Route = async ({ state, request, response, url }) => {
  const zun = Number(url.pathname.split('/')[2]);
  const person = await authorize(state, url.searchParams.get('token') ?? undefined, zun);
  response.writeHead(303, { location: openVerification(state, person, request.headers) }).end();
};

export const signedVerificationHandlers: PublicHandlers = {
  putVerification: async ({ input: { signedClaim }, state, request }) => {
    await addVerification(
      state,
      await authorize(state, bearerOf(request), signedClaim.claim.zun),
      signedClaim,
    );
    return done;
  },
};

export const verificationHandlers: Handlers = {
  getVerifications: ({ input, state }) => {
    const { page, next } = pageOf(verificationsOf(state, personOf(state, input.zun)), input);
    return { result: { verifications: page }, next };
  },
  deleteVerification: ({ input, viewer, state }) => {
    const verifications = verificationsOf(state, viewer);
    const verification = found(verifications.find(isAt(input.signerAddress)), 'verification');
    verifications.splice(verifications.indexOf(verification), 1);
    return done;
  },
  sendConnectAddressLinkEmail: ({ account, viewer, state, request, settings }) => {
    const link = request.origin + openVerification(state, viewer, request.headers);
    settings.log(`To ${account.state.email}: verify an address at ${link}`);
    return done;
  },
  markVerificationsStart: () => done,
};
