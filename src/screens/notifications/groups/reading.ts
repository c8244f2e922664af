/*
 * Holds the types and helpers that the describers share: a `Reading` goes in and a `Description`
 * comes out. The `open…` helpers work in two stages, taking ids and titles while the row is
 * described and the navigation methods when it is pressed. `link` and `userLink` tie such an
 * action to its event properties in one heading run. Giving up on a group goes through `need`,
 * whose error `describeGroup` catches.
 */
import type { ReactElement } from 'react';
import type {
  NotificationContent,
  NotificationGroupRecord,
  NotificationGroupType,
} from '@/api/records/NotificationGroupRecord';
import type { UserRecord } from '@/api/records/UserRecord';
import type { EventProperties } from '@/platform/productAnalytics';
import { resolveUsernameShort } from '@/utilities/userNames';
import type { Action, Row, Run } from '../rows/row';

/** `content` is that of the first preview item. */
export type Reading = {
  group: NotificationGroupRecord;
  content: NotificationContent;
  viewerZun: number;
};

/** Most groups are a `Row`; a few have a view of their own. */
export type Description = Row | { view: ReactElement };

/**
 * Partial, so that each file can describe its share of the types. A describer may also return
 * undefined, which leaves the group out without an error.
 */
export type Describers = Partial<
  Record<NotificationGroupType, (reading: Reading) => Description | undefined>
>;

/** For what a row can't do without: a group that lacks it isn't shown. */
export const need = <Value>(value: Value | null | undefined): Value => {
  // Only null and undefined count as missing; 0, false and an empty string pass.
  if (value === undefined || value === null) throw new TypeError('Incomplete notification');
  return value;
};

/**
 * Only exactly 1 takes the singular: 1 gives "1 other", 3 gives "3 others", and 0 gives "0
 * others".
 */
export const plural = (count: number, one: string, many = `${one}s`) =>
  `${count} ${count === 1 ? one : many}`;

export const openQuib =
  (quibHash: string): Action =>
  ({ push }) =>
    push('Quib', { quibHash });

/**
 * The default is 'navigate' here but 'push' in `openUser`, so callers that care name the method.
 */
export const openChannel =
  (channelKey: string, method: 'push' | 'navigate' = 'navigate'): Action =>
  actions =>
    actions[method]('Channel', { channelKey });

export const openUser =
  ({ zun, username }: UserRecord, method: 'push' | 'navigate' = 'push'): Action =>
  actions =>
    actions[method]('User', { zun, username });

/**
 * Only the group's id and type travel to the screen, not its items.
 */
export const openItems =
  ({ id, type }: NotificationGroupRecord, title: string): Action =>
  ({ push }) =>
    push('NotificationsInGroup', { groupId: id, type, title });

export const openActors =
  ({ id, type }: NotificationGroupRecord, locationDescription?: string): Action =>
  ({ push }) =>
    push('NotificationActorsInGroup', { groupId: id, type, locationDescription });

export const link = (text: string, click: EventProperties, action: Action): Run => ({
  text,
  press: { click, action },
});

export const userLink = (user: UserRecord, click: EventProperties, method?: 'push' | 'navigate') =>
  link(resolveUsernameShort(user), click, openUser(user, method));

/** There is at least one. */
export const actorsOf = ({ previewItems }: NotificationGroupRecord): [UserRecord, ...UserRecord[]] => {
  // Items without an actor are dropped, but repeated actors are kept, so whoever counts or draws
  // people has to remove duplicates. `need` on the first makes the non-empty tuple type true.
  const [first, ...others] = previewItems.flatMap(({ actor }) => actor ?? []);
  return [need(first), ...others];
};

type HeadingOptions = { actors?: UserRecord[]; total?: number; locationDescription?: string };

/** "ada and 3 others", followed by the predicate, under the actors' avatars. */
export const actorHeading = (
  group: NotificationGroupRecord,
  predicate: Run[],
  { actors = actorsOf(group), total = group.totalItemCount, locationDescription }: HeadingOptions = {},
) => {
  // The actors may be fewer than `total`, as they come from the preview items, so `second` can be
  // undefined even when the total is 2.
  const [first, second] = actors;
  // These events name the group by its id.
  const click = { type: group.id, action: 'actor' };
  // A total of 1 leaves the first actor alone. A total of 2 adds "1 other", linked to that user if
  // known and plain text if not. A total of 4 adds "3 others", which opens the list of actors.
  // `need` guards against a caller passing an empty `actors`.
  const heading = [userLink(need(first), click)];
  if (total === 2)
    heading.push(' and ', second ? link('1 other', click, openUser(second)) : { text: '1 other' });
  if (total > 2)
    heading.push(
      ' and ',
      link(`${total - 1} others`, { ...click, action: 'actors' }, openActors(group, locationDescription)),
    );
  return { avatars: actors, heading: [...heading, ' ', ...predicate] };
};
