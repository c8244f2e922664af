import type { OperationName } from '@/api/operations/operations';
import type { ApiResponse } from './AbstractVellomireApiClient';
import { emptyResponseError } from './apiErrors';

/**
 * Returns the body of a read, or throws an API error if its `result` is missing or lacks one of the fields. Use it
 * where a fetcher would otherwise cache the body unchecked.
 */
export const requireResult = <Data extends { result: object }>(
  endpointName: OperationName,
  { status, data }: ApiResponse<Data>,
  ...fields: (keyof Data['result'])[]
): Data => {
  const result: Data['result'] | undefined = data?.result;
  if (!result || fields.some(field => (result[field] ?? null) === null))
    throw emptyResponseError(endpointName, status);
  return data;
};
