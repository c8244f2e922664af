import { randomUUID } from 'node:crypto';
import { encodePacked, isAddress, keccak256 } from 'viem';
import type { RecoveryAddressChange } from '@/api/records/RecoveryAddress';
import { found, type Handlers, HttpError } from '../core/handler';
import { definePersonState } from '../core/state';
import { checkDigestSignature } from '../signIn/custody';
import type { Person } from './state';

const managedAddress = '0x00000000a11ce5afe0000000000000000b41c7e3';

type Change = { id: string; to: string; endsAt: number };

/** Oldest first. */
const changesOf = definePersonState<Change[]>(() => []);

/** The transaction of a change to an address that ends in "dead" fails. */
const outcomeOf = ({ to, endsAt }: Change): RecoveryAddressChange => {
  if (endsAt > Date.now()) return {};
  return /dead$/i.test(to) ? { failedAt: endsAt } : { completedAt: endsAt };
};

const pendingOf = (changes: Change[]) => changes.find(({ endsAt }) => endsAt > Date.now());
const completedOf = (changes: Change[]) => changes.find(change => outcomeOf(change).completedAt);

/** Includes the number of earlier changes, so that a signature can't be replayed. */
const approvalHash = (
  { zun }: Person,
  changes: Change[],
  { to, deadline }: { to: string; deadline: number },
) => {
  if (!isAddress(to)) throw new HttpError(400, 'invalid_address');
  if (!(Number.isInteger(deadline) && deadline * 1_000 > Date.now()))
    throw new HttpError(400, 'deadline_passed');
  return keccak256(
    encodePacked(
      ['uint256', 'uint256', 'address', 'uint256'],
      [BigInt(zun), BigInt(changes.length), to, BigInt(deadline)],
    ),
  );
};

export const recoveryAddressHandlers: Handlers = {
  getRecoveryAddress: ({ viewer, state }) => {
    const changes = changesOf(state, viewer);
    const address = completedOf(changes)?.to ?? managedAddress;
    return {
      result: {
        recoveryAddress: {
          address,
          isBrimlarkRecoveryAddress: address === managedAddress,
          canChange: !completedOf(changes),
          pendingChangeId: pendingOf(changes)?.id,
        },
      },
    };
  },

  getRecoveryAddressChangeHash: ({ input, viewer, state }) => ({
    result: { approveMessageHash: approvalHash(viewer, changesOf(state, viewer), input) },
  }),

  /** The service pays for one change per account. */
  updateRecoveryAddress: async ({ input, account, viewer, state, settings }) => {
    const changes = changesOf(state, viewer);
    await checkDigestSignature(account.address, approvalHash(viewer, changes, input), input.signature);
    if (pendingOf(changes) || completedOf(changes)) throw new HttpError(400, 'recovery_address_change_limit');
    const id = randomUUID();
    changes.push({ id, to: input.to, endsAt: Date.now() + settings.registrationTakes });
    return { result: { recoveryAddressChangeId: id } };
  },

  getRecoveryAddressChange: ({ input, viewer, state }) => {
    const change = changesOf(state, viewer).find(({ id }) => id === input.recoveryAddressChangeId);
    return { result: { recoveryAddressChange: outcomeOf(found(change, 'change')) } };
  },
};
