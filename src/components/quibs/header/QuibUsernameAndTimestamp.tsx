/*
 * Draws the author line of a quib in one of two layouts. The focused layout puts name and age in
 * one text with an optional member badge below; the other is a single row of name, badge, channel
 * tag and age. Both share the same name, age text and handler for opening the author. The age is
 * text that refreshes over time, and an empty string stands for no age. Taps on the author and on
 * the channel are tracked separately before they navigate.
 */
import { StyleSheet } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { RowText } from '@/components/text/RowText';
import { Text } from '@/components/text/Text';
import { TextWithPress } from '@/components/text/TextWithPress';
import { useQuibBodyTextStyle } from '@/components/text/useQuibBodyTextStyle';
import { hitSlopXs } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Box } from '@/platform/Box';
import { clippedLine } from '@/platform/clipped';
import { useNavigateToFeed, usePush } from '@/routing/useNavigationMethods';
import { useUserAppContext } from '@/state/UserAppContext';
import { useUserLinkHelpers } from '@/state/UserLinkHelpers';
import { resolveUsernameShort } from '@/utilities/userNames';
import { useTimeText } from '@/utilities/useTimeText';
import { Badge, IconBadge } from './Badge';
import { ChannelTagPressable, type ChannelTagVariant, channelTagTextColor } from './ChannelTagPressable';
import { formatTimeAgo } from './formatTimeAgo';
import { TwoPeopleIcon } from './icons';

type AuthorLineProps = {
  zun: number;
  username?: string;
  timestamp: number;
  showMemberBadge?: boolean;
  isFocusedQuib?: boolean;
  channel?: Pick<ChannelRecord, 'key' | 'imageUrl'>;
  variant?: ChannelTagVariant;
  hideTimestamp?: boolean;
  /** Keeps the end of the line clear for a list row's menu button. */
  isBesideMenu?: boolean;
};

/**
 * Returns a handler instead of navigating at once, so both layouts can attach the same one to the
 * name.
 */
const useOpenAuthor = ({ zun, username }: Pick<AuthorLineProps, 'zun' | 'username'>) => {
  const push = usePush();
  const trackQuibClick = useTrackQuibClick();
  const { shouldLinkToUser } = useUserLinkHelpers();
  return () => {
    // Leaves before tracking, so a tap on an author who shouldn't be linked is neither counted nor
    // followed.
    if (!shouldLinkToUser({ zun })) return;
    trackQuibClick({ type: QuibClickType.Author });
    push('User', { zun, username });
  };
};

/**
 * Adds the word "in" and the tag as siblings in a fragment, so they become direct items of the
 * author's row and share its gap and shrinking.
 */
const ChannelOfQuib = ({
  channel,
  variant,
}: Pick<AuthorLineProps, 'variant'> & {
  channel: Pick<ChannelRecord, 'key' | 'imageUrl'>;
}) => {
  const { dark } = useTheme();
  const textStyle = useQuibBodyTextStyle();
  const navigateToFeed = useNavigateToFeed();
  const { trackEvent } = useAnalytics();
  return (
    <>
      <RowText style={[textStyle, { color: channelTagTextColor(dark) }]}>in</RowText>
      <ChannelTagPressable
        size="feed"
        channel={channel}
        variant={variant}
        hitSlop={hitSlopXs}
        onPress={() => {
          // The channel's key doubles as the feed key, both for the event and for the navigation.
          trackEvent(MobileAmpEvent.PressChannelNavQuibTag, { feedKey: channel.key });
          navigateToFeed(channel.key);
        }}
      />
    </>
  );
};

/** Who posted a quib, where, and how long ago. */
export const QuibUsernameAndTimestamp = ({
  zun,
  username,
  timestamp,
  showMemberBadge = false,
  isFocusedQuib = false,
  channel,
  variant,
  hideTimestamp = false,
  isBesideMenu = false,
}: AuthorLineProps) => {
  const { dark, colors } = useTheme();
  const textStyle = useQuibBodyTextStyle(isFocusedQuib);
  const openAuthor = useOpenAuthor({ zun, username });
  const { newUserStatus } = useUserAppContext();

  // The age is also hidden while the new user's status asks for the follows banner.
  const hasAge = !hideTimestamp && !newUserStatus?.showFollowsBanner;
  // The hook has to run on each render, so a hidden age is expressed as an empty string inside the
  // callback and not by skipping the call.
  const age = useTimeText(() => (hasAge ? formatTimeAgo(timestamp) : ''));
  const name = resolveUsernameShort({ zun, username });
  const ageStyle = [textStyle, { color: colors.textFaint }];

  // This layout doesn't use the channel, the variant or the space for the menu; those affect the
  // row below only.
  if (isFocusedQuib) {
    // Name and age form one text that is shortened in the middle, so the age at its end stays
    // readable beside a long name.
    return (
      <Box style={styles.focused}>
        <Text style={ageStyle} numberOfLines={1} ellipsizeMode="middle">
          <TextWithPress style={[textStyle, styles.name, { color: colors.textDefault }]} onPress={openAuthor}>
            {name}
          </TextWithPress>{' '}
          {age}
        </Text>
        {showMemberBadge && (
          <Box style={styles.memberBadge}>
            <Badge size="xs" color="secondary" label="Member" Icon={SmallTwoPeopleIcon} />
          </Box>
        )}
      </Box>
    );
  }

  const nameColor = dark ? colors.textLight : colors.textDark;
  // When space runs short, the channel tag gives way first: its shrink factor is 10,000 against 1
  // for the name, down to the tag's minimum width of 44. An empty age adds no element, so it
  // leaves no stray gap.
  return (
    <Box style={isBesideMenu ? [styles.line, styles.besideMenu] : styles.line}>
      <TextWithPress
        style={[textStyle, styles.name, { color: nameColor }]}
        numberOfLines={1}
        onPress={openAuthor}
      >
        {name}
      </TextWithPress>
      {showMemberBadge && <IconBadge size="xs" color="secondary" Icon={TwoPeopleIcon} />}
      {channel && <ChannelOfQuib channel={channel} variant={variant} />}
      {!!age && <RowText style={ageStyle}>{age}</RowText>}
    </Box>
  );
};

/**
 * Badge passes a size of 12, which is ignored here in favour of 11. The constant may stand below
 * the component because it is read when rendering, after the module has loaded.
 */
const SmallTwoPeopleIcon = ({ color }: Parameters<typeof TwoPeopleIcon>[0]) => (
  <TwoPeopleIcon size={11} color={color} />
);

/**
 * The name can shrink within the row, while besideMenu narrows the row itself from its right end.
 */
const styles = StyleSheet.create({
  line: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s1,
    minHeight: 22,
    marginBottom: 2,
    ...clippedLine,
  },
  besideMenu: { marginRight: sizes.s6 },
  name: { flexShrink: 1, fontWeight: '600' },
  focused: { flex: 1 },
  memberBadge: { alignSelf: 'flex-start', marginTop: sizes.s1 },
});
