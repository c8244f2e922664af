/*
 * Draws the small label above a quib in a list, such as a pin or the people who liked it. The main
 * component combines the pin flags with the name of the current route, and falls back to the
 * interaction data when no pin applies. Both results go through the same container, which takes
 * either a ready string or children. For interactions, the parts from topHatText are rendered in
 * order, strings as they are and users as names.
 */
import { NavigationRouteContext } from '@react-navigation/native';
import { type ReactNode, use } from 'react';
import { StyleSheet } from 'react-native';
import { useCurrentUser } from '@/account/signedIn';
import type { TopHat } from '@/api/records/FeedItem';
import { Octicons } from '@/components/glyphs/glyphSets';
import { defaultThumbnailDiameter } from '@/components/images/imageAddresses';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Box } from '@/platform/Box';
import { resolveUsernameShort } from '@/utilities/userNames';
import { CommentFillIcon } from '../header/icons';
import { topHatText } from './topHatText';

/**
 * The layout of a label above a quib: the icon aligns with the avatar's right edge, the label with the text.
 */
export const FeedItemTopHatContainer = ({
  avatarDiameter = defaultThumbnailDiameter,
  icon,
  text,
  children,
}: {
  avatarDiameter?: number;
  icon?: ReactNode;
  /**
   * Takes precedence over children; an empty string falls through to them.
   */
  text?: string;
  children?: ReactNode;
}) => (
  <Box style={styles.container}>
    <Box style={[styles.icon, { width: avatarDiameter }]}>{icon}</Box>
    {text ? (
      <Text2 size="sm" color="faint" numberOfLines={1} style={styles.text}>
        {text}
      </Text2>
    ) : (
      children
    )}
  </Box>
);

const UserMinimalMention = ({ user }: { user: TopHat['actor1'] }) => {
  // Without a signed-in user this is undefined, so the comparison fails and the username is shown.
  const viewerZun = useCurrentUser()?.zun;
  return (
    <Text2 size="sm" color="faint" weight="semibold" numberOfLines={1}>
      {user.zun === viewerZun ? 'You' : resolveUsernameShort(user)}
    </Text2>
  );
};

const InteractionIcon = ({ interactionType }: Pick<TopHat, 'interactionType'>) => {
  const { colors } = useTheme();
  switch (interactionType) {
    case 'like':
      return <Octicons name="heart-fill" size={14} color={colors.textFaint} />;
    case 'requib':
      return <Octicons name="sync" size={14} color={colors.textFaint} />;
    case 'reply':
      return <CommentFillIcon size={14} color={colors.textFaint} />;
    // An unknown type has no icon, but the container still reserves the icon's column, so the
    // label stays aligned.
    default:
      return null;
  }
};

/**
 * Route names on which a pin is shown. They must match the navigator's names exactly, or the pin
 * silently disappears there.
 */
const pinnedToChannelOn = ['Quib', 'FeedPreview', 'Channel', 'Feed'];
const pinnedToProfileOn = ['User', 'CurrentUser'];

/** Why the quib is in this list: it is pinned, or other users interacted with it. */
export const FeedItemTopHat = ({
  isPinnedToChannel = false,
  isPinnedToProfile = false,
  topHat,
  avatarDiameter,
}: {
  isPinnedToChannel?: boolean;
  isPinnedToProfile?: boolean;
  topHat?: TopHat;
  avatarDiameter?: number;
}) => {
  const { colors } = useTheme();
  // Reading the context directly gives undefined outside a screen, where useRoute would throw. The
  // empty name then matches neither list.
  const name = use(NavigationRouteContext)?.name ?? '';
  const isPinned =
    (isPinnedToChannel && pinnedToChannelOn.includes(name)) ||
    (isPinnedToProfile && pinnedToProfileOn.includes(name));
  // A pin hides the interactions. A quib pinned to a channel but shown on 'User' gets past this
  // and can still show who liked it.
  if (isPinned) {
    return (
      <FeedItemTopHatContainer
        avatarDiameter={avatarDiameter}
        icon={<Octicons name="pin" size={13} color={colors.textFaint} />}
        text="Pinned"
      />
    );
  }
  if (topHat?.type !== 'interactions') return null;
  return (
    <FeedItemTopHatContainer
      avatarDiameter={avatarDiameter}
      icon={<InteractionIcon interactionType={topHat.interactionType} />}
    >
      <Text2 size="sm" color="faint" numberOfLines={1} style={styles.text}>
        {topHatText(topHat).map(part =>
          typeof part === 'string' ? part : <UserMinimalMention key={part.zun} user={part} />,
        )}
      </Text2>
    </FeedItemTopHatContainer>
  );
};

const styles = StyleSheet.create({
  container: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s2,
    paddingTop: 10,
    paddingHorizontal: sizes.s3,
    marginBottom: -6,
  },
  icon: { alignItems: 'flex-end' },
  text: { flexShrink: 1 },
});
