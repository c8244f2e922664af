import { NavigationRouteContext } from '@react-navigation/native';
import { type ReactNode, use } from 'react';
import { useCurrentUser } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useRecordQuibFeedback } from '@/api/quibs/quibCuration';
import type { IncludeReason } from '@/api/records/FeedItem';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { ButtonGroup, type ButtonGroupOption } from '@/components/buttons/ButtonGroup';
import { Octicons } from '@/components/glyphs/glyphSets';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useBottomSheetModal } from '@/components/sheets/useBottomSheetModal';
import { sizes } from '@/components/theme/sizes';
import { useRootToast } from '@/components/toasts/useRootToast';
import { logErrorInDevOnly } from '@/errors/devLog';
import { useUserAppContext } from '@/state/UserAppContext';
import { useBookmarkStep } from './useBookmarkStep';
import { useDeleteStep } from './useDeleteStep';
import { useHideStep } from './useHideStep';

const glyph =
  (name: string) =>
  (props: { size: number; color: string }): ReactNode => <Octicons name={name} {...props} />;

const icons = {
  hide: glyph('eye-closed'),
  bookmark: glyph('bookmark'),
  unbookmark: glyph('bookmark-slash'),
  fewer: glyph('thumbsdown'),
  delete: glyph('trash'),
};

const useFewerLikeThis = ({ hash: quibHash }: QuibRecord) => {
  const recordQuibFeedback = useRecordQuibFeedback();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  return async () => {
    toast.show('Quibs like this will appear less often', { placement: 'top' });
    await recordQuibFeedback({ quibHash });
    trackEvent(SharedAmpEvent.ClickShowFewerLikeThis);
  };
};

const useModeratesChannelOf = ({ channel }: QuibRecord) => {
  const { adminForChannelKeys, modOfChannelKeys } = useUserAppContext();
  return !!channel && (adminForChannelKeys.has(channel.key) || modOfChannelKeys.has(channel.key));
};

const MoreQuibActions = ({ quib }: { quib: QuibRecord }) => {
  const isOnFeed = use(NavigationRouteContext)?.name === 'Feed';
  const isOwn = quib.author.zun === useCurrentUser()?.zun;
  const moderatesChannel = useModeratesChannelOf(quib);
  const { dismiss } = useBottomSheetModal();
  const bookmark = useBookmarkStep(quib);
  const showFewer = useFewerLikeThis(quib);
  const hide = useHideStep(quib);
  const deleteOwn = useDeleteStep(quib, dismiss);
  const isBookmarked = !!quib.viewerContext?.bookmarked;

  const closeAnd = (act: () => Promise<unknown>) => () => {
    dismiss();
    act().catch(logErrorInDevOnly);
  };
  const groups: (ButtonGroupOption | false)[][] = [
    [
      moderatesChannel && {
        label: 'Hide from channel',
        icon: icons.hide,
        destructive: true,
        onPress: closeAnd(hide),
      },
    ],
    [
      {
        label: isBookmarked ? 'Unbookmark' : 'Bookmark',
        icon: isBookmarked ? icons.unbookmark : icons.bookmark,
        onPress: closeAnd(bookmark),
      },
      !isOwn &&
        isOnFeed && { label: 'Show fewer like this', icon: icons.fewer, onPress: closeAnd(showFewer) },
    ],
    [isOwn && { label: 'Delete', icon: icons.delete, destructive: true, onPress: deleteOwn }],
  ];
  return (
    <BottomSheetContentContainer style={{ gap: sizes.s3 }}>
      {groups
        .map(group => group.filter(option => option !== false))
        .filter(options => options.length > 0)
        .map(options => (
          <ButtonGroup
            key={options[0]?.label}
            options={options.map(option => ({ ...option, enableHaptics: true }))}
          />
        ))}
    </BottomSheetContentContainer>
  );
};

/** A quib's overflow menu. */
export const MoreQuibActionsBottomSheet = ({
  quib,
  onDismiss,
}: {
  quib: QuibRecord;
  /** Pinned in its channel. */
  isPinned?: boolean;
  hideTipping?: boolean;
  includeReason?: IncludeReason;
  onDismiss: () => void;
}) => (
  <AutoDisplayingBottomSheetModal name="quibMoreActions" onDismiss={onDismiss}>
    <MoreQuibActions quib={quib} />
  </AutoDisplayingBottomSheetModal>
);
