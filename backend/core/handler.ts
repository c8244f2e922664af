import type { IncomingHttpHeaders } from 'node:http';
import type { AnswerOf, InputOf, OperationName } from '@/api/operations/operations';
import type { Account, Person, State } from '../state/state';

export type BackendRequest = {
  headers: IncomingHttpHeaders;
  /** The address under which this client reaches the backend. */
  origin: string;
};

export type Settings = {
  /** Confirms an e-mail address by itself when the app asks for the third time. */
  confirmEmails: boolean;
  registrationTakes: number;
  /** When given, registrations cost money, except with this code. */
  inviteCode?: string;
  reviewTakes: number;
  /** How often the seeds' conversations are told, each time a week further back. */
  weeks: number;
  /** A folder with the built web app, served beside the API. */
  webRoot?: string;
  log: (line: string) => void;
};

type Context<Name extends OperationName> = {
  input: InputOf<Name>;
  state: State;
  request: BackendRequest;
  settings: Settings;
};

type HandlersWith<Caller> = {
  [Name in OperationName]?: (context: Context<Name> & Caller) => AnswerOf<Name> | Promise<AnswerOf<Name>>;
};

/** Answered to anybody; whoever is behind the call has to be proved in the handler. */
export type OpenHandlers = HandlersWith<unknown>;

/** Answered to whoever holds an auth token, also on the way through the sign-up. */
export type AccountHandlers = HandlersWith<{ account: Account }>;

/** Answered to accounts that belong to a person of the network. */
export type Handlers = HandlersWith<{ viewer: Person }>;

/** The answer of writes that have nothing to tell. */
export const done = { result: {} };

export class Refusal extends Error {
  constructor(
    readonly status: number,
    readonly reason: string,
    message = reason.replaceAll('_', ' '),
  ) {
    super(message);
  }
}

export const found = <Thing>(thing: Thing | undefined, what: string): Thing => {
  if (thing === undefined) throw new Refusal(404, 'not_found', `No such ${what}`);
  return thing;
};

/** One page of a list; the cursor is the place where the next one starts. */
export const pageOf = <Item>(items: Item[], { cursor, limit = 15 }: { cursor?: string; limit?: number }) => {
  const start = Number(cursor ?? 0);
  const end = start + limit;
  return {
    page: items.slice(start, end),
    next: end < items.length ? { cursor: String(end) } : undefined,
  };
};
