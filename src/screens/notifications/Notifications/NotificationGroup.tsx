/*
 * Turns one notification group into its row. The description is either a finished view, drawn as
 * it is, or data for NotificationRow, and both sit inside a provider that hands the group's type
 * to the analytics.
 */
import { memo } from 'react';
import { EventingProvider } from '@/analytics/EventingProvider';
import type { NotificationGroupRecord } from '@/api/records/NotificationGroupRecord';
import { describeGroup } from '../groups/describeGroup';
import { NotificationRow } from '../rows/NotificationRow';

type Props = { group: NotificationGroupRecord; viewerZun: number };

/** Memoized because a new group changes the index of all others, which re-renders their cells. */
export const NotificationGroup = memo(({ group, viewerZun }: Props) => {
  const description = describeGroup(group, viewerZun);
  // NotificationsList filters such groups out beforehand; the check here still narrows the type
  // for the code below.
  if (!description) return null;
  const { id, type, isUnread } = group;
  return (
    <EventingProvider notificationType={type}>
      {'view' in description ? (
        description.view
      ) : (
        <NotificationRow id={id} type={type} isUnread={isUnread} row={description} />
      )}
    </EventingProvider>
  );
});
