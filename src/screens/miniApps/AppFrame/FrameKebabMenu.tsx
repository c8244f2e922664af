/*
 * Shows the sheet behind the header's menu button, with the wallet's state above a list of
 * actions. The list depends on whether there is a link, whether the frame is known and whether it
 * is a favourite. Most actions are built by one helper that closes the menu before acting.
 */
import { StyleSheet } from 'react-native';
import type { FrameDetails } from '@/api/records/FrameDetails';
import { ButtonGroup, type ButtonGroupOption } from '@/components/buttons/ButtonGroup';
import { useCopyText } from '@/components/buttons/useCopyText';
import { useFavoriteFrame } from '@/components/miniApps/favorites/FavoriteFrameProvider';
import { useFrameNotificationsToggle } from '@/components/miniApps/favorites/useFrameNotificationsToggle';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { sizes } from '@/components/theme/sizes';
import { useToast } from '@/components/toasts/useToast';
import type { Emit } from '@/miniapps/formats/host';
import { notificationsOption } from '../notificationsOption';
import { WalletConnection } from './WalletConnection';

type MenuProps = {
  frame?: FrameDetails;
  /**
   * When absent it becomes an empty string, which drops the copy row.
   */
  link?: string;
  emit: Emit;
  onRefresh: () => void;
  onClose: () => void;
};

export const FrameKebabMenu = ({ frame, link = '', emit, onRefresh, onClose }: MenuProps) => {
  const { confirmAddFavoriteFrame, confirmRemoveFavoriteFrame } = useFavoriteFrame();
  // Hooks must run on every render, so this one is called even while frame is undefined; its
  // option is used only for favourites.
  const notifications = useFrameNotificationsToggle(frame, emit);
  const { copy } = useCopyText({ text: link });
  const toast = useToast();

  // Takes a function that returns a promise, so one catch covers the actions; that is why the
  // plain onRefresh is wrapped in an async function.
  const row = (label: string, icon: string, act: () => Promise<unknown>): ButtonGroupOption => ({
    label,
    icon,
    onPress: () => {
      // Closes first, so that a confirmation does not open behind this menu.
      onClose();
      // The confirmation sheets tell the user of their failures.
      act().catch(() => {});
    },
  });

  const copyLink = async () => {
    // The message appears only if copying reports success.
    if (await copy()) toast.show('Copied link to clipboard');
  };

  // A missing frame or viewerContext counts as not a favourite.
  const isFavorite = !!frame?.viewerContext?.favorited;
  // Conditions that do not hold leave false or undefined in the array, and the filter removes
  // them. With a link but no frame, the rows are Copy link and Refresh; a known frame adds either
  // Add frame or Remove frame, never both.
  const options = [
    !!link && row('Copy link', 'copy', copyLink),
    row('Refresh', 'sync', async () => onRefresh()),
    isFavorite && frame.supportsNotifications && notificationsOption(notifications),
    isFavorite && {
      ...row('Remove frame', 'x-circle', () => confirmRemoveFavoriteFrame({ frame, emit })),
      destructive: true,
    },
    frame && !isFavorite && row('Add frame', 'plus', () => confirmAddFavoriteFrame({ frame, emit })),
  ].filter(option => !!option);

  return (
    <AutoDisplayingBottomSheetModal name="frameActions" onDismiss={onClose}>
      <BottomSheetContentContainer style={styles.content}>
        <WalletConnection />
        <ButtonGroup options={options} />
      </BottomSheetContentContainer>
    </AutoDisplayingBottomSheetModal>
  );
};

const styles = StyleSheet.create({ content: { gap: sizes.s4 } });
