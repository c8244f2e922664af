export type Verb = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** Where an operation's input travels; `none` means the method takes its options alone. */
export type InputKind = 'body' | 'query' | 'none';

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

export type Page = { cursor?: string; limit?: number };

type Nothing = Record<string, never>;

const define =
  (verb: Verb, input: InputKind) =>
  <Input = unknown, Payload = unknown>(path: string): Operation<Input, Result<Payload>> => ({
    verb,
    path,
    input,
  });

const defineBare =
  (verb: Verb) =>
  <Payload = unknown>(path: string): Operation<Nothing, Result<Payload>> => ({ verb, path, input: 'none' });

export const get = define('GET', 'query');
export const post = define('POST', 'body');
export const put = define('PUT', 'body');
export const patch = define('PATCH', 'body');
export const del = define('DELETE', 'body');

/** Endpoints that take no input. */
export const bare = {
  get: defineBare('GET'),
  post: defineBare('POST'),
  put: defineBare('PUT'),
  del: defineBare('DELETE'),
};

/** Writes whose input travels in the address. */
export const inQuery = { post: define('POST', 'query'), del: define('DELETE', 'query') };

/** The few endpoints whose payload does not lie under `result`. */
export const answering = <Answer>() => ({
  by: <Input>(operation: Operation<Input, unknown>) => operation as Operation<Input, Answer>,
});
