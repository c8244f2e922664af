import { logErrorInDevOnly } from './devLog';
import { isError, isVellomireError, stringifyError } from './errors';

export type ErrorReport = { message: string; stack: string; attributes?: object };

let send: (report: ErrorReport) => void = () => {};

/** Monitoring says here where reports go; until then they are dropped. */
export const setErrorReporter = (reporter: (report: ErrorReport) => void) => {
  send = reporter;
};

const stackOf = (value: unknown) =>
  typeof value === 'object' && value !== null && 'stack' in value && typeof value.stack === 'string'
    ? value.stack
    : '';

export const describeError = (error: unknown): ErrorReport => {
  if (isVellomireError(error)) {
    const cause = isError(error.error) ? `\ncaused by:\n${stackOf(error.error)}` : '';
    return { message: `${error.message} (caused by ${String(error.error)})`, stack: stackOf(error) + cause };
  }
  return { message: isError(error) ? error.message : stringifyError(error), stack: stackOf(error) };
};

/** Reports a failure to the monitoring service. Never fails and never waits, so callers need no guard. */
export const trackError = (error: unknown, attributes?: object) => {
  try {
    if (error) logErrorInDevOnly(stringifyError(error));
    send({ ...describeError(error), attributes });
  } catch (failure) {
    logErrorInDevOnly('An error could not be reported', failure);
  }
};

/** The same operation, its failures reported on their way to the caller. */
export const reportAndRethrow =
  <Parameters extends unknown[], Result>(operation: (...parameters: Parameters) => Promise<Result>) =>
  async (...parameters: Parameters): Promise<Result> => {
    try {
      return await operation(...parameters);
    } catch (error) {
      trackError(error);
      throw error;
    }
  };
