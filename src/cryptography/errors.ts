import { VellomireError } from '@/errors/errors';

/** The key store can't do this on this device, or not yet. */
export class UnexpectedStateError extends VellomireError {}

/** The operation was overtaken, for example by its screen closing. */
export class ConflictingStateError extends VellomireError {}

/** The service doesn't offer encryption where the user is. */
export class EmbargoedCryptographyError extends VellomireError {
  constructor(context: { operation: string; error: unknown }) {
    super(`Cryptography is embargoed: ${context.operation}`, context);
  }
}
