/*
 * Turns one preview item of a notification group into an element: a quib if it carries one, else a
 * frame notice or a channel role invite. A list has to filter with hasRow first, because
 * ExpandedItem treats whatever is left over as an invite.
 */
import type { NotificationPreviewItem } from '@/api/records/NotificationGroupRecord';
import { Quib } from '@/components/quibs/Quib';
import { describeFrameNotice } from '../groups/miniAppGroups';
import { NotificationRow } from '../rows/NotificationRow';
import { ListChannelRoleInviteNotification } from '../rows/roleInvites';

const quibOf = ({ content }: NotificationPreviewItem) => content?.quib;

export const hasRow = (item: NotificationPreviewItem) =>
  !!quibOf(item) || item.type === 'channel-role-invite' || item.type === 'frame-generic';

/**
 * Two items about the same quib get the same key, so a list can drop the repeat.
 */
export const itemKeyOf = (item: NotificationPreviewItem) => quibOf(item)?.hash ?? item.id;

export const ExpandedItem = ({ item }: { item: NotificationPreviewItem }) => {
  const { id, type, content } = item;
  const quib = quibOf(item);
  if (quib)
    return (
      <Quib
        quib={quib}
        shouldFadeInImages={false}
        showChannelTags={type !== 'channel-pinned-quib'}
        showQuibTextInReplyLabel={type === 'unfollowed-quib-reply'}
        parentQuibText={content.parentQuibText}
      />
    );
  if (type === 'frame-generic')
    return <NotificationRow id={id} type={type} row={describeFrameNotice(item)} />;
  const { channel, role } = content;
  return channel && role && <ListChannelRoleInviteNotification channel={channel} role={role} />;
};
