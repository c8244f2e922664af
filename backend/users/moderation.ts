/*
 * Lets a viewer mute, block, watch or report others. The restrictions are sets of zuns on the
 * viewer, while reports go into one list for the whole state. Handlers that add something look the
 * target up first, so an unknown target throws before anything changes. Those that remove
 * something just delete the zun, which does nothing if it isn't there.
 */
import { done, type Handlers, HttpError } from '../core/handler';
import { defineState, type State } from '../core/state';
import { quibOf } from '../quibs/state';
import { type Person, personOf, unfollow } from './state';

type Report = { reporter: Person; reported: Person; quibHash?: string; reason: string };

/** Oldest first. */
const allReports = defineState((): Report[] => []);

const otherPerson = (state: State, viewer: Person, zun: number) => {
  if (zun === viewer.zun) throw new HttpError(400, 'target_is_self');
  return personOf(state, zun);
};

/**
 * Each caller brings its own reasons: `inappropriate` is accepted for a person but refused for a
 * quib.
 */
const fileReport = (state: State, report: Report, allowedReasons: string[]) => {
  if (!allowedReasons.includes(report.reason)) throw new HttpError(400, 'invalid_reason');
  allReports(state).push(report);
  return done;
};

export const moderationHandlers: Handlers = {
  limitVisibility: ({ input, viewer, state }) => {
    const target = otherPerson(state, viewer, input.targetZun);
    (input.block ? viewer.blocks : viewer.mutes).add(target.zun);
    // Taken out of the other set, so nobody is muted and blocked at once: blocking a muted person
    // turns the mute into a block.
    (input.block ? viewer.mutes : viewer.blocks).delete(target.zun);
    // Lifting the restriction later doesn't restore this follow.
    unfollow(viewer, target);
    return done;
  },
  removeVisibilityRestrictions: ({ input, viewer }) => {
    viewer.blocks.delete(input.targetZun);
    viewer.mutes.delete(input.targetZun);
    return done;
  },

  enableLinkNotifications: ({ input, viewer, state }) => {
    viewer.notifiedOf.add(otherPerson(state, viewer, input.targetZun).zun);
    return { result: { success: true } };
  },
  disableLinkNotifications: ({ input, viewer }) => {
    viewer.notifiedOf.delete(input.targetZun);
    return { result: { success: true } };
  },

  reportUser: ({ input: { reportedZun, reason }, viewer, state }) => {
    const report = { reporter: viewer, reported: otherPerson(state, viewer, reportedZun), reason };
    return fileReport(state, report, ['spam', 'inappropriate', 'other']);
  },
  reportQuib: ({ input: { quibHash, reason }, viewer, state }) => {
    // The report is held against the quib's author, and the hash records which quib it was about.
    const report = { reporter: viewer, reported: quibOf(state, quibHash).author, quibHash, reason };
    return fileReport(state, report, ['spam', 'offensive', 'fraudulent']);
  },
};
