import type { UnseenCounts } from '@/api/records/Unseen';
import type { UserAppContextRecord } from '@/api/records/UserAppContextRecord';
import type { Context, ViewerContext } from './backend';
import { type Exchange, readJson, sendJson } from './exchange';
import type { AccountHandlers, Handlers, PublicHandlers } from './handler';
import type { State } from './state';
import type { StreamMessage } from './stream';

/** A raw HTTP endpoint, for anything that is not an API operation. It must end the response. */
export type Route = (context: Context & Exchange) => unknown;

/** What a folder adds to the backend. List it in `areas.ts`. */
export type Area = {
  /** Runs at start and on reset, after the seeds of the areas listed before this one. */
  seed?: (context: Context & { now: number }) => void;
  /** Runs on reset, after all seeds, for what has to outlive the previous state. */
  carryOver?: (previous: State, next: State) => void;
  /** Lists of tables, so that a name used in two files is reported instead of overwritten. */
  handlers?: Handlers[];
  accountHandlers?: AccountHandlers[];
  publicHandlers?: PublicHandlers[];
  /** By method and path, such as "GET /_mail/confirm". `*` stands for any method, or the rest of the path. */
  routes?: Record<string, Route>;
  /**
   * Outside sites, by host name. "tidepool.example" is served at "tidepool.example.localhost", an origin of its own,
   * which is where local builds load it from.
   */
  sites?: Record<string, Route>;
  /** For messages that the app sends over the stream, by `messageType`. */
  streamHandlers?: Record<string, (context: ViewerContext & { message: StreamMessage }) => unknown>;
  /** This area's fields of the user app context. */
  appContext?: (context: ViewerContext) => UserAppContextRecord;
  /** This area's unseen counts. Call `pushUnseen` when they change. */
  unseen?: (context: ViewerContext) => Partial<UnseenCounts>;
};

/** A route that takes and returns JSON. */
export const jsonRoute =
  <Body>(handle: (context: Context & Exchange & { body: Body }) => unknown): Route =>
  async context => {
    const body = await readJson(context.request);
    sendJson(context, 200, (await handle({ ...context, body })) ?? {});
  };
