/*
 * Offers share, about, gift, report, mute and block actions for a user in a sheet. `Menu` wraps
 * handlers in `closingThen`, which freezes the rows, closes the sheet and then acts, and lends it
 * to `useVisibilityOptions` for the mute and block rows. Gifting goes on through global state: it
 * stores the chosen user and opens another prompt.
 */
import { useState } from 'react';
import { AmpEvent, SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { UserRecord } from '@/api/records/UserRecord';
import { useMarkVisible } from '@/api/users/visibility';
import { ButtonGroup, type ButtonGroupOption } from '@/components/buttons/ButtonGroup';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { sizes } from '@/components/theme/sizes';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useMuteUser } from '@/components/users/moderation/MuteUserProvider';
import {
  getUserMarkVisibleDisclaimer,
  visibilityDelayNote,
} from '@/components/users/moderation/visibilityTexts';
import { trackError } from '@/errors/trackError';
import { shareUrl } from '@/platform/shareUrl';
import { showAlert } from '@/platform/showAlert';
import { useGiftZintsSelectedUser } from '@/state/GiftZintsSelectedUser';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { canAccessZints } from '@/state/useCanAccessZints';
import { giftZintsPromptKey } from '@/storage/promptKeys';
import { resolveUsername } from '@/utilities/userNames';
import { getProfileShare } from '../profileView';

/** Returns a press handler that closes the menu first. */
type ClosingThen = (act: () => void) => () => void;

/**
 * Gives one option to undo when the user is `invisible`, and otherwise the two that hide.
 * `blocking` only tells which kind of hiding is in force.
 */
const useVisibilityOptions = (user: UserRecord, closingThen: ClosingThen): ButtonGroupOption[] => {
  const { muteUser } = useMuteUser();
  const markVisible = useMarkVisible();
  const { trackEvent } = useAnalytics();
  const showFailure = useFailureToast();
  const { invisible, blocking } = user.viewerContext ?? {};

  // The same request undoes a mute and a block; `blocking` affects just the event sent.
  const restore = closingThen(() => {
    trackEvent(blocking ? SharedAmpEvent.ClickUnblock : SharedAmpEvent.ClickUnmute);
    // As the second argument of `then`, `showFailure` handles a failed request but not an error
    // thrown while showing the alert.
    markVisible({ targetZun: user.zun }).then(
      () => showAlert(getUserMarkVisibleDisclaimer({ user }), visibilityDelayNote),
      showFailure,
    );
  });
  // This builds a press handler and mutes nobody by itself: `hide(false)` is the handler for
  // muting, `hide(true)` the one for blocking.
  const hide = (block: boolean) =>
    closingThen(
      () => void muteUser({ targetZun: user.zun, username: resolveUsername(user), source: 'profile', block }),
    );

  const options = invisible
    ? [{ label: blocking ? 'Unblock user' : 'Unmute user', icon: 'mute', onPress: restore }]
    : [
        { label: 'Mute user', icon: 'mute', destructive: true, onPress: hide(false) },
        { label: 'Block user', icon: 'blocked', destructive: true, onPress: hide(true) },
      ];
  return options.map(option => ({ ...option, enableHaptics: true }));
};

/**
 * `onAbout` and `onReport` are called without `closingThen`, so it's up to the caller to take the
 * menu away.
 */
type MenuProps = { user: UserRecord; onAbout: () => void; onReport: () => void };

const Menu = ({ user: latestUser, onAbout, onReport }: MenuProps) => {
  const { close } = useSheet();
  // While the sheet slides away, its rows don't change.
  const [finalUser, setFinalUser] = useState<UserRecord>();
  // Once set, the frozen user wins over newer records. Without it, a mute that updates the record
  // could turn "Mute user" into "Unmute user" before the sheet is gone.
  const user = finalUser ?? latestUser;
  const closingThen: ClosingThen = act => () => {
    // The freeze comes before `act`, whose changes therefore can't reach the rows. `act` runs
    // right after `close` is called, not after the sheet has gone.
    setFinalUser(user);
    close();
    act();
  };
  const { trackEvent } = useAnalytics();
  const { setSelectedUser } = useGiftZintsSelectedUser();
  const { showGlobalPrompt } = useGlobalPrompts();
  const visibilityOptions = useVisibilityOptions(user, closingThen);

  const share = closingThen(() => void shareUrl(getProfileShare(user)).catch(trackError));
  // The user is selected before the prompt is opened, so the recipient is in place when it
  // appears.
  const gift = closingThen(() => {
    trackEvent(AmpEvent.ClickGiftZintsOnProfile, { zun: user.zun });
    setSelectedUser({ user });
    showGlobalPrompt({ key: giftZintsPromptKey });
  });

  const shareLabel = user.username ? `Share @${user.username} via...` : 'Share user profile';
  return (
    <BottomSheetContentContainer style={{ gap: sizes.s4 }}>
      <ButtonGroup
        options={[
          { label: shareLabel, icon: 'share', onPress: share },
          { label: 'About', icon: 'info', onPress: onAbout },
        ]}
      />
      {canAccessZints(user) && (
        <ButtonGroup options={[{ label: 'Gift Zints', icon: 'gift', onPress: gift }]} />
      )}
      <ButtonGroup
        options={[{ label: 'Report user', icon: 'report', onPress: onReport }, ...visibilityOptions]}
      />
    </BottomSheetContentContainer>
  );
};

export const MoreUserProfileActionsBottomSheet = ({
  onDismiss,
  ...menu
}: MenuProps & { onDismiss: () => void }) => (
  <AutoDisplayingBottomSheetModal name="moreUserProfileActions" onDismiss={onDismiss}>
    <Menu {...menu} />
  </AutoDisplayingBottomSheetModal>
);
