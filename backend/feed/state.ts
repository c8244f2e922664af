import { definePersonState } from '../core/state';

/** When the person last saw each feed, by feed key. */
export const feedsSeenBy = definePersonState(() => new Map<string, number>());

/** The zuns of the suggested users that the person dismissed. */
export const dismissedBy = definePersonState(() => new Set<number>());
