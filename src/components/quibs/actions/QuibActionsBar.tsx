/*
 * Lays out the row of buttons under a quib: reply, requib and like, which can show counts, then
 * external actions and share. The counts and the like icon come in as props, while the viewer's
 * own requib and like are read from the quib.
 */
import { StyleSheet } from 'react-native';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { sizes } from '@/components/theme/sizes';
import { Box } from '@/platform/Box';
import { ExternalQuibActions } from './ExternalQuibActions';
import { Likes } from './Likes';
import type { LikeIcon } from './likeIconType';
import { Replies } from './Replies';
import { Requibs } from './Requibs';
import { Share } from './Share';

/** The buttons under a quib; a tap between them counts as a tap on the quib. */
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
  // Without a viewer context, the quib counts as neither requibbed nor liked.
  const { requib = false, reacted = false } = quib.viewerContext ?? {};
  const counted = (
    <>
      <Replies quib={quib} count={replyCount} hideCounts={hideCounts} />
      <Requibs quib={quib} requibbed={requib} count={requibCount} hideCounts={hideCounts} />
      <Likes quib={quib} likeIcon={likeIcon} reacted={reacted} count={likeCount} hideCounts={hideCounts} />
    </>
  );
  const others = (
    <>
      <ExternalQuibActions quib={quib} />
      <Share quib={quib} />
    </>
  );
  // For the focused quib the five buttons are direct children of the bar, so `space-between`
  // spreads them evenly; otherwise it only pushes the two groups apart.
  return (
    <Box style={styles.bar}>
      {isFocusedQuib ? counted : <Box style={styles.counted}>{counted}</Box>}
      {isFocusedQuib ? others : <Box style={styles.others}>{others}</Box>}
    </Box>
  );
};

/**
 * With counts, a button takes up 82 - 12 = 70 after its negative margins, so three fill 210 of the
 * 236 and leave two gaps of 13.
 */
const styles = StyleSheet.create({
  bar: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', columnGap: sizes.s1 },
  // On narrow phones the gaps shrink first, then the space for the counts.
  counted: { flexDirection: 'row', justifyContent: 'space-between', width: 236, flexShrink: 1 },
  others: { flexDirection: 'row', columnGap: sizes.s7 },
});
