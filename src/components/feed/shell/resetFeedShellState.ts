import { createStore } from '@/utilities/store';

const resets = createStore({});

/** Scrolls every mounted feed to the top. */
export const emitResetFeedShellState = () => resets.set({});

export const listenResetFeedShellState = resets.subscribe;
