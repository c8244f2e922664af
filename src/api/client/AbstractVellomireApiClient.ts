import type { Verb } from '@/api/operations/operation';
import type { AuthToken } from '@/api/records/OnboardingState';
import { logInDevOnly } from '@/errors/devLog';
import { serverConfiguration } from '@/settings';
import { emptyResponseError, isAuthTokenRefused, isVellomireApiError, VellomireApiError } from './apiErrors';

export const defaultBaseUrl = serverConfiguration.baseApiUrl;

const defaultReadTimeout = 15_000;
const defaultMutateTimeout = 30_000;
/** Retrying a read with a shorter timeout than this would only fail again. */
const minTimeout = 1000;

/** The headers that carry client metadata. */
const headerNames = {
  meta: 'X-Client-Meta',
  analyticsDevice: 'X-Analytics-Device-Id',
  analyticsSession: 'X-Analytics-Session-Id',
};

/** The calling device and account. */
export type ApiClientMeta = {
  address?: string;
  zun?: number;
  deviceId?: string;
  deviceModel?: string;
  deviceOs?: string;
  nativeApplicationVersion?: string;
  nativeBuildVersion?: string;
};

type RequestInfo = { method: Verb; absoluteUrl: string };
export type TimeoutReport = { requestInfo: RequestInfo; timeSinceRequestStart: number };

export type ApiClientOptions = {
  baseUrl?: string;
  wsUrl?: string;
  debug?: boolean;
  meta?: ApiClientMeta;
  getAuthToken?: () => Promise<AuthToken | undefined>;
  /** Replaces a rejected token; resolves to false on failure. */
  renewAuthToken?: () => Promise<boolean>;
  getAmplitudeDeviceId?: () => string | undefined;
  getAmplitudeSessionId?: () => string | undefined;
  checkOffline?: () => Promise<boolean>;
  readTimeout?: number;
  /** A timed-out read is retried with its timeout multiplied by this factor. */
  timeoutRetryDecayFactor?: number;
  fetch?: typeof fetch;
  onSuccess?: (requestInfo: RequestInfo) => void;
  onError?: (error: VellomireApiError) => void;
  onTimeout?: (report: TimeoutReport) => void;
};

export type CallOptions = {
  headers?: Record<string, string>;
  timeout?: number;
  /** What a write is about, unless that is its whole body. Different writes about it are sent one after another. */
  target?: object;
};

type Request = CallOptions & {
  endpointName: string;
  body?: unknown;
  params?: Record<string, unknown>;
};

export type ApiResponse<Data = unknown> = { status: number; data: Data };

/** Why a request ended without a response. */
class NoResponse {
  constructor(
    readonly because: 'timeout' | 'abort' | 'failure',
    readonly reason?: string,
  ) {}
}

type ResponseBody = { status: number; text: string };

/** Sends requests and normalizes every failure into one error type. */
export class AbstractVellomireApiClient {
  #options: ApiClientOptions;
  readonly #inFlight = new Set<(end: NoResponse) => void>();
  readonly #latestWrites = new Map<string, { change: string; failure: Promise<unknown> }>();

  constructor(options: ApiClientOptions = {}) {
    this.#options = options;
  }

  get options(): Readonly<ApiClientOptions> {
    return this.#options;
  }

  get baseUrl() {
    return this.#options.baseUrl ?? defaultBaseUrl;
  }

  get webSocketUrl() {
    return this.#options.wsUrl;
  }

  /** Merges the given options, and `meta` field by field; undefined values clear an option. */
  updateOptions(updates: ApiClientOptions) {
    const meta = { ...this.#options.meta, ...updates.meta };
    this.#options = { ...this.#options, ...updates, meta };
  }

  /** Aborts all in-flight requests, so that no response for a previous account arrives late. */
  abortAll() {
    for (const interrupt of [...this.#inFlight]) interrupt(new NoResponse('abort'));
  }

  authedGet<Data>(path: string, request: Request) {
    return this.#send<Data>('GET', path, request);
  }

  post<Data>(path: string, request: Request) {
    return this.#write<Data>('POST', path, request);
  }

  put<Data>(path: string, request: Request) {
    return this.#write<Data>('PUT', path, request);
  }

  patch<Data>(path: string, request: Request) {
    return this.#write<Data>('PATCH', path, request);
  }

  delete<Data>(path: string, request: Request) {
    return this.#write<Data>('DELETE', path, request);
  }

  /** What a PUT or POST adds, a DELETE with the same body removes. Sent at once, either might arrive last. */
  #write<Data>(method: Verb, path: string, request: Request): Promise<ApiResponse<Data>> {
    const { body, target = body } = request;
    const key = path + JSON.stringify(target);
    const change = method + JSON.stringify(body);
    const earlier = this.#latestWrites.get(key);
    const send = () => this.#send<Data>(method, path, request);
    const sendNext = (failure: unknown) => {
      // Aborted writes belong to an account that has been left.
      if (isVellomireApiError(failure) && failure.wasAborted) throw failure;
      return send();
    };
    const response = earlier && earlier.change !== change ? earlier.failure.then(sendNext) : send();
    const failure = response.then(
      () => undefined,
      error => error,
    );
    const write = { change, failure };
    this.#latestWrites.set(key, write);
    void failure.then(() => this.#latestWrites.get(key) === write && this.#latestWrites.delete(key));
    return response;
  }

  async #send<Data>(method: Verb, path: string, request: Request): Promise<ApiResponse<Data>> {
    const options = this.#options;
    const requestInfo = { method, absoluteUrl: this.baseUrl + path + buildQuery(request.params) };
    const call = async () => {
      const answer = await this.#exchange(requestInfo, request, this.#options);
      if (options.debug) logInDevOnly(method, path, answer.status);
      return parseResponse<Data>(method, request.endpointName, answer);
    };
    try {
      const response = await call().catch(async failure => {
        if (await this.#canRetry(request, options, failure)) return call();
        throw failure;
      });
      options.onSuccess?.(requestInfo);
      return response;
    } catch (failure) {
      const error =
        failure instanceof NoResponse ? await explain(failure, request.endpointName, options) : failure;
      if (isVellomireApiError(error)) options.onError?.(error);
      throw error;
    }
  }

  /** A request whose token was rejected, even a write, is retried with a new token for the same account. */
  async #canRetry({ headers }: Request, { meta, getAuthToken }: ApiClientOptions, failure: unknown) {
    if (!getAuthToken || headers?.Authorization || !isAuthTokenRefused(failure)) return false;
    if (this.#options.getAuthToken === getAuthToken && !(await this.#options.renewAuthToken?.()))
      return false;
    return !!this.#options.getAuthToken && this.#options.meta?.address === meta?.address;
  }

  /** Sends the request, retrying reads that time out. */
  async #exchange(
    requestInfo: RequestInfo,
    request: Request,
    options: ApiClientOptions,
  ): Promise<ResponseBody> {
    const isRead = requestInfo.method === 'GET';
    const { readTimeout = defaultReadTimeout } = options;
    let timeout = request.timeout ?? (isRead ? readTimeout : defaultMutateTimeout);
    for (;;) {
      const startedAt = Date.now();
      try {
        return await this.#attempt(requestInfo, request, timeout, options);
      } catch (failure) {
        if (!(failure instanceof NoResponse && failure.because === 'timeout')) throw failure;
        options.onTimeout?.({ requestInfo, timeSinceRequestStart: Date.now() - startedAt });
        timeout *= options.timeoutRetryDecayFactor ?? 0;
        // A write may have been applied even though no response arrived.
        if (!isRead || timeout < minTimeout) throw failure;
      }
    }
  }

  /** One attempt. The timeout covers everything from the token lookup to the end of the response body. */
  async #attempt(
    { method, absoluteUrl }: RequestInfo,
    request: Request,
    timeout: number,
    options: ApiClientOptions,
  ): Promise<ResponseBody> {
    const controller = new AbortController();
    let interrupt: (end: NoResponse) => void = () => {};
    const interrupted = new Promise<never>((_, reject) => {
      interrupt = end => {
        reject(end);
        controller.abort();
      };
    });

    let authorization = '';
    const fetchText = async (): Promise<ResponseBody> => {
      const headers = await buildHeaders(request, options);
      authorization = headers.Authorization ?? '';
      // The request may have been aborted during the token lookup.
      if (controller.signal.aborted) throw new NoResponse('abort');
      const response = await (options.fetch ?? fetch)(absoluteUrl, {
        method,
        headers,
        body: request.body === undefined ? undefined : JSON.stringify(request.body),
        signal: controller.signal,
      });
      return { status: response.status, text: await response.text() };
    };

    const timer = setTimeout(() => interrupt(new NoResponse('timeout')), timeout);
    this.#inFlight.add(interrupt);
    try {
      return await Promise.race([fetchText(), interrupted]);
    } catch (error) {
      throw error instanceof NoResponse
        ? error
        : new NoResponse('failure', withoutSecret(error, authorization));
    } finally {
      clearTimeout(timer);
      this.#inFlight.delete(interrupt);
    }
  }
}

/** Some platforms include the value of an invalid header in the error message. */
const withoutSecret = (error: unknown, secret: string) =>
  secret ? String(error).replaceAll(secret, '…') : String(error);

const buildQuery = (params: Request['params'] = {}) => {
  const pairs = Object.entries(params)
    .filter(([, value]) => value !== undefined && value !== null)
    .map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(String(value))}`);
  return pairs.length > 0 ? `?${pairs.join('&')}` : '';
};

const buildHeaders = async ({ headers = {}, body }: Request, options: ApiClientOptions) => {
  const { Authorization: given, ...others } = headers;
  const token = given ? undefined : await options.getAuthToken?.();
  const built: Record<string, string | undefined> = {
    Accept: 'application/json',
    'Content-Type': body === undefined ? undefined : 'application/json',
    [headerNames.meta]: encodeURIComponent(JSON.stringify(options.meta ?? {})),
    [headerNames.analyticsDevice]: options.getAmplitudeDeviceId?.(),
    [headerNames.analyticsSession]: options.getAmplitudeSessionId?.(),
    ...others,
    Authorization: given || (token && `Bearer ${token.secret}`),
  };
  return Object.fromEntries(
    Object.entries(built).filter((header): header is [string, string] => !!header[1]),
  ) as Record<string, string>;
};

const parse = (text: string): { data?: unknown; isReadable: boolean } => {
  if (!text) return { data: null, isReadable: true };
  try {
    return { data: JSON.parse(text), isReadable: true };
  } catch {
    return { isReadable: false };
  }
};

const parseResponse = <Data>(
  method: Verb,
  endpointName: string,
  { status, text }: ResponseBody,
): ApiResponse<Data> => {
  const { data, isReadable } = parse(text);
  if (status >= 200 && status < 300 && isReadable) {
    // Only a write may succeed without a body. Callers would cache an empty read as if it were data.
    if (method === 'GET' && data === null) throw emptyResponseError(endpointName, status);
    return { status, data: data as Data };
  }
  throw new VellomireApiError({
    endpointName,
    status,
    responseData: data,
    reason: isReadable ? undefined : 'the answer is not JSON',
  });
};

const explain = async ({ because, reason }: NoResponse, endpointName: string, options: ApiClientOptions) =>
  new VellomireApiError({
    endpointName,
    hasTimedOut: because === 'timeout',
    wasAborted: because === 'abort',
    // Skip the offline check after a timeout: the caller has waited long enough.
    isOffline: because === 'failure' && (await options.checkOffline?.().catch(() => false)),
    reason,
  });
