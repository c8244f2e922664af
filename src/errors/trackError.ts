/*
 * Turns any caught value into a message and a stack, logs it in development and passes it to the
 * single reporter held in this module. A later setErrorReporter call replaces the earlier
 * reporter.
 */
import { logErrorInDevOnly } from './devLog';
import { isError, isVellomireError, stringifyError } from './errors';

export type ErrorReport = { message: string; stack: string; attributes?: object };

let send: (report: ErrorReport) => void = () => {};

/** Set by monitoring; reports are dropped until then. */
export const setErrorReporter = (reporter: (report: ErrorReport) => void) => {
  send = reporter;
};

/**
 * Gives an empty string for primitives and for objects whose stack is missing or isn't text.
 */
const stackOf = (value: unknown) =>
  typeof value === 'object' && value !== null && 'stack' in value && typeof value.stack === 'string'
    ? value.stack
    : '';

export const describeError = (error: unknown): ErrorReport => {
  // Must come before the general case: app errors are errors too, but keep their cause in `error`,
  // not in the standard `cause`.
  if (isVellomireError(error)) {
    const cause = isError(error.error) ? `\ncaused by:\n${stackOf(error.error)}` : '';
    return { message: `${error.message} (caused by ${String(error.error)})`, stack: stackOf(error) + cause };
  }
  if (!isError(error)) return { message: stringifyError(error), stack: stackOf(error) };
  // A cause without a stack, such as a string, is shown as text instead.
  const cause = error.cause ? `\ncaused by:\n${stackOf(error.cause) || stringifyError(error.cause)}` : '';
  return { message: error.message, stack: stackOf(error) + cause };
};

/** Reports an error to monitoring. Never throws or blocks, so callers need no guard. */
export const trackError = (error: unknown, attributes?: object) => {
  try {
    if (error) logErrorInDevOnly(stringifyError(error));
    send({ ...describeError(error), attributes });
  } catch (failure) {
    logErrorInDevOnly('An error could not be reported', failure);
  }
};
