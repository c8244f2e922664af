/*
 * Provides two follow buttons that share one hook for toggling, tracking and the disabled state.
 * They differ in where the follow state comes from: FollowButton trusts its isViewerFollowing
 * prop, while FollowButtonV2 looks the user up in the global cache. A press passes the state shown
 * at that moment to the hook, which asks useChangeFollow for the opposite. Neither button appears
 * for the viewer's own user.
 */
import { type StyleProp, type TextStyle, View, type ViewStyle } from 'react-native';
import { useCurrentUser } from '@/account/signedIn';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent, StatsigAction } from '@/analytics/events';
import type { UserRecord } from '@/api/records/UserRecord';
import { useGloballyCachedUser } from '@/api/users/users';
import { Button } from '@/components/buttons/Button';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import type { ControlGuard } from '@/components/buttons/useTapGuard';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useUserAppContext } from '@/state/UserAppContext';
import { resolveUsernameShort } from '@/utilities/userNames';
import { useChangeFollow, useExplainDisabledFollow } from './useChangeFollow';

/** A follow button's press handler and disabled state. */
const useFollowToggle = (user: UserRecord, isFollowing: boolean) => {
  const { disableFollow } = useUserAppContext();
  const changeFollow = useChangeFollow();
  const { trackEvent, trackStatsigEvent } = useTrackEvent();
  // disableFollow blocks new follows only; someone already followed can still be unfollowed. The
  // buttons spread everything except toggle into their props, so a field added here reaches the
  // button component.
  return {
    disabled: !isFollowing && disableFollow,
    onDisabledPress: useExplainDisabledFollow(user),
    // The first event records the press and goes out before the outcome is known, with "is remove"
    // true for an unfollow. The Statsig event counts follows that worked: it is skipped after an
    // unfollow and after an attempt that changeFollow reports as failed. isFollowing is the value
    // from the render that created this function, so it still means the state before the change.
    toggle: async () => {
      trackEvent(SharedAmpEvent.FollowUser, { 'is remove': isFollowing });
      const hasWorked = await changeFollow(user, !isFollowing);
      if (hasWorked && !isFollowing)
        trackStatsigEvent({ action: StatsigAction.ClickUserFollow, user: String(user.zun) });
    },
  };
};

type FollowButtonProps = {
  followee: UserRecord;
  isViewerFollowing?: boolean;
  followText?: string;
  /** Icon only; hidden once the viewer follows. */
  slim?: boolean;
  style?: StyleProp<ViewStyle>;
  textStyle?: StyleProp<TextStyle>;
  /** Runs after each attempt, whether it worked or not. */
  onPress?: () => void;
};

export const FollowButton = ({
  followee,
  isViewerFollowing = false,
  followText = 'Follow',
  slim = false,
  style,
  textStyle,
  onPress,
}: FollowButtonProps) => {
  const viewer = useCurrentUser();
  const { toggle, ...whenDisabled } = useFollowToggle(followee, isViewerFollowing);
  const { run: press, isBusy } = useAsyncAction(
    async () => {
      await toggle();
      onPress?.();
    },
    { key: followee.zun },
  );
  // This return must stay below the hooks, since React needs the same hooks in the same order on
  // every render, and a slim button starts returning null once the follow succeeds.
  if (viewer?.zun === followee.zun || (slim && isViewerFollowing)) return null;

  // A slim button has no visible title, so this text reaches its users only through the
  // accessibility label.
  const title = isViewerFollowing ? 'Following' : followText;
  return (
    <Button
      {...whenDisabled}
      size="xs"
      title={slim ? undefined : title}
      octiconName={slim ? 'person-add' : undefined}
      accessibilityLabel={`${title} ${resolveUsernameShort(followee)}`}
      minWidth={slim ? undefined : 94}
      variant={isViewerFollowing || isBusy || slim ? 'muted' : 'normal'}
      loading={isBusy}
      style={style}
      textStyle={textStyle}
      onPress={press}
    />
  );
};

/**
 * Pairs of variants by presentation and follow state. Each presentation gives "following" a
 * different look from "follow", so the state shows in more than the title.
 */
const variants = {
  standalone: { follow: 'primary', following: 'secondary' },
  list: { follow: 'secondary', following: 'tertiary' },
  search: { follow: 'primary', following: 'tertiary' },
} as const;

export const FollowButtonV2 = ({
  targetUser,
  size = 'normal',
  presentation = 'standalone',
  guard,
}: {
  targetUser: UserRecord;
  size?: 'normal' | 'sm';
  presentation?: keyof typeof variants;
  guard?: ControlGuard;
}) => {
  const viewer = useCurrentUser();
  // targetUser is only the fallback. With the cached record, a follow made elsewhere can show here
  // without the parent passing a new user. A record without viewerContext counts as not followed.
  const user = useGloballyCachedUser({ fallback: targetUser });
  const isFollowing = !!user.viewerContext?.following;
  const { toggle, ...whenDisabled } = useFollowToggle(user, isFollowing);
  if (viewer?.zun === user.zun) return null;

  const title = isFollowing ? 'Following' : 'Follow';
  return (
    <View style={{ minWidth: 102 }}>
      <ButtonV2
        {...whenDisabled}
        title={title}
        accessibilityLabel={`${title} ${resolveUsernameShort(user)}`}
        height={size}
        variant={variants[presentation][isFollowing ? 'following' : 'follow']}
        guard={guard}
        onPress={toggle}
      />
    </View>
  );
};
