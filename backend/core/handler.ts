import type { IncomingHttpHeaders } from 'node:http';
import type { InputOf, OperationName, ResponseOf } from '@/api/operations/operations';
import type { Account } from '../signIn/state';
import type { Person } from '../users/state';
import type { Context } from './backend';

export type BackendRequest = {
  headers: IncomingHttpHeaders;
  /** The origin at which this client reaches the backend. */
  origin: string;
};

export type Settings = {
  /** Confirms an e-mail address automatically on the app's third poll. */
  confirmEmails: boolean;
  /** How long a registration or another onchain action takes, in milliseconds. */
  registrationTakes: number;
  /** When set, registration costs money unless this code is given. */
  inviteCode?: string;
  /** How long the review of a recovery takes, in milliseconds. */
  reviewTakes: number;
  /** How long seeded people take to answer a direct quib, in milliseconds. Without it, they never do. */
  replyTakes?: number;
  /** How long a transaction waits for its block, in milliseconds. */
  blockTakes: number;
  /** How long a funded wallet waits for its owner's profile outline, in milliseconds. */
  rewardTakes: number;
  /** Repeats the seeded conversations this many times, each a week further back. */
  weeks: number;
  /** A folder with the built web app, served next to the API. */
  webRoot?: string;
  /** Also receives the e-mails and text messages that the real service would send. */
  log: (line: string) => void;
};

type HandlersWith<Caller> = {
  [Name in OperationName]?: (
    context: Context & Caller & { input: InputOf<Name>; request: BackendRequest },
  ) => ResponseOf<Name> | Promise<ResponseOf<Name>>;
};

/** Need no auth token; the handler verifies the caller itself where that matters. */
export type PublicHandlers = HandlersWith<unknown>;

/** Need an auth token; the account may still be signing up. */
export type AccountHandlers = HandlersWith<{ account: Account }>;

/** Need the auth token of a registered user. */
export type Handlers = HandlersWith<{ account: Account; viewer: Person }>;

/** The response of a write that returns nothing. */
export const done = { result: {} };

/** Thrown by a handler to respond with an API error. */
export class HttpError extends Error {
  constructor(
    readonly status: number,
    readonly reason: string,
    message = reason.replaceAll('_', ' '),
    readonly data?: object,
  ) {
    super(message);
  }
}

export const found = <Thing>(thing: Thing | undefined, what: string): Thing => {
  if (thing === undefined) throw new HttpError(404, 'not_found', `No such ${what}`);
  return thing;
};

/** One page of a list; the cursor is the index at which the next page starts. */
export const pageOf = <Item>(items: Item[], { cursor, limit = 15 }: { cursor?: string; limit?: number }) => {
  const start = Number(cursor ?? 0);
  const end = start + limit;
  return {
    page: items.slice(start, end),
    next: end < items.length ? { cursor: String(end) } : undefined,
  };
};
