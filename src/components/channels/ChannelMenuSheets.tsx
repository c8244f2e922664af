/*
 * Shows a channel's menu in a bottom sheet, with confirmation sheets for leaving as a member or
 * resigning as a moderator. The menu builds its options from the channel, the viewer's role and
 * the menu type, and calls back to its parent to present a confirmation. A confirmed removal
 * starts its request, closes the sheets without waiting for the result and reports a failure in a
 * toast.
 */
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useRemoveChannelMember, useRemoveChannelModerator } from '@/api/channels/channelModeration';
import { useGloballyCachedChannel } from '@/api/channels/channels';
import { useAddFavoriteFeed, useRemoveFavoriteFeed } from '@/api/feed/favoriteFeeds';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { ButtonGroup, type ButtonGroupOption } from '@/components/buttons/ButtonGroup';
import { type GlyphProps, Octicons } from '@/components/glyphs/glyphSets';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { BottomSheetModal } from '@/components/sheets/BottomSheetModal';
import { ConfirmActionBottomSheet } from '@/components/sheets/ConfirmActionBottomSheet';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { useBottomSheetModalRef } from '@/components/sheets/useBottomSheetModalRef';
import { useCloseSheets } from '@/components/sheets/useCloseSheets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { usePush } from '@/routing/useNavigationMethods';
import { ChannelPicture } from './ChannelPicture';
import { isManager, useUserChannelRole } from './channelRole';
import { BellCheckFillIcon, ShieldStarFillIcon } from './icons';
import { ShieldSlashIcon } from './removalConfirmations';
import { useChannelToggles } from './useChannelToggles';
import { useShareChannel } from './useShareChannel';

/** "relation" has only the follow and role options. */
export type MenuType = 'full' | 'relation';

type MenuProps = { channel: ChannelRecord; menuType: MenuType };

/**
 * Passed along with the follow, notification and share actions to tell where they were used.
 */
const location = 'channel bottom sheet menu';

/**
 * The confirmation sheet takes a component as its icon, not a glyph name.
 */
const SignOutIcon = (props: GlyphProps) => <Octicons name="sign-out" {...props} />;

const useFavoriteOption = ({ key: feedKey, viewerContext }: ChannelRecord): ButtonGroupOption => {
  const add = useAddFavoriteFeed();
  const remove = useRemoveFavoriteFeed();
  // A viewer without a context or position gets -1, and so is offered 'Favorite'.
  const favoritePosition = viewerContext?.favoritePosition ?? -1;
  return favoritePosition > 0
    ? {
        label: 'Unfavorite',
        icon: 'star-fill',
        // A failure is only tracked here: the user sees no toast, unlike when stepping down.
        onPress: () => remove({ feedKey }).catch(trackError),
      }
    : { label: 'Favorite', icon: 'star', onPress: () => add({ feedKey }).catch(trackError) };
};

const ChannelMenuBottomSheet = ({
  channel: fallback,
  menuType,
  confirmLeaveChannel,
  confirmRemoveModerator,
}: MenuProps & { confirmLeaveChannel: () => void; confirmRemoveModerator: () => void }) => {
  // The menu's own `channel` is only the fallback. All that follows, such as role, toggles and
  // favorite, has to use this one so that they agree with each other.
  const channel = useGloballyCachedChannel({ fallback });
  const channelKey = channel.key;
  const role = useUserChannelRole(channel);
  const { isFollowing, toggleFollowing, isNotified, toggleNotified } = useChannelToggles(channel, location);
  const favorite = useFavoriteOption(channel);
  const share = useShareChannel({ channelKey, location });
  const { close } = useSheet();
  const push = usePush();
  const isFull = menuType === 'full';

  // Options that don't apply are `false` and are filtered out before rendering, so the order here
  // is the order on screen. For a member, the 'relation' menu comes down to following or
  // unfollowing and 'Leave as member'.
  const options: (ButtonGroupOption | false)[] = [
    isFull && favorite,
    isFull && {
      label: 'Share via...',
      icon: 'share',
      // Closes the menu first, then starts sharing, so the two are not requested on top of each
      // other.
      onPress: () => {
        close();
        share();
      },
    },
    isFull && {
      label: isNotified ? 'Do not notify' : 'Notify',
      icon: isNotified ? props => <BellCheckFillIcon {...props} /> : 'bell',
      onPress: toggleNotified,
    },
    {
      label: isFollowing ? 'Unfollow' : 'Follow',
      icon: isFollowing ? 'x-circle' : 'plus-circle',
      onPress: toggleFollowing,
    },
    isManager(role) && {
      label: 'Manage channel',
      icon: props => <ShieldStarFillIcon {...props} />,
      onPress: () => push('ChannelManage', { channelKey }),
    },
    role === 'member' && {
      label: 'Leave as member',
      icon: 'sign-out',
      destructive: true,
      onPress: confirmLeaveChannel,
    },
    role === 'moderator' && {
      label: 'Remove self as moderator',
      icon: 'shield-slash',
      destructive: true,
      onPress: confirmRemoveModerator,
    },
  ];
  return (
    <BottomSheetContentContainer style={styles.menu}>
      {isFull && (
        <View style={styles.channel}>
          <ChannelPicture imageUrl={channel.imageUrl} diameter={80} />
          <Text2 size="xl" weight="semibold" accessibilityRole="header">
            /{channelKey}
          </Text2>
        </View>
      )}
      <ButtonGroup options={options.filter(option => option !== false)} />
    </BottomSheetContentContainer>
  );
};

/**
 * Shared by both confirmations, as leaving and resigning differ only in the request and the
 * failure text.
 */
const useStepDown = () => {
  const closeSheets = useCloseSheets();
  const toast = useRootToast();
  // Takes a promise, not a function: the request is already under way when the sheets close.
  // Closing them may unmount this component, but the handler below is still attached and runs on
  // failure.
  return (write: Promise<unknown>, failure: string) => {
    closeSheets();
    write.catch(cause => {
      // The tracked error has the same text as the toast and keeps the original as its cause.
      trackError(new Error(failure, { cause }));
      toast.show(failure, { type: 'danger', placement: 'top' });
    });
  };
};

/** The channel menu, which opens on mount, and its two confirmations. */
export const ChannelMenuSheets = ({ onDismiss, ...menu }: MenuProps & { onDismiss: () => void }) => {
  const channelKey = menu.channel.key;
  // The user is both the one removed and the one who acts, hence the same `zun` twice in each
  // request.
  const { zun } = useCurrentUser_UNSAFE();
  const removeMember = useRemoveChannelMember();
  const removeModerator = useRemoveChannelModerator();
  const stepDown = useStepDown();
  // These refs let the menu present sheets that are its siblings. The menu isn't closed first: its
  // `onDismiss` goes to the parent, and `ChannelMenuProvider` answers by unmounting all three
  // sheets, the confirmation included.
  const leaving = useBottomSheetModalRef();
  const resignation = useBottomSheetModalRef();
  return (
    <>
      <AutoDisplayingBottomSheetModal name="channelMenu" onDismiss={onDismiss}>
        <ChannelMenuBottomSheet
          {...menu}
          confirmLeaveChannel={() => leaving.current?.present()}
          confirmRemoveModerator={() => resignation.current?.present()}
        />
      </AutoDisplayingBottomSheetModal>
      <BottomSheetModal name="confirmLeaveChannel" ref={leaving}>
        <ConfirmActionBottomSheet
          onConfirm={() =>
            stepDown(removeMember({ channelKey, removeZun: zun, actorZun: zun }), 'Failed to remove member')
          }
          Icon={SignOutIcon}
          title="Leave channel"
          Body="By removing yourself from this channel, you will lose access to quibbing in this channel, and any replies you've made will be hidden from other members."
          confirmText="Leave"
          destructive
        />
      </BottomSheetModal>
      <BottomSheetModal name="confirmRemoveModerator" ref={resignation}>
        <ConfirmActionBottomSheet
          onConfirm={() =>
            stepDown(removeModerator({ channelKey, zun, actorZun: zun }), 'Failed to remove moderator')
          }
          Icon={ShieldSlashIcon}
          title="Remove self as moderator"
          Body="If you remove yourself as a moderator, you will no longer be able to manage channel members or invite links. You will still have access to the channel as a regular member."
          destructive
        />
      </BottomSheetModal>
    </>
  );
};

/**
 * The menu's gap separates the channel's picture and name from the buttons. It has no effect in a
 * 'relation' menu, where the buttons are the only child.
 */
const styles = StyleSheet.create({
  menu: { minHeight: 0, gap: sizes.s4 },
  channel: { alignItems: 'center', gap: sizes.s3 },
});
