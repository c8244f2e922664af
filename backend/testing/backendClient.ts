/*
 * Lets test code call a backend by operation name over plain HTTP. A key signs a short-lived
 * custody bearer, `signedIn` trades that for an auth token, and the client it returns sends the
 * token with its requests. A refusal comes back as data rather than as an exception, so callers
 * look at `status` or `errors` themselves.
 */
import { randomUUID } from 'node:crypto';
import { type HDAccount, mnemonicToAccount, type PrivateKeyAccount } from 'viem/accounts';
import { custodyBearerText } from '@/api/client/custodyForms';
import { type InputOf, type OperationName, operations, type ResponseOf } from '@/api/operations/operations';
import { seededPhrase } from '../seededPhrase';

type Key = HDAccount | PrivateKeyAccount;

export const seededKey = mnemonicToAccount(seededPhrase);

type Answer<Name extends OperationName> = ResponseOf<Name> & { errors: { reason: string }[] };

/** A key's custody bearer: the body field and the matching header value. */
export const custodyBearer = async (key: Key, { issuedAt = Date.now(), lifetime = 300_000 } = {}) => {
  // A fresh nonce makes two bearers of one key differ even if they are issued in the same
  // millisecond.
  const authRequest = { issuedAt, expiresAt: issuedAt + lifetime, nonce: randomUUID() };
  return { authRequest, bearer: await key.signMessage({ message: custodyBearerText(authRequest) }) };
};

/** Calls a backend over HTTP by operation name, with or without a bearer. */
export const backendClient = (url: string, bearer?: string) => {
  const send = async (verb: string, path: string, body?: unknown) => {
    const headers = {
      'content-type': 'application/json',
      ...(bearer && { authorization: `Bearer ${bearer}` }),
    };
    const response = await fetch(url + path, {
      method: verb,
      headers,
      body: body && JSON.stringify(body),
    } as RequestInit);
    // Refusals must carry JSON too, since an empty body would make the parse reject here.
    return { status: response.status, body: await response.json() };
  };
  const call = async <Name extends OperationName>(name: Name, input?: InputOf<Name>) => {
    // For a query operation, `{ zun: 1042 }` becomes `?zun=1042`; for a body operation the same
    // input is sent as JSON.
    const { verb, path, input: kind } = operations[name];
    const query = kind === 'query' ? `?${new URLSearchParams(input as Record<string, string>)}` : '';
    const { status, body } = await send(verb, path + query, kind === 'body' ? input : undefined);
    return { status, ...(body as Answer<Name>) };
  };
  return { call, send, bearer };
};

/** A client with the auth token of a key. */
export const signedIn = async (url: string, key: Key = seededKey) => {
  // Signing in takes two clients: this bearer authorizes one call, and the secret that it yields
  // authorizes the rest.
  const { authRequest, bearer } = await custodyBearer(key);
  const { result } = await backendClient(url, bearer).call('getOnboardingStateAndAuthToken', { authRequest });
  return backendClient(url, result.token.secret);
};
