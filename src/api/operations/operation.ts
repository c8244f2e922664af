export type Verb = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE';

/** Where an operation's input is sent; `none` means the method takes only options. */
type InputKind = 'body' | 'query' | 'none';

type QueryType = 'number' | 'boolean' | 'list';

/** A backend endpoint: how it is called, and its request and response types. */
export type Operation<Input = unknown, ResponseBody = unknown> = {
  readonly verb: Verb;
  readonly path: string;
  readonly input: InputKind;
  /** The query values that are not strings, for the receiver to convert. */
  readonly queryTypes?: Readonly<Record<string, QueryType>>;
  /** Only for the type checker; never set. */
  readonly types?: { input: Input; response: ResponseBody };
};

export type Next = { cursor?: string };

/** The usual response: the payload under `result`, and a cursor if there are more pages. */
export type Result<Payload> = { result: Payload; next?: Next };

/** Pagination parameters. */
export type Page = { cursor?: string; limit?: number };

export const pageQueryTypes: Record<string, QueryType> = { limit: 'number' };

type Fields = Record<string, unknown>;

/** The payload of a write that declares none: the app reads nothing from it. */
export type NoPayload = Record<string, never>;

type UndeclaredPayload<Method extends Verb> = Method extends 'GET' ? unknown : NoPayload;

/** Endpoints whose payload is not under `result` also specify their full response type. */
const takingBody =
  (verb: Verb) =>
  <Input = Fields, Payload = NoPayload, ResponseBody = Result<Payload>>(
    path: string,
  ): Operation<Input, ResponseBody> => ({
    verb,
    path,
    input: 'body',
  });

type QueryTypeOf<Value> = Value extends number
  ? 'number'
  : Value extends boolean
    ? 'boolean'
    : Value extends readonly string[]
      ? 'list'
      : never;

type KeysOf<Input> = Input extends unknown ? keyof Input : never;
type ValueOf<Input, Key> = Input extends unknown ? Input[Key & keyof Input] : never;

/** An entry for each field that is not a string, except those of `Page`. */
type QueryTypes<Input> = {
  [Key in Exclude<KeysOf<Input>, keyof Page> as [QueryTypeOf<ValueOf<Input, Key>>] extends [never]
    ? never
    : Key]: QueryTypeOf<ValueOf<Input, Key>>;
};

/** A query carries only strings, so other types are declared: `get<{ zun: number }>(path, { zun: 'number' })`. */
const takingQuery =
  <Method extends Verb>(verb: Method) =>
  <Input = Fields, Payload = UndeclaredPayload<Method>, ResponseBody = Result<Payload>>(
    path: string,
    ...[queryTypes]: [keyof QueryTypes<Input>] extends [never] ? [] : [queryTypes: QueryTypes<Input>]
  ): Operation<Input, ResponseBody> => ({
    verb,
    path,
    input: 'query',
    queryTypes: queryTypes as Operation['queryTypes'],
  });

const takingNothing =
  <Method extends Verb>(verb: Method) =>
  <Payload = UndeclaredPayload<Method>, ResponseBody = Result<Payload>>(
    path: string,
  ): Operation<undefined, ResponseBody> => ({
    verb,
    path,
    input: 'none',
  });

export const get = takingQuery('GET');
export const post = takingBody('POST');
export const put = takingBody('PUT');
export const patch = takingBody('PATCH');
export const del = takingBody('DELETE');

/** Endpoints that take no input. */
export const bare = {
  get: takingNothing('GET'),
  post: takingNothing('POST'),
  put: takingNothing('PUT'),
  del: takingNothing('DELETE'),
};

/** Writes whose input is sent in the query string. */
export const inQuery = { post: takingQuery('POST'), del: takingQuery('DELETE') };
