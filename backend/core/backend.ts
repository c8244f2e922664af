/*
 * Builds the one mutable context that a backend's requests and stream share. The registry is made
 * once from the areas, while the state can be swapped under it, so code has to read `state` from
 * the context rather than keep it.
 */
import type { Server } from 'node:http';
import { createSwitchboard, type Switchboard } from '../switchboard';
import type { Person } from '../users/state';
import type { Area } from './area';
import type { Settings } from './handler';
import { createRegistry, type Registry } from './registry';
import { createState, disposeState, type State } from './state';
import { createStream, type Stream } from './stream';

/** What all requests to one running backend share. A reset replaces `state`. */
export type Context = {
  state: State;
  settings: Settings;
  stream: Stream;
  switchboard: Switchboard;
  registry: Registry;
  /** Restores the seeds. */
  reset: () => Promise<void>;
};

export type ViewerContext = Context & { viewer: Person };

/** Seeds a new backend, and attaches its stream to the server. */
export const createBackend = (server: Server, settings: Settings, areas: Record<string, Area>) => {
  // Takes the state as an argument because a reset seeds the new state before the context points
  // to it.
  const seed = (state: State) => {
    const now = Date.now();
    for (const area of backend.registry.areas) area.seed?.({ ...backend, state, now });
  };
  const backend: Context = {
    settings,
    registry: createRegistry(areas),
    state: createState(),
    switchboard: createSwitchboard(),
    stream: createStream(server, () => backend),
    // The old state stays current until the new one is complete, and is disposed of last because
    // `carryOver` still reads it.
    reset: async () => {
      const previous = backend.state;
      const next = createState();
      seed(next);
      for (const area of backend.registry.areas) area.carryOver?.(previous, next);
      backend.state = next;
      backend.switchboard.reset();
      await disposeState(previous);
    },
  };
  seed(backend.state);
  return backend;
};
