import type { QueryKey } from '@tanstack/react-query';
import { useMemo } from 'react';
import { useTrackEvent } from '@/analytics/EventingProvider';
import type { TrackEvent } from '@/analytics/useAnalytics';
import type { InputOf, OperationName, ResponseOf } from '@/api/operations/operations';
import { trackError } from '@/errors/trackError';
import { useLatest } from '@/utilities/hooks';
import { type FamilyTools, useFamilyTools } from './family';
import { invalidate } from './invalidate';
import { startWrite } from './latestEdits';
import { persistChanges } from './PersistedCacheProvider';

export type WriteTools = FamilyTools & { trackEvent: TrackEvent };

type Undo = () => unknown;

/** The steps of a write, in the order they run. Annotate the input on the first one; the others infer it. */
type WriteDefinition<Input, ResponseBody> = {
  /** Edits the cache before the request is sent, and returns what undoes that. */
  optimistic?: (tools: WriteTools, input: Input) => Undo | Undo[];
  /** The request. The write resolves to its result. */
  call: (tools: WriteTools, input: Input) => Promise<ResponseBody>;
  /** Updates the cache from the response. The write waits for a promise returned here. */
  onSuccess?: (tools: WriteTools & { undo: () => void }, input: Input, response: ResponseBody) => unknown;
  /** The keys that a successful write makes stale. The write doesn't wait for their refetch. */
  invalidates?: (input: Input) => QueryKey[];
  /** Refetches them after a failure, too: the backend may have done its part and only the response been lost. */
  refetchesAfterFailure?: boolean;
  /** What to reject with in place of the call's own error. */
  error?: (error: unknown, input: Input) => Error;
};

/** A bug in a cache step must not pass for a failed write: the user would send it again. */
const reportingErrors = async (step: () => unknown) => {
  try {
    await step();
  } catch (error) {
    trackError(error);
  }
};

const runWrite = async <Input, ResponseBody>(
  {
    optimistic,
    call,
    onSuccess,
    invalidates = () => [],
    refetchesAfterFailure,
    error: wrapError,
  }: WriteDefinition<Input, ResponseBody>,
  tools: WriteTools,
  input: Input,
) => {
  const undos: Undo[] = [];
  const undo = () => undos.splice(0).forEach(reportingErrors);
  const refetch = () =>
    reportingErrors(() => Promise.all(invalidates(input).map(key => invalidate(tools.queryClient, key))));
  const endWrite = startWrite(() => {
    if (optimistic) void reportingErrors(() => undos.push(...[optimistic(tools, input)].flat()));
  });

  let response: ResponseBody;
  try {
    response = await call(tools, input).finally(endWrite);
  } catch (error) {
    undo();
    if (refetchesAfterFailure) void refetch();
    persistChanges(tools.queryClient);
    throw wrapError ? wrapError(error, input) : error;
  }

  if (onSuccess) await reportingErrors(() => onSuccess({ ...tools, undo }, input, response));
  void refetch();
  persistChanges(tools.queryClient);
  return response;
};

/**
 * Declares a write and returns its hook; the hook's function is stable across renders. Only a failure of `call`
 * undoes the edit and rejects. Errors of the other steps are reported.
 */
export const defineWrite =
  <ResponseBody, Input = void>(definition: WriteDefinition<Input, ResponseBody>) =>
  () => {
    const tools = useFamilyTools();
    const trackEvent = useLatest(useTrackEvent().trackEvent);
    return useMemo(
      () => (input: Input) => runWrite(definition, { ...tools, trackEvent: trackEvent.current }, input),
      [tools, trackEvent],
    );
  };

/** A write whose failure is only undone, and resolves like a success. */
export const defineQuietWrite = <Input>(definition: WriteDefinition<Input, unknown>) => {
  const useWrite = defineWrite(definition);
  return () => {
    const write = useWrite();
    return useMemo(() => async (input: Input) => void (await write(input).catch(() => {})), [write]);
  };
};

/** A conditional type: TypeScript would infer a plain function type too late for the steps beside it. */
type Call<Name extends OperationName> =
  InputOf<Name> extends undefined
    ? (tools: FamilyTools) => Promise<ResponseOf<Name>>
    : (tools: FamilyTools, input: InputOf<Name>) => Promise<ResponseOf<Name>>;

/** A `call` that sends the write's input to an operation unchanged, and resolves to the response body. */
export const endpoint = <Name extends OperationName>(name: Name) => {
  type Method = (input: unknown) => Promise<{ data: ResponseOf<Name> }>;
  const call = async ({ apiClient }: FamilyTools, input?: InputOf<Name>) =>
    (await (apiClient[name] as unknown as Method)(input)).data;
  return call as Call<Name>;
};
