import type { Operation, Verb } from '@/api/operations/operation';
import { type OperationName, type Operations, operations } from '@/api/operations/operations';
import {
  AbstractVellomireApiClient,
  type ApiClientOptions,
  type ApiResponse,
  type CallOptions,
} from './AbstractVellomireApiClient';

type MethodOf<Called> =
  Called extends Operation<infer Input, infer ResponseBody>
    ? [Input] extends [undefined]
      ? (options?: CallOptions) => Promise<ApiResponse<ResponseBody>>
      : (input: Input, options?: CallOptions) => Promise<ApiResponse<ResponseBody>>
    : never;

/** One method for each endpoint of the backend: `await apiClient.getThread({ quibHash }, { timeout })`. */
export type VellomireApiClient = AbstractVellomireApiClient & {
  [Name in OperationName]: MethodOf<Operations[Name]>;
};

class Client extends AbstractVellomireApiClient {}

const senders = {
  GET: 'authedGet',
  POST: 'post',
  PUT: 'put',
  PATCH: 'patch',
  DELETE: 'delete',
} as const satisfies Record<Verb, keyof AbstractVellomireApiClient>;

const methodOf = (endpointName: string, { verb, path, input }: Operation) => {
  const send = senders[verb];
  if (input === 'none') {
    const body = verb === 'GET' ? undefined : {};
    return function (this: Client, { headers, timeout, target }: CallOptions = {}) {
      return this[send](path, { headers, timeout, target, endpointName, body });
    };
  }
  const field = input === 'body' ? 'body' : 'params';
  return function (this: Client, given: unknown, { headers, timeout, target }: CallOptions = {}) {
    return this[send](path, { headers, timeout, target, endpointName, [field]: given });
  };
};

for (const [name, operation] of Object.entries<Operation>(operations)) {
  Object.defineProperty(Client.prototype, name, { value: methodOf(name, operation) });
}

export const VellomireApiClient = Client as new (options?: ApiClientOptions) => VellomireApiClient;
