import type { IncomingHttpHeaders } from 'node:http';

/** Makes an endpoint slow or fail, for tests. */
export type Rule = {
  /** Verb and path, such as "POST /v2/feed-items"; for one JSON-RPC method, "POST /1/eth-rpc eth_call". */
  operation: string;
  /** In milliseconds; -1 never responds. */
  delay?: number;
  status?: number;
  body?: unknown;
  /** How often the rule applies; always, if left out. */
  times?: number;
};

export type SeenRequest = {
  operation: string;
  query: Record<string, string>;
  body: unknown;
  headers: IncomingHttpHeaders;
  at: number;
  status?: number;
};

const maxRequests = 5_000;

export const createSwitchboard = () => {
  let rules: Rule[] = [];
  let requests: SeenRequest[] = [];
  return {
    setRules: (given: Rule[]) => {
      rules = given.map(rule => ({ ...rule }));
    },
    /** Finds the rule for a request and counts one use of it. */
    takeRule: (operation: string) => {
      const rule = rules.find(candidate => candidate.operation === operation && candidate.times !== 0);
      if (rule?.times) rule.times -= 1;
      return rule;
    },
    record: (request: SeenRequest) => {
      requests = [...requests.slice(1 - maxRequests), request];
      return request;
    },
    requests: () => requests,
    reset: () => {
      rules = [];
      requests = [];
    },
  };
};

export type Switchboard = ReturnType<typeof createSwitchboard>;

/** The response that a rule sends in place of the handler's, if any. */
export const responseOfRule = ({ status, body }: Rule) => {
  if (status === undefined && body === undefined) return undefined;
  const responseStatus = status ?? 200;
  const failure = { errors: [{ message: 'Refused by a test', reason: 'test' }] };
  return { status: responseStatus, body: body ?? (responseStatus < 400 ? { result: {} } : failure) };
};
