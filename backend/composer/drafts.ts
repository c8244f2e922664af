/*
 * Keeps quibstorm drafts in a map for each person, and lists, stores and discards them there.
 * Since lookups go through the viewer's map, the `draftId` of someone else's draft isn't found.
 */
import { randomUUID } from 'node:crypto';
import type { DraftQuibstorm } from '@/api/records/DraftQuibstorm';
import { done, found, type Handlers, HttpError, pageOf } from '../core/handler';
import { definePersonState } from '../core/state';

/** By id, oldest first. */
const draftsOf = definePersonState(() => new Map<string, DraftQuibstorm>());

export const draftHandlers: Handlers = {
  getDraftQuibstorms: ({ input, viewer, state }) => {
    // Reverses a copy, so the map keeps its order.
    const { page, next } = pageOf([...draftsOf(state, viewer).values()].reverse(), input);
    return { result: { drafts: page }, next };
  },
  storeDraftQuibstorm: ({ input, viewer, state }) => {
    const { quibs, parent, channelKey } = input.quibstorm;
    if (!quibs.length) throw new HttpError(400, 'empty_draft');
    // The id is new each time: storing the same quibs twice gives two drafts.
    const draft = { draftId: randomUUID(), quibs, parent, channelKey };
    draftsOf(state, viewer).set(draft.draftId, draft);
    return { result: { draft } };
  },
  discardDraftQuib: ({ input, viewer, state }) => {
    const drafts = draftsOf(state, viewer);
    drafts.delete(found(drafts.get(input.draftId), 'draft').draftId);
    return done;
  },
};
