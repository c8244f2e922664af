import type { OnboardingState } from '@/api/records/OnboardingState';
import { defineState, type State } from '../core/state';
import type { Person } from '../users/state';

export type Address = `0x${string}`;

/** The account of one custody key. */
export type Account = {
  address: Address;
  state: Omit<OnboardingState, 'user'> & { id: string };
  person?: Person;
  emailToken?: string;
  stateRequests: number;
  phoneCheck?: { phone: string; code: string };
  registration?: { deadline: number; signerHash: Address; registerHash: Address; doneAt?: number };
};

export type Recovery = {
  id: string;
  email: string;
  address: Address;
  reviewedAt: number;
  completedAt?: number;
};

export const allAccounts = defineState(() => new Map<Address, Account>());

/** The custody address of each auth token. */
export const authTokens = defineState(() => new Map<string, Address>());

/** The accounts that were recovered to another key, by their earlier custody addresses. */
export const formerAddresses = defineState(() => new Map<Address, Account>());

export const recoveryLinks = defineState(() => new Map<string, { email: string; expiresAt: number }>());

export const allRecoveries = defineState(() => new Map<string, Recovery>());

export const accountByToken = (state: State, token = '') => {
  const address = authTokens(state).get(token);
  return address && allAccounts(state).get(address);
};
