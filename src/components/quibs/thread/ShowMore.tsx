/*
 * Renders the row that stands for omitted quibs, with a dashed thread line, a label and the
 * avatars of other participants. Whether `onPress` is given decides the mode: with it, a press
 * runs the callback and shows a loading state; without it, a press pushes the quib's screen. The
 * label and its size follow the same distinction.
 */
import { type Insets, StyleSheet } from 'react-native';
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import { Press } from '@/components/buttons/Press';
import { Avatar } from '@/components/images/Avatar';
import { defaultThumbnailDiameter } from '@/components/images/imageAddresses';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { logErrorInDevOnly } from '@/errors/devLog';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { Box } from '@/platform/Box';
import { usePush } from '@/routing/useNavigationMethods';
import { QuibThreadLine } from './QuibThreadLine';
import { showMoreLabel } from './showMoreLabel';

type Participant = { username?: string; pfp?: { url?: string } };

const avatarDiameter = 24;
const maxAvatars = 6;

const AvatarStack = ({ participants }: { participants: readonly Participant[] }) => {
  // Only the first six get an avatar, while the label receives the full number of participants.
  const shown = participants.slice(0, maxAvatars);
  // Each avatar starts 16.8 after the previous one and so overlaps it by 7.2. Three avatars take
  // 24 + 2 × 16.8 = 57.6. The width formula assumes at least one participant, which the caller
  // checks.
  const step = avatarDiameter * 0.7;
  return (
    <Box style={{ height: avatarDiameter, width: avatarDiameter + step * (shown.length - 1) }}>
      {shown.map(({ pfp }, index) => (
        <Avatar
          // biome-ignore lint/suspicious/noArrayIndexKey: a recycled row keeps its avatars
          key={index}
          pfpUrl={pfp?.url}
          diameter={avatarDiameter}
          style={{ position: 'absolute', left: step * index }}
        />
      ))}
    </Box>
  );
};

/** A placeholder for omitted quibs of a thread: opens them, or loads them inline. */
export const ShowMore = ({
  quibHash,
  onPress,
  otherParticipants,
}: {
  quibHash: string;
  onPress?: () => unknown;
  otherParticipants: readonly Participant[];
}) => {
  const { atoms } = useTheme();
  const push = usePush();
  const trackQuibClick = useTrackQuibClick();
  const toast = useRootToast();

  // Hooks can't be conditional, so the action exists even without a callback; `press` then never
  // runs it.
  const { run: load, isBusy: isLoading } = useAsyncAction(async () => onPress?.(), {
    key: quibHash,
    onError: error => {
      // The error itself goes only to the development log; the user gets a general message.
      logErrorInDevOnly(error);
      toast.show('Failed, please try again', { type: 'danger' });
    },
  });

  const press = () => {
    // Tracked before the mode is chosen, so loading inline and opening the screen count as the
    // same click.
    trackQuibClick({ type: QuibClickType.Quib });
    return onPress ? load() : push('Quib', { quibHash });
  };
  return (
    <Press
      pressedStyle={atoms.opacity75}
      hitSlop={bottomSlop}
      style={styles.line}
      loading={isLoading}
      onPress={press}
    >
      <QuibThreadLine threadPosition="dashed" />
      <Box style={styles.row}>
        <Text2 size={onPress ? 'base' : 'sm'} color="primary">
          {showMoreLabel(otherParticipants.length, !!onPress)}
        </Text2>
        {otherParticipants.length > 0 && <AvatarStack participants={otherParticipants} />}
        {isLoading && <LoadingIndicator />}
      </Box>
    </Press>
  );
};

/** Only extends downwards: the space above belongs to the quib's buttons. */
const bottomSlop: Insets = { bottom: 8 };

/**
 * The row's left margin builds on the thumbnail diameter to keep the label clear of the avatar
 * column, where the thread line runs.
 */
const styles = StyleSheet.create({
  line: { zIndex: 1 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s2,
    minHeight: 36,
    marginLeft: defaultThumbnailDiameter + 20,
  },
});
