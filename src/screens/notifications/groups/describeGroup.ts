/*
 * Turns a notification group into the description that its row is drawn from, by merging the
 * describer tables of the sibling files and calling the entry for the group's type. Describers
 * throw when something they need is absent; the throw is caught here, so an incomplete group is
 * left out and doesn't break its caller.
 */
import type { NotificationGroupRecord, NotificationGroupType } from '@/api/records/NotificationGroupRecord';
import { logInDevOnly } from '@/errors/devLog';
import { accountGroups } from './accountGroups';
import { channelGroups } from './channelGroups';
import { miniAppGroups } from './miniAppGroups';
import { peopleGroups } from './peopleGroups';
import { quibGroups } from './quibGroups';
import type { Describers } from './reading';

/**
 * `Required` makes the compiler refuse a notification type that none of the tables describes.
 */
const describers: Required<Describers> = {
  ...quibGroups,
  ...peopleGroups,
  ...channelGroups,
  ...accountGroups,
  ...miniAppGroups,
};

/**
 * `Object.hasOwn` ignores inherited names, so a type such as "toString" doesn't pass for a
 * describer.
 */
const isKnownType = (type: string): type is NotificationGroupType => Object.hasOwn(describers, type);

/** Undefined for a group that isn't shown: its type is unknown, or it lacks something that its row needs. */
export const describeGroup = (group: NotificationGroupRecord, viewerZun: number) => {
  if (!isKnownType(group.type) || typeof group.id !== 'string') return undefined;
  try {
    // With no preview items the describer still runs, on an empty content.
    return describers[group.type]({ group, content: group.previewItems[0]?.content ?? {}, viewerZun });
  } catch (error) {
    logInDevOnly(error);
    return undefined;
  }
};
