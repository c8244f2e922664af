import type { Area } from '../core/area';
import { done, type Handlers } from '../core/handler';
import { preferencesOf } from './state';

const handlers: Handlers = {
  getUserPreferences: ({ viewer, state }) => ({ result: { preferences: preferencesOf(state, viewer) } }),
  setUserPreferences: ({ input, viewer, state }) => {
    Object.assign(preferencesOf(state, viewer), input.preferences);
    return done;
  },
};

export const settingsArea: Area = {
  handlers: [handlers],
};
