import { randomUUID } from 'node:crypto';
import { encodePacked, isAddress, keccak256 } from 'viem';
import { done, found, type OpenHandlers, Refusal } from '../core/handler';
import type { Address, Recovery, State } from '../state/state';
import { checkDigestSignature } from './custody';
import { accountOf } from './handlers';
import { accountByEmail } from './seededAccounts';

const linkLasts = 60 * 60_000;

const openLink = (state: State, token: string) => {
  const link = state.recoveryLinks.get(token);
  if (!link || link.expiresAt < Date.now()) throw new Refusal(400, 'invalid_confirm_recovery_token');
  return link;
};

/** What the new key signs: bound to the link, the key and the deadline. */
const recoverHash = (token: string, address: string, deadline: number) => {
  if (!isAddress(address, { strict: false })) throw new Refusal(400, 'invalid_address');
  return keccak256(encodePacked(['string', 'address', 'uint256'], [token, address, BigInt(deadline)]));
};

/** Gives the account its new key; the old one is turned away from then on. */
const completeRecovery = (state: State, recovery: Recovery) => {
  const account = accountByEmail(state, recovery.email);
  recovery.completedAt = Date.now();
  if (!account || account.address === recovery.address) return;
  state.accounts.delete(account.address);
  state.formerAddresses.add(account.address);
  account.address = recovery.address;
  state.accounts.set(account.address, account);
};

export const recovery: OpenHandlers = {
  initiateRecovery: ({ input, state, request, settings }) => {
    const email = input.email.trim().toLowerCase();
    // Answered alike for unknown addresses, so that nobody can try out who has an account.
    if (!accountByEmail(state, email)) return done;
    const token = randomUUID();
    state.recoveryLinks.set(token, { email, expiresAt: Date.now() + linkLasts });
    const app = request.headers.origin ?? request.origin;
    settings.log(
      `To ${email}: recover your account at ${app}/start-recovery?${new URLSearchParams({ token, email })}`,
    );
    return done;
  },

  getRecoverHash: ({ input: { token, address, deadline }, state }) => {
    openLink(state, token);
    return { result: { hash: recoverHash(token, address, deadline) } };
  },

  createRecovery: async ({ input: { token, address, deadline, signature }, state, settings }) => {
    const { email } = openLink(state, token);
    if (deadline * 1_000 < Date.now()) throw new Refusal(400, 'deadline_passed');
    const newAddress = address.toLowerCase() as Address;
    await checkDigestSignature(newAddress, recoverHash(token, address, deadline), signature);
    if (accountOf(state, newAddress).person) throw new Refusal(400, 'address_in_use');
    state.recoveryLinks.delete(token);
    const proposed: Recovery = {
      id: randomUUID(),
      email,
      address: newAddress,
      reviewedAt: Date.now() + settings.reviewTakes,
    };
    state.recoveries.set(proposed.id, proposed);
    return { result: { recovery: { id: proposed.id } } };
  },

  getRecovery: ({ input, state }) => {
    const known = found(state.recoveries.get(input.id ?? ''), 'recovery');
    if (!known.completedAt && known.reviewedAt <= Date.now()) completeRecovery(state, known);
    return { result: { recovery: { id: known.id, completedAt: known.completedAt } } };
  },
};
