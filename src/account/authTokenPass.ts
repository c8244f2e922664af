import { getFirstApiErrorBody, isApiTokenAuthError } from '@/api/client/apiErrors';
import type { AuthToken } from '@/api/records/OnboardingState';
import {
  GenerateAuthTokenForV2MigrationError,
  PersistedAuthTokenInvalidError,
  RetrievePersistedAuthTokenError,
} from '@/app/errors/errors';
import { trackError } from '@/app/errors/trackError';
import { readSecureItem } from '@/storage/items';
import { authTokenStorageKey } from '@/storage/keys';
import type { ConnectionStatus } from './checkConnection';

type Tools = {
  /** Whether the custody key that the pass is for is still the one on this phone. */
  isCurrent: () => boolean;
  /** Flows that change the key have just fetched the stored token; only others need to ask about it. */
  shouldVerify: boolean;
  hasOnboardingState: () => boolean;
  checkConnection: () => Promise<ConnectionStatus>;
  refreshOnboardingState: () => Promise<unknown>;
  obtainToken: () => Promise<AuthToken>;
  install: (change: { authToken: AuthToken | undefined; persist: boolean }) => unknown;
};

/** `moved`: the account belongs to another custody address now. */
export type PassOutcome = { kind: 'settled' | 'failed' } | { kind: 'moved'; error: unknown };

const settled: PassOutcome = { kind: 'settled' };

const readStoredToken = async () => {
  try {
    return await readSecureItem<AuthToken>({ key: authTokenStorageKey });
  } catch (error) {
    trackError(new RetrievePersistedAuthTokenError({ error }));
    return undefined;
  }
};

/** Finds a valid auth token for the custody key: the stored one, or else a new one for a signature. */
export const runAuthTokenPass = async (tools: Tools): Promise<PassOutcome> => {
  const { isCurrent, shouldVerify, hasOnboardingState, checkConnection, install } = tools;

  const moved = (error: unknown): PassOutcome => {
    install({ authToken: undefined, persist: true });
    return { kind: 'moved', error };
  };

  const storedToken = await readStoredToken();
  if (!isCurrent()) return settled;

  if (storedToken) {
    install({ authToken: storedToken, persist: false });
    if (!shouldVerify) return settled;
    // With nothing cached the refresh must fail visibly: the landing screen would offer to start over.
    if (hasOnboardingState() && (await checkConnection()) === 'OFFLINE') return settled;
    if (!isCurrent()) return settled;
    try {
      await tools.refreshOnboardingState();
      return settled;
    } catch (error) {
      if (!isCurrent()) return settled;
      if (isApiTokenAuthError(error)) return moved(error);
      if (getFirstApiErrorBody(error)?.reason !== 'invalid_auth_token') {
        trackError(new PersistedAuthTokenInvalidError({ error }));
        return settled;
      }
    }
  }

  try {
    const authToken = await tools.obtainToken();
    if (isCurrent()) install({ authToken, persist: true });
    return settled;
  } catch (error) {
    if (!isCurrent()) return settled;
    if (isApiTokenAuthError(error)) return moved(error);
    trackError(new GenerateAuthTokenForV2MigrationError({ error }));
    return { kind: 'failed' };
  }
};
