import { definePersonState } from '../core/state';

/** The types of the prompts that a person has dismissed. */
export const seenPromptsOf = definePersonState(() => new Set<string>());
