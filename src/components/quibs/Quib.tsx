/*
 * Renders one quib, either as a feed row or as the focused quib of a thread. `Quib` swaps the
 * given record for the cached one, shows a notice if it is deleted, and otherwise wraps the
 * content in a provider that turns link events into quib clicks. Below that, the avatar, author
 * line, menu, content and "show more" row are built once as pieces, and one of two layouts places
 * them. The body hook runs above the text and the action bar because both use its result.
 */
import { memo, type ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { EventingProvider, type StatsigEvent } from '@/analytics/EventingProvider';
import { StatsigAction } from '@/analytics/events';
import { type QuibClick, QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import { useGloballyCachedQuib } from '@/api/quibs/quibs';
import type { IncludeReason, TopHat } from '@/api/records/FeedItem';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { Avatar } from '@/components/images/Avatar';
import { QuibAvatar } from '@/components/images/QuibAvatar';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Box } from '@/platform/Box';
import { QuibLinkHelpersProvider } from '@/state/QuibLinkHelpers';
import { QuibActionsBar } from './actions/QuibActionsBar';
import { FeedQuibBody } from './body/FeedQuibBody';
import { QuibBody } from './body/QuibBody';
import { QuibReplyingTo } from './body/QuibReplyingTo';
import { useQuibBody } from './body/useQuibBody';
import { DeletedQuib } from './DeletedQuib';
import { FeedItemTopHat } from './frame/FeedItemTopHat';
import { NoLongerInChannel } from './frame/NoLongerInChannel';
import { QuibContainer } from './frame/QuibContainer';
import { QuibDetails } from './frame/QuibDetails';
import { QuibUsernameAndTimestamp } from './header/QuibUsernameAndTimestamp';
import { shouldShowQuibReplyingTo } from './layout';
import { MoreActionsButton } from './more/MoreActionsButton';
import { QuibThreadLine } from './thread/QuibThreadLine';
import { ShowMore } from './thread/ShowMore';
import { isIndented, type ThreadPosition } from './thread/threadLine';

export type QuibProps = {
  /**
   * Serves as the fallback for the cache lookup; the components below `Quib` receive the looked-up
   * version instead.
   */
  quib: QuibRecord;
  /** The quib that a thread screen is about. */
  isFocusedQuib?: boolean;
  hideActions?: boolean;
  /**
   * On unless set to false, and without effect on a focused quib, which isn't truncated.
   */
  truncateQuibText?: boolean;
  omitReplyingTo?: boolean;
  /**
   * Defaults to true, unlike `omitReplyingTo`, so the postfix appears only if a caller passes
   * false.
   */
  omitReplyingToPostfix?: boolean;
  prefixReplyingToWithYou?: boolean;
  showQuibTextInReplyLabel?: boolean;
  parentQuibText?: string;
  omitMenuActions?: boolean;
  shouldFadeInImages?: boolean;
  /** Shows a row under the quib that opens or loads the omitted part of its thread. */
  showMoreInfo?: { hash: string; onPress?: () => unknown };
  threadPosition?: ThreadPosition;
  showChannelTags?: boolean;
  /**
   * In a feed row it also goes to the top hat and the thread line, so that they can follow the
   * avatar's size.
   */
  avatarDiameter?: number;
  /** Pinned in its channel. */
  isPinned?: boolean;
  includeReason?: IncludeReason;
  enforceSlimUrlEmbedRender?: boolean;
  /**
   * Has an effect only on the focused quib, where it adds a notice under the details.
   */
  channelDisallowed?: boolean;
  /**
   * Necessary but not sufficient: the author must also have a role in the channel.
   */
  showMemberBadge?: boolean;
  hideTimestamp?: boolean;
  isHighlighted?: boolean;
  hideBottomBorder?: boolean;
  topHat?: TopHat;
};

/**
 * Link events that have a quib-specific counterpart. The record is partial, so looking up another
 * action gives undefined, which `toQuibClick` takes as the signal to pass the event on unchanged.
 */
const clickOfLink: Partial<Record<StatsigEvent['action'], QuibClick>> = {
  [StatsigAction.ClickGenericMention]: QuibClickType.Mention,
  [StatsigAction.ClickGenericChannelMention]: QuibClickType.ChannelMention,
  [StatsigAction.ClickGenericIntLink]: QuibClickType.IntLink,
  [StatsigAction.ClickGenericExtLink]: QuibClickType.ExtLink,
};

const isMember = ({ channel }: QuibRecord) => {
  const role = channel?.authorContext?.role;
  // A missing channel, author context or role counts as no membership, as does the role 'none';
  // any other role gives true.
  return !!role && role !== 'none';
};

/**
 * The parts that both layouts arrange. A part that doesn't apply is false or undefined, so a
 * layout can test it as well as render it.
 */
type Pieces = {
  avatar: ReactNode;
  authorLine: ReactNode;
  menu: ReactNode;
  content: ReactNode;
  showMore: ReactNode;
};

type LayoutProps = QuibProps & { pieces: Pieces };

/**
 * Positions in which the "show more" row gets a margin below it. The element type includes
 * undefined so that `includes` accepts a quib without a thread position; such a quib gets no
 * margin.
 */
const showMoreGaps: readonly (ThreadPosition | undefined)[] = [
  'angled_continuous_with_show_more',
  'middle_with_show_more',
];

/**
 * Chooses between the full text and the feed version that can be truncated. It receives `body`
 * instead of calling the hook itself, so that expanding the text changes the same state that
 * `QuibBodyContent` reads.
 */
const QuibText = ({ quib, ...props }: QuibProps & { body: ReturnType<typeof useQuibBody> }) => {
  const { body, isFocusedQuib = false, truncateQuibText = true } = props;
  const { quibText, bodyWithLinks, quibAttachment, isTruncatedQuibText, setTruncateDisabled } = body;
  // The key remounts the full body when the hash changes, so no state carries over from one quib
  // to another. In the feed version, "show more" disables truncation through the shared hook
  // state.
  return isFocusedQuib || !truncateQuibText ? (
    <QuibBody
      key={quib.hash}
      bodyWithLinks={bodyWithLinks}
      quibAttachment={quibAttachment}
      isFocusedQuib={isFocusedQuib}
    />
  ) : (
    <FeedQuibBody
      quibHash={quib.hash}
      quibText={quibText}
      bodyWithLinks={bodyWithLinks}
      quibAttachment={quibAttachment}
      isTruncatedQuibText={isTruncatedQuibText}
      onShowMorePress={() => setTruncateDisabled(true)}
    />
  );
};

/**
 * Stacks the reply label, text, action bar and focused details. With the actions hidden, a spacer
 * of fixed height takes the place of the bar.
 */
const QuibBodyContent = (props: QuibProps) => {
  const {
    quib,
    isFocusedQuib = false,
    hideActions = false,
    omitReplyingTo = false,
    omitReplyingToPostfix = true,
  } = props;
  // Unset flags get their defaults here, as the hook receives plain values. `QuibText` applies the
  // same default of true to `truncateQuibText`; change both together, or the hook and the chosen
  // component would disagree.
  const body = useQuibBody({
    quib,
    shouldFadeInImages: props.shouldFadeInImages ?? true,
    isFocusedQuib,
    truncateQuibText: props.truncateQuibText ?? true,
    enforceSlimUrlEmbedRender: props.enforceSlimUrlEmbedRender,
  });
  // Absent counts become 0. A focused quib hides them in the action bar and shows likes and
  // requibs in `QuibDetails` instead.
  const counts = {
    likes: quib.reactions?.count ?? 0,
    requibs: quib.requibs?.count ?? 0,
    replies: quib.replies?.count ?? 0,
  };
  return (
    <>
      {shouldShowQuibReplyingTo({ quib, isFocusedQuib, omitReplyingTo }) && (
        <QuibReplyingTo
          quib={quib}
          omitReplyingToPostfix={omitReplyingToPostfix}
          prefixReplyingToWithYou={props.prefixReplyingToWithYou}
          showQuibText={props.showQuibTextInReplyLabel}
          parentQuibText={props.parentQuibText}
        />
      )}
      <QuibText {...props} body={body} />
      {hideActions ? (
        <Box style={styles.withoutActions} />
      ) : (
        <QuibActionsBar
          quib={quib}
          likeIcon={body.likeIcon}
          likeCount={counts.likes}
          requibCount={counts.requibs}
          replyCount={counts.replies}
          hideCounts={isFocusedQuib}
          isFocusedQuib={isFocusedQuib}
        />
      )}
      {isFocusedQuib && (
        <QuibDetails
          hash={quib.hash}
          reactionCount={counts.likes}
          requibCount={counts.requibs}
          quoteCount={quib.quoteCount ?? 0}
          zintsTipped={quib.zintsTipped ?? 0}
          viewCount={quib.viewCount}
        />
      )}
      {isFocusedQuib && props.channelDisallowed && <NoLongerInChannel />}
    </>
  );
};

/**
 * Places the avatar beside a column that holds the author line and the content, with the top hat
 * above and "show more" below the row.
 */
const QuibContentFeed = ({ quib, pieces, ...props }: LayoutProps) => {
  const { colors } = useTheme();
  const { threadPosition, avatarDiameter, isHighlighted } = props;
  // The menu is positioned absolutely and takes no room in the row. If there is no author line but
  // there is a menu, a spacer keeps the content from starting underneath it; with neither, the
  // content starts at the top.
  return (
    <QuibContainer quib={quib} threadPosition={threadPosition} hideBottomBorder={props.hideBottomBorder}>
      <FeedItemTopHat
        avatarDiameter={avatarDiameter}
        isPinnedToChannel={props.isPinned}
        isPinnedToProfile={quib.pinned}
        topHat={props.topHat}
      />
      <Box
        style={[
          styles.row,
          isIndented(threadPosition) && styles.indented,
          isHighlighted && { backgroundColor: colors.bgQuibHighlight },
        ]}
      >
        <QuibThreadLine threadPosition={threadPosition} diameterOverride={avatarDiameter} />
        {pieces.avatar}
        <Box style={styles.column}>
          {pieces.authorLine || (pieces.menu && <Box style={styles.besideMenu} />)}
          {pieces.content}
        </Box>
        {pieces.menu}
      </Box>
      {pieces.showMore}
    </QuibContainer>
  );
};

/**
 * Puts the avatar, author line and menu in a header and the content beneath it, so the text spans
 * the full width rather than a column beside the avatar.
 */
const QuibContentFocused = ({ quib, pieces, ...props }: LayoutProps) => {
  // The first quib of a thread has its own hash as `threadHash`. With hash '0x2' and threadHash
  // '0x1' this is true, and a line is drawn in the header towards the quib above.
  const isReply = quib.threadHash !== quib.hash;
  return (
    <QuibLinkHelpersProvider screenQuibHash={quib.hash}>
      <QuibContainer
        quib={quib}
        isFocusedQuib
        threadPosition={props.threadPosition}
        hideBottomBorder={props.hideBottomBorder}
      >
        <Box style={styles.focusedHeader}>
          {isReply && <QuibThreadLine threadPosition="top_root" />}
          {pieces.avatar}
          {pieces.authorLine}
          <Box style={styles.focusedMenu}>{pieces.menu}</Box>
        </Box>
        <Box style={styles.focusedContent}>{pieces.content}</Box>
        {pieces.showMore}
      </QuibContainer>
    </QuibLinkHelpersProvider>
  );
};

/**
 * Builds the pieces from the quib and its display flags, then hands them to the layout that fits.
 */
const QuibContentForFeedOrFocused = (props: QuibProps) => {
  const { quib, isFocusedQuib = false, avatarDiameter, isHighlighted, showMoreInfo } = props;
  const { shouldFadeInImages = true, showChannelTags = true, showMemberBadge = false } = props;
  const { author, channel } = quib;
  // Such a quib gets the plain `Avatar` and no author line, so its name, timestamp, member badge
  // and channel tag are absent as well.
  const isEmbedOnly = quib.quibType === 'root-embed';
  // The menu gets its absolute corner position only in a feed row; in the focused header it takes
  // part in the row's layout. `isBesideMenu` tells the author line whether a menu is rendered, so
  // it must keep following `omitMenuActions`.
  const pieces: Pieces = {
    avatar: isEmbedOnly ? (
      <Avatar
        diameter={avatarDiameter}
        pfpUrl={author.pfp?.url}
        allowFollowingUser={author}
        shouldFadeIn={shouldFadeInImages}
        isHighlighted={isHighlighted}
      />
    ) : (
      <QuibAvatar
        avatarDiameter={avatarDiameter}
        user={author}
        shouldFadeIn={shouldFadeInImages}
        isHighlighted={isHighlighted}
      />
    ),
    authorLine: !isEmbedOnly && (
      <QuibUsernameAndTimestamp
        zun={author.zun}
        username={author.username}
        timestamp={quib.timestamp}
        isFocusedQuib={isFocusedQuib}
        showMemberBadge={showMemberBadge && isMember(quib)}
        channel={showChannelTags ? channel : undefined}
        hideTimestamp={props.hideTimestamp}
        isBesideMenu={!props.omitMenuActions}
      />
    ),
    menu: !props.omitMenuActions && (
      <MoreActionsButton
        quib={quib}
        isPinned={props.isPinned}
        includeReason={props.includeReason}
        style={!isFocusedQuib && styles.menu}
      />
    ),
    content: <QuibBodyContent {...props} />,
    showMore: showMoreInfo && (
      <Box style={showMoreGaps.includes(props.threadPosition) && styles.showMoreGap}>
        <ShowMore quibHash={showMoreInfo.hash} onPress={showMoreInfo.onPress} otherParticipants={none} />
      </Box>
    ),
  };
  // The layouts are different component types, so switching `isFocusedQuib` on a mounted quib
  // remounts its content and drops local state such as an expanded text.
  const Layout = isFocusedQuib ? QuibContentFocused : QuibContentFeed;
  return <Layout {...props} pieces={pieces} />;
};

/**
 * A shared constant, because an inline `[]` would be a new prop value on each render. It may stand
 * below its use, since it is read only when a quib renders.
 */
const none: readonly never[] = [];

/**
 * A quib, as a list row or the head of a thread, rendered from its latest cached version. Memoized because
 * lists re-render all their rows when one changes.
 */
export const Quib = memo((props: QuibProps) => {
  // Memoization compares only props, but this hook still re-renders the row when the cached quib
  // changes. That is how a like or a deletion reaches every row with the same hash, even if the
  // list passes the same props again.
  const quib = useGloballyCachedQuib({ fallback: props.quib });
  const trackQuibClick = useTrackQuibClick();
  // Must stay below the hooks: a quib can become deleted while mounted, and returning before a
  // hook would change the number of hooks between renders.
  if (quib.deleted) return <DeletedQuib />;

  const { hash, channel } = quib;
  // Reports link clicks in the text as clicks on this quib.
  const toQuibClick = (event: StatsigEvent) => {
    // A press on a mention arrives as `ClickGenericMention` and gives `QuibClickType.Mention`,
    // which is then tracked with this quib's hash and channel.
    const type = clickOfLink[event.action];
    if (!type) return event;
    trackQuibClick({ type, quibHash: hash, quibChannel: channel?.key });
    // Returning nothing drops the generic event, so that one press isn't counted twice.
    return undefined;
  };
  // `quib` comes after the spread on purpose: it overrides the record in `props`, which may be
  // older than the cached one.
  return (
    <EventingProvider quibHash={hash} quibChannel={channel?.key} processStatsigEvent={toQuibClick}>
      <QuibContentForFeedOrFocused {...props} quib={quib} />
    </EventingProvider>
  );
});

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: sizes.s2, paddingHorizontal: sizes.s3, paddingTop: sizes.s3 },
  indented: { marginLeft: sizes.s10 },
  column: { flex: 1 },
  // Reserves the corner for the menu button, even without an author line.
  besideMenu: { height: 24 },
  menu: { position: 'absolute', top: 5, right: 2 },
  focusedHeader: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s2,
    paddingHorizontal: sizes.s3,
    paddingTop: sizes.s3,
    paddingBottom: 10,
  },
  // Aligns the menu icon with the last button of the action bar.
  focusedMenu: { marginLeft: 'auto', marginRight: -10 },
  focusedContent: { paddingHorizontal: sizes.s3 },
  withoutActions: { height: 12 },
  showMoreGap: { marginBottom: sizes.s2 },
});
