/*
 * Combines an author's picture with a press that opens the profile and a badge that follows the
 * author. The picture itself gets no user to follow, so the badge comes from the wrapper here and
 * not from Avatar.
 */
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import type { UserRecord } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { usePush } from '@/routing/useNavigationMethods';
import { useUserLinkHelpers } from '@/state/UserLinkHelpers';
import { resolveUsernameShort } from '@/utilities/userNames';
import { Avatar } from './Avatar';
import { AvatarWithGradientBorder } from './AvatarWithGradientBorder';
import { WithFollowBadge } from './FollowBadge';
import { defaultThumbnailDiameter } from './imageAddresses';

type QuibAvatarProps = {
  user: UserRecord;
  avatarDiameter?: number;
  disabled?: boolean;
  shouldFadeIn?: boolean;
  isHighlighted?: boolean;
};

/** The author's avatar, which opens their profile. */
export const QuibAvatar = ({
  user,
  avatarDiameter = defaultThumbnailDiameter,
  disabled,
  shouldFadeIn,
  isHighlighted,
}: QuibAvatarProps) => {
  const { shouldLinkToUser } = useUserLinkHelpers();
  const trackQuibClick = useTrackQuibClick();
  const push = usePush();

  // Users with this flag get the gradient ring. A missing profile counts as no ring.
  const hasRing = user.profile?.earlyWalletAdopter;
  const Picture = hasRing ? AvatarWithGradientBorder : Avatar;
  const picture = <Picture pfpUrl={user.pfp?.url} diameter={avatarDiameter} shouldFadeIn={shouldFadeIn} />;
  // Leaves out the press and the badge, not just the navigation.
  if (disabled) return picture;

  const openProfile = () => {
    trackQuibClick({ type: QuibClickType.Author });
    push('User', { zun: user.zun, username: user.username });
  };
  const avatar = !shouldLinkToUser(user) ? (
    picture
  ) : (
    <Press
      accessibilityLabel={resolveUsernameShort(user)}
      style={{ height: avatarDiameter }}
      onPress={openProfile}
    >
      {picture}
    </Press>
  );
  // The badge surrounds the Press as a sibling, so tapping the plus doesn't open the profile too.
  // With a ring the user is withheld, which drops the badge but keeps the same wrapper.
  return (
    <WithFollowBadge
      user={hasRing ? undefined : user}
      diameter={avatarDiameter}
      isHighlighted={isHighlighted}
    >
      {avatar}
    </WithFollowBadge>
  );
};
