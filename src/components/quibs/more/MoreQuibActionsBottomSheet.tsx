import { NavigationRouteContext } from '@react-navigation/native';
import { type ReactNode, use, useState } from 'react';
import { useCurrentUser } from '@/account/signedIn';
import { useRecordQuibFeedback } from '@/api/quibCuration';
import type { IncludeReason } from '@/api/records/FeedItem';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { SharedAmpEvent } from '@/app/analytics/events';
import { useAnalytics } from '@/app/analytics/useAnalytics';
import { logErrorInDevOnly } from '@/app/errors/devLog';
import { ButtonGroup, type ButtonGroupOption } from '@/components/buttons/ButtonGroup';
import { Octicons } from '@/components/glyphs/glyphSets';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useBottomSheetModal } from '@/components/sheets/useBottomSheetModal';
import { useRootToast } from '@/components/toasts/useRootToast';
import { ReportQuib } from './ReportQuib';
import { useBookmarkStep } from './useBookmarkStep';
import { useDeleteStep } from './useDeleteStep';
import { useMarkVisibleStep } from './useMarkVisibleStep';
import { useProfilePinStep } from './useProfilePinStep';

type Group = (ButtonGroupOption | false)[];

const glyph =
  (name: string) =>
  (properties: { size: number; color: string }): ReactNode => <Octicons name={name} {...properties} />;

const icons = {
  pin: glyph('pin'),
  unpin: glyph('pin-slash'),
  bookmark: glyph('bookmark'),
  unbookmark: glyph('bookmark-slash'),
  fewer: glyph('thumbsdown'),
  report: glyph('report'),
  unmute: glyph('unmute'),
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

const MoreQuibActions = ({ quib, onReport }: { quib: QuibRecord; onReport: () => void }) => {
  const routeName = use(NavigationRouteContext)?.name ?? '';
  const viewerZun = useCurrentUser()?.zun;
  const { dismiss } = useBottomSheetModal();
  const bookmark = useBookmarkStep(quib);
  const deleteOwn = useDeleteStep(quib, dismiss);
  const pinToProfile = useProfilePinStep(quib, dismiss);
  const markVisible = useMarkVisibleStep(quib);
  const showFewer = useFewerLikeThis(quib);

  const { author, pinned, quibType } = quib;
  const isOwn = author.zun === viewerZun;
  const isOnOwnProfile = isOwn && ['User', 'CurrentUser'].includes(routeName);
  const isBookmarked = !!quib.viewerContext?.bookmarked;
  const { invisible: isHidden, blocking: isBlocked } = author.viewerContext ?? {};
  const closeAnd = (act: () => Promise<unknown>) => () => {
    dismiss();
    act().catch(logErrorInDevOnly);
  };

  const groups: Group[] = [
    [
      isOnOwnProfile && {
        label: pinned ? 'Unpin from profile' : 'Pin to profile',
        icon: pinned ? icons.unpin : icons.pin,
        onPress: pinToProfile,
      },
      {
        label: isBookmarked ? 'Unbookmark' : 'Bookmark',
        icon: isBookmarked ? icons.unbookmark : icons.bookmark,
        onPress: closeAnd(bookmark),
      },
      !isOwn &&
        routeName === 'Feed' && {
          label: 'Show fewer like this',
          icon: icons.fewer,
          onPress: closeAnd(showFewer),
        },
    ],
    [
      !isOwn && { label: 'Report quib', icon: icons.report, onPress: onReport },
      !isOwn &&
        !!isHidden &&
        quibType !== 'root-embed' && {
          label: isBlocked ? 'Unblock user' : 'Unmute user',
          icon: icons.unmute,
          onPress: closeAnd(markVisible),
        },
    ],
    [isOwn && { label: 'Delete', icon: icons.delete, destructive: true, onPress: deleteOwn }],
  ];
  return (
    <BottomSheetContentContainer style={{ gap: 12 }}>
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

/** What the viewer can do with a quib beyond its buttons. */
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
}) => {
  // The report's sheets take this one's place; the last of them ends it all.
  const [isReporting, setIsReporting] = useState(false);
  return (
    <>
      <AutoDisplayingBottomSheetModal name="quibMoreActions" onDismiss={isReporting ? undefined : onDismiss}>
        <MoreQuibActions quib={quib} onReport={() => setIsReporting(true)} />
      </AutoDisplayingBottomSheetModal>
      {isReporting && <ReportQuib quibHash={quib.hash} targetUser={quib.author} onDismiss={onDismiss} />}
    </>
  );
};
