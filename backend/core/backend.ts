import { createState } from '../seeds/createState';
import { accountByAddress } from '../signIn/seededAccounts';
import type { State } from '../state/state';
import type { createSwitchboard } from '../switchboard';
import type { Settings } from './handler';
import type { createStream } from './stream';

/** What all requests to one running backend share. */
export type Backend = {
  state: State;
  settings: Settings;
  switchboard: ReturnType<typeof createSwitchboard>;
  stream: ReturnType<typeof createStream>;
};

/** Makes the seeds anew. Whoever is signed in to a seeded account stays so. */
export const resetBackend = (backend: Backend) => {
  const { tokens } = backend.state;
  backend.state = createState(backend.settings);
  for (const [secret, address] of tokens) {
    if (accountByAddress(backend.state, address)) backend.state.tokens.set(secret, address);
  }
  backend.switchboard.reset();
};
