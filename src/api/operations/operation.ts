export type Verb = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** Where an operation's input travels; `none` means the method takes its options alone. */
type InputKind = 'body' | 'query' | 'none';

/** One endpoint of the backend: how it is called, and the types of what goes in and what comes back. */
export type Operation<Input = unknown, Answer = unknown> = {
  readonly verb: Verb;
  readonly path: string;
  readonly input: InputKind;
  /** Only for the type checker; never set. */
  readonly types?: { input: Input; answer: Answer };
};

export type Next = { cursor?: string };

/** What most endpoints answer: the payload under `result`, and a cursor while further pages exist. */
export type Result<Payload> = { result: Payload; next?: Next };

/** What a list is asked with, beside its own input. */
export type Page = { cursor?: string; limit?: number };

type Fields = Record<string, unknown>;

/** The few endpoints whose payload does not lie under `result` name their whole `Answer` as well. */
const taking =
  (verb: Verb, input: InputKind) =>
  <Input = Fields, Payload = unknown, Answer = Result<Payload>>(path: string): Operation<Input, Answer> => ({
    verb,
    path,
    input,
  });

const takingNothing =
  (verb: Verb) =>
  <Payload = unknown, Answer = Result<Payload>>(path: string): Operation<undefined, Answer> => ({
    verb,
    path,
    input: 'none',
  });

export const get = taking('GET', 'query');
export const post = taking('POST', 'body');
export const put = taking('PUT', 'body');
export const patch = taking('PATCH', 'body');
export const del = taking('DELETE', 'body');

/** Endpoints that take no input. */
export const bare = {
  get: takingNothing('GET'),
  post: takingNothing('POST'),
  put: takingNothing('PUT'),
  del: takingNothing('DELETE'),
};

/** Writes whose input travels in the address. */
export const inQuery = { post: taking('POST', 'query'), del: taking('DELETE', 'query') };
