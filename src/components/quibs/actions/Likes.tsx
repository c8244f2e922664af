/*
 * Shows the like button of a quib and switches the like on and off. `Likes` derives the label,
 * icon and colors from `reacted`, which it receives as a prop, and a press hands over to
 * `useToggleLike` for the write. The only state kept here decides whether the icon plays its pop
 * animation, which needs both a like made in this row and `reacted` being true.
 */
import { type PropsWithChildren, useState } from 'react';
import Animated from 'react-native-reanimated';
import { QuibReactionType, useTrackQuibReaction } from '@/analytics/quibTracking';
import { useCreateQuibLike, useDeleteQuibLike } from '@/api/quibs/quibActions';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useHaptics } from '@/components/buttons/useHaptics';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useToast } from '@/components/toasts/useToast';
import { trackError } from '@/errors/trackError';
import { oneAtATime } from '@/utilities/oneAtATime';
import { ActionButton } from './ActionButton';
import { AlternativeLikeIcon } from './AlternativeLikeIcon';
import { HeartIcon } from './icons';
import { LikeIcon } from './likeIconType';

/** Shared by all rows, so that a like and an unlike of the same quib can't overlap. */
const changeLike = oneAtATime();

/**
 * `reacted` is the state before the press, so true means that the press removes the like. The
 * write, the tracked event and the failure message all follow from that one value.
 */
const useToggleLike = (quib: QuibRecord, reacted: boolean) => {
  const createQuibLike = useCreateQuibLike();
  const deleteQuibLike = useDeleteQuibLike();
  const trackQuibReaction = useTrackQuibReaction();
  const { triggerImpactAsync } = useHaptics();
  const toast = useToast();

  const { hash, author } = quib;
  const toggle = async () => {
    // Only a like gives haptic feedback, and it is not awaited, so the write doesn't wait for it.
    if (!reacted) void triggerImpactAsync();
    trackQuibReaction({ quibHash: hash, type: QuibReactionType.Like, undo: reacted, quibZun: author.zun });
    const write = reacted ? deleteQuibLike : createQuibLike;
    const failure = `Failed to ${reacted ? 'unlike' : 'like'} the quib.`;
    try {
      await write({ quib });
    } catch (error) {
      toast.show(failure, { type: 'danger' });
      trackError(error);
    }
  };
  // Keyed by the quib's hash, so that likes of different quibs are kept apart.
  return () => changeLike(hash, toggle);
};

const pop = {
  animationName: {
    '0%': { transform: [{ scale: 0.7 }] },
    '55%': { transform: [{ scale: 1.25 }] },
    '100%': { transform: [{ scale: 1 }] },
  },
  animationDuration: 220,
  animationTimingFunction: 'ease-out',
} as const;

const Popping = ({ children }: PropsWithChildren) => <Animated.View style={pop}>{children}</Animated.View>;

const standardRed = '#D51338';

/**
 * Icons without an entry use the theme's `textLikedSpecial`.
 */
const likedCountColors: Partial<Record<LikeIcon, string>> = {
  [LikeIcon.Standard]: standardRed,
  [LikeIcon.NounGlasses]: standardRed,
  [LikeIcon.RainbowWallet]: '#E6512A',
};

export const Likes = ({
  quib,
  likeIcon,
  reacted,
  count,
  hideCounts,
}: {
  quib: QuibRecord;
  likeIcon: LikeIcon;
  reacted: boolean;
  count: number;
  hideCounts: boolean;
}) => {
  const { colors, dark } = useTheme();
  const toggleLike = useToggleLike(quib, reacted);
  // The quib that was liked in this row; only it animates, not liked quibs that scroll in.
  const [likedHere, setLikedHere] = useState<string>();
  // This color also reaches the heart, which keeps its red on a dark background; only the count
  // switches to `textDanger` there.
  const likedColor = likedCountColors[likeIcon] ?? colors.textLikedSpecial;
  const color = reacted ? likedColor : colors.textFaint;
  const icon =
    likeIcon === LikeIcon.Standard ? (
      <HeartIcon color={color} isFilled={reacted} />
    ) : (
      <AlternativeLikeIcon likeIcon={likeIcon} reacted={reacted} />
    );
  return (
    <ActionButton
      accessibilityLabel={reacted ? 'Unlike' : 'Like'}
      onPress={() => {
        void toggleLike();
        // Mounting the animation is slow enough to delay the frame that fills the heart.
        setLikedHere(undefined);
        // Only a like sets the hash, one frame later. The reset above matters when a quib is liked
        // again: with the hash still set, the animation would mount in the same frame as the
        // filled icon.
        if (!reacted) requestAnimationFrame(() => setLikedHere(quib.hash));
      }}
      icon={reacted && likedHere === quib.hash ? <Popping>{icon}</Popping> : icon}
      // The heart's red is too dark for text on a dark background.
      color={dark && color === standardRed ? colors.textDanger : color}
      count={count}
      hideCounts={hideCounts}
    />
  );
};
