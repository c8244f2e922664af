/*
 * Passes a sign-in message from one session of an account to another that can sign it. Creating a
 * request stores it and announces its token on the stream; the signing session reads it and
 * answers with a signature or an error, which the asking session finds by the token.
 */
import { randomUUID } from 'node:crypto';
import type { RemoteSiwvRequestRecord } from '@/api/records/ConnectedApps';
import { done, found, type Handlers, HttpError } from '../core/handler';
import { definePersonState } from '../core/state';
import { checkMessageSignature } from '../signIn/custody';

/** Oldest first. */
const requestsOf = definePersonState<RemoteSiwvRequestRecord[]>(() => []);

const isOpen = ({ signature, error }: RemoteSiwvRequestRecord) => !signature && !error;

export const remoteSignInHandlers: Handlers = {
  // A token finds a request even after it was answered. Without one, the search runs from the
  // newest and skips answered requests. No match gives undefined, not an error.
  getRemoteSiwvRequest: ({ input: { token }, state, viewer }) => ({
    result: {
      request: requestsOf(state, viewer).findLast(request =>
        token ? request.token === token : isOpen(request),
      ),
    },
  }),

  /** Another session of the account, one without the custody key, asks for a signature. */
  createRemoteSiwvRequest: ({ input: { message, source }, state, viewer, stream }) => {
    if (typeof message !== 'string') throw new HttpError(400, 'invalid_message');
    const request = { token: randomUUID(), message, source };
    requestsOf(state, viewer).push(request);
    stream.send(viewer, { messageType: 'remote-siwv-request', payload: { token: request.token } });
    return { result: { request } };
  },

  updateRemoteSiwvRequest: async ({ input: { token, signature, error }, state, account, viewer }) => {
    const request = found(
      requestsOf(state, viewer).find(candidate => candidate.token === token),
      'request',
    );
    // Turning a request down needs no signature.
    if (!error) await checkMessageSignature(account.address, request.message, signature);
    // Tested after the `await`, so that of two answers sent together the first to get here stays.
    if (!isOpen(request)) throw new HttpError(400, 'already_answered');
    Object.assign(request, error ? { error } : { signature });
    return done;
  },
};
