import { isMissing, isVellomireApiError } from '@/api/client/apiErrors';

const maxRetries = 3;

/** A 400 means that the id or code is wrong. An aborted request belonged to an account that has signed out. */
export const retryUnlessBadRequest = (failures: number, error: unknown) =>
  failures < maxRetries &&
  !isMissing(error) &&
  !(isVellomireApiError(error) && (error.status === 400 || error.wasAborted));
