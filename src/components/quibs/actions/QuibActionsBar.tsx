import { StyleSheet, View } from 'react-native';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { ExternalQuibActions } from './ExternalQuibActions';
import { Likes } from './Likes';
import type { LikeIcon } from './likeIconType';
import { Replies } from './Replies';
import { Requibs } from './Requibs';
import { Share } from './Share';

/** The buttons under a quib; a touch between them is one on the quib. */
export const QuibActionsBar = ({
  quib,
  likeIcon,
  likeCount,
  replyCount,
  requibCount,
  hideCounts = false,
  isFocusedQuib = false,
}: {
  quib: QuibRecord;
  likeIcon: LikeIcon;
  likeCount: number;
  replyCount: number;
  requibCount: number;
  hideCounts?: boolean;
  isFocusedQuib?: boolean;
}) => {
  const { requib = false, reacted = false } = quib.viewerContext ?? {};
  const withoutCounts = (
    <>
      <ExternalQuibActions quib={quib} />
      <Share quib={quib} />
    </>
  );
  return (
    <View style={styles.bar}>
      <Replies quib={quib} count={replyCount} hideCounts={hideCounts} />
      <Requibs quib={quib} requibbed={requib} count={requibCount} hideCounts={hideCounts} />
      <Likes quib={quib} likeIcon={likeIcon} reacted={reacted} count={likeCount} hideCounts={hideCounts} />
      {isFocusedQuib ? withoutCounts : <View style={styles.apart}>{withoutCounts}</View>}
    </View>
  );
};

const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', columnGap: 12 },
  apart: { flexDirection: 'row', columnGap: 28, marginLeft: 'auto' },
});
