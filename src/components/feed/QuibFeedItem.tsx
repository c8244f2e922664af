import type { FeedItem } from '@/api/records/FeedItem';
import { Quib } from '@/components/quibs/Quib';
import { ShowMore } from '@/components/quibs/thread/ShowMore';

type QuibFeedItemProps = {
  feedItem: FeedItem;
  mainQuibOmitReplyingTo?: boolean;
  showChannelTag?: boolean;
};

/** A feed item: a quib, a link to the rest of its thread, and its last included reply. */
export const QuibFeedItem = ({
  feedItem: { quib, replies = [], otherParticipants = [], meta, pinned = false },
  mainQuibOmitReplyingTo = false,
  showChannelTag = true,
}: QuibFeedItemProps) => {
  const reply = replies.at(-1);
  const isDirectReply = reply?.parentHash === quib.hash;
  return (
    <>
      <Quib
        quib={quib}
        threadPosition={reply && !pinned ? 'start' : 'start_and_end'}
        omitReplyingTo={mainQuibOmitReplyingTo}
        omitReplyingToPostfix
        includeReason={meta?.includeReason}
        showChannelTags={showChannelTag}
        isPinned={pinned}
        topHat={meta?.topHat}
      />
      {reply?.parentHash && !isDirectReply && (
        <ShowMore quibHash={quib.threadHash} otherParticipants={otherParticipants} />
      )}
      {reply && !pinned && (
        <Quib
          quib={reply}
          threadPosition="end_disconnected"
          omitReplyingTo={isDirectReply}
          omitReplyingToPostfix
          showChannelTags={false}
          enforceSlimUrlEmbedRender
          showMemberBadge={reply.author.zun !== quib.author.zun}
        />
      )}
    </>
  );
};
