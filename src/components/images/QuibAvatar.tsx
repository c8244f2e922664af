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
  allowQuickFollows?: boolean;
  useSimplerRemoteImageBase?: boolean;
  userQuality?: unknown;
};

/** The author's avatar, which opens their profile. */
export const QuibAvatar = ({
  user,
  avatarDiameter = defaultThumbnailDiameter,
  disabled,
  shouldFadeIn,
  isHighlighted,
  allowQuickFollows,
  useSimplerRemoteImageBase,
}: QuibAvatarProps) => {
  const { shouldLinkToUser } = useUserLinkHelpers();
  const trackQuibClick = useTrackQuibClick();
  const push = usePush();

  const hasRing = user.profile?.earlyWalletAdopter;
  const Picture = hasRing ? AvatarWithGradientBorder : Avatar;
  const picture = (
    <Picture
      pfpUrl={user.pfp?.url}
      diameter={avatarDiameter}
      shouldFadeIn={shouldFadeIn}
      useSimplerRemoteImageBase={useSimplerRemoteImageBase}
    />
  );
  if (disabled) return picture;

  const openProfile = () => {
    trackQuibClick({ type: QuibClickType.Author });
    push('User', { zun: user.zun, username: user.username });
  };
  const avatar =
    allowQuickFollows || !shouldLinkToUser(user) ? (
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
  if (useSimplerRemoteImageBase) return avatar;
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
