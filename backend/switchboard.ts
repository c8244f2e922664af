import type { IncomingHttpHeaders } from 'node:http';

/** Makes the backend behave badly on purpose. */
export type Rule = {
  /** Verb and path, such as "POST /v2/feed-items". */
  operation: string;
  /** In milliseconds; -1 never answers. */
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

const requestsKept = 5_000;

export const createSwitchboard = () => {
  let rules: Rule[] = [];
  let requests: SeenRequest[] = [];
  return {
    setRules: (given: Rule[]) => {
      rules = given.map(rule => ({ ...rule }));
    },
    /** The rule for a call, which is thereby used once. */
    takeRule: (operation: string) => {
      const rule = rules.find(candidate => candidate.operation === operation && candidate.times !== 0);
      if (rule?.times) rule.times -= 1;
      return rule;
    },
    record: (request: SeenRequest) => {
      requests = [...requests.slice(1 - requestsKept), request];
      return request;
    },
    requests: () => requests,
    reset: () => {
      rules = [];
      requests = [];
    },
  };
};

/** What a rule answers in place of the handler, if anything. */
export const answerOfRule = ({ status, body }: Rule) => {
  if (status === undefined && body === undefined) return undefined;
  const answerStatus = status ?? 200;
  const refusal = { errors: [{ message: 'Refused by a test', reason: 'test' }] };
  return { status: answerStatus, body: body ?? (answerStatus < 400 ? { result: {} } : refusal) };
};
