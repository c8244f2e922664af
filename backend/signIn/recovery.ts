/*
 * Lets somebody move their account to a new custody key by e-mail. A logged link carries a token,
 * the new key signs a hash bound to that token, and the accepted proposal waits until its review
 * time. No timer finishes the move: the first `getRecovery` call after `reviewedAt` does. The
 * state maps carry everything from one call to the next.
 */
import { randomUUID } from 'node:crypto';
import { encodePacked, isAddress, keccak256 } from 'viem';
import { done, found, HttpError, type PublicHandlers } from '../core/handler';
import type { State } from '../core/state';
import { checkDigestSignature } from './custody';
import { accountOf } from './handlers';
import { accountByEmail } from './seededAccounts';
import {
  type Address,
  allAccounts,
  allRecoveries,
  formerAddresses,
  type Recovery,
  recoveryLinks,
} from './state';

const linkLifetime = 60 * 60_000;

const validLink = (state: State, token: string) => {
  // Unknown and expired tokens get the same error. A link still counts in the very millisecond of
  // `expiresAt`.
  const link = recoveryLinks(state).get(token);
  if (!link || link.expiresAt < Date.now()) throw new HttpError(400, 'invalid_confirm_recovery_token');
  return link;
};

/** The hash that the new key signs, bound to the link, the key and the deadline. */
const recoverHash = (token: string, address: string, deadline: number) => {
  if (!isAddress(address, { strict: false })) throw new HttpError(400, 'invalid_address');
  return keccak256(encodePacked(['string', 'address', 'uint256'], [token, address, BigInt(deadline)]));
};

/** Moves the account to its new key; the old key is rejected from then on. */
const completeRecovery = (state: State, recovery: Recovery) => {
  const account = accountByEmail(state, recovery.email);
  // Set before the early return, so that a recovery with nothing to move also counts as completed
  // and isn't tried again.
  recovery.completedAt = Date.now();
  if (!account || account.address === recovery.address) return;
  // The map is keyed by address, so both steps that need the old address come before it is
  // overwritten. `formerAddresses` holds the same object and therefore leads from the old address
  // to the new one.
  allAccounts(state).delete(account.address);
  formerAddresses(state).set(account.address, account);
  account.address = recovery.address;
  allAccounts(state).set(account.address, account);
};

export const recoveryHandlers: PublicHandlers = {
  initiateRecovery: ({ input, state, request, settings }) => {
    const email = input.email.trim().toLowerCase();
    // Same response for unknown addresses, so that it doesn't reveal who has an account.
    if (!accountByEmail(state, email)) return done;
    const token = randomUUID();
    recoveryLinks(state).set(token, { email, expiresAt: Date.now() + linkLifetime });
    const app = request.headers.origin ?? request.origin;
    settings.log(
      `To ${email}: recover your account at ${app}/start-recovery?${new URLSearchParams({ token, email })}`,
    );
    return done;
  },

  getRecoverHash: ({ input: { token, address, deadline }, state }) => {
    validLink(state, token);
    return { result: { hash: recoverHash(token, address, deadline) } };
  },

  createRecovery: async ({ input: { token, address, deadline, signature }, state, settings }) => {
    const { email } = validLink(state, token);
    // The deadline is in seconds, the clock in milliseconds.
    if (deadline * 1_000 < Date.now()) throw new HttpError(400, 'deadline_passed');
    const newAddress = address.toLowerCase() as Address;
    // Checked against the new address: the signature proves control of the new key, while the link
    // stands for the e-mail.
    await checkDigestSignature(newAddress, recoverHash(token, address, deadline), signature);
    if (accountOf(state, newAddress).person) throw new HttpError(400, 'address_in_use');
    // Used up only after every check has passed, so a failed attempt can be repeated with the same
    // link.
    recoveryLinks(state).delete(token);
    const proposed: Recovery = {
      id: randomUUID(),
      email,
      address: newAddress,
      reviewedAt: Date.now() + settings.reviewTakes,
    };
    allRecoveries(state).set(proposed.id, proposed);
    return { result: { recovery: { id: proposed.id } } };
  },

  getRecovery: ({ input, state }) => {
    const address = input.address?.toLowerCase();
    const known = found(
      allRecoveries(state).get(input.id ?? '') ??
        [...allRecoveries(state).values()].find(recovery => recovery.address === address),
      'recovery',
    );
    if (!known.completedAt && known.reviewedAt <= Date.now()) completeRecovery(state, known);
    return { result: { recovery: { id: known.id, completedAt: known.completedAt } } };
  },
};
