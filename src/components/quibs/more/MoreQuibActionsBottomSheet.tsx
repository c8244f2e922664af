/*
 * Shows a quib's overflow menu and the sheets that can follow it. The rows come from two places:
 * the channel's moderation options, and the personal, safety and deletion groups, whose row names
 * are looked up in a map of ready options. Choosing a row that needs another step stores that
 * sheet as the child, which is drawn beside the menu. The dismiss callback then belongs to the
 * child, so the owner isn't told too early.
 */
import { NavigationRouteContext } from '@react-navigation/native';
import { use, useRef, useState } from 'react';
import { useCurrentUser } from '@/account/signedIn';
import type { IncludeReason } from '@/api/records/FeedItem';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { useGloballyCachedUser } from '@/api/users/users';
import { ButtonGroup, type ButtonGroupOption } from '@/components/buttons/ButtonGroup';
import { PromptScrollView } from '@/components/prompts/PromptScrollView';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { sizes } from '@/components/theme/sizes';
import { ReportQuib } from '@/components/users/moderation/ReportQuib';
import { useCanAccessZints } from '@/state/useCanAccessZints';
import { useIsAdmin } from '@/state/useIsAdmin';
import { moreActionRows } from './moreActionRows';
import { PinQuibBottomSheet } from './PinQuibBottomSheet';
import { RemoveAuthorBottomSheet } from './RemoveAuthorBottomSheet';
import { type ChannelChildSheet, useChannelOptions } from './useChannelOptions';
import { useMoreActionOptions } from './useMoreActionOptions';

type MoreQuibActionsProps = {
  quib: QuibRecord;
  /** Pinned in its channel. */
  isPinned?: boolean;
  /** Always set for now, as tips aren't offered on quibs. The "Tip" row is kept for when they are. */
  hideTipping?: boolean;
  /**
   * Passed on to the option builder; it has no say in which rows appear.
   */
  includeReason?: IncludeReason;
  /** Called once the menu and every sheet it opened have closed. */
  onDismiss: () => void;
};

/**
 * Drops empty groups, which would otherwise leave a gap. The first label serves as the key, so no
 * two groups may start with the same one.
 */
const Groups = ({ groups }: { groups: ButtonGroupOption[][] }) => (
  <BottomSheetContentContainer style={{ gap: sizes.s3 }}>
    {groups
      .filter(options => options.length > 0)
      .map(options => (
        <ButtonGroup
          key={options[0]?.label}
          options={options.map(option => ({ ...option, enableHaptics: true }))}
        />
      ))}
  </BottomSheetContentContainer>
);

/** A quib's overflow menu. */
export const MoreQuibActionsBottomSheet = ({
  quib: givenQuib,
  isPinned = false,
  hideTipping,
  includeReason,
  onDismiss,
}: MoreQuibActionsProps) => {
  // The author may have been muted or unmuted elsewhere.
  const author = useGloballyCachedUser({ fallback: givenQuib.author });
  // Every row and child sheet must use this copy, or "Mute" could be offered for an author who is
  // already muted.
  const quib = { ...givenQuib, author };
  const menu = useRef<{ close: () => void }>(null);
  // The sheet that has taken the menu's place.
  const [child, setChild] = useState<'report' | ChannelChildSheet>();
  // Reads the context directly because useRoute throws outside a screen; here the name is simply
  // undefined.
  const routeName = use(NavigationRouteContext)?.name;
  const viewerZun = useCurrentUser()?.zun;
  const isAdmin = useIsAdmin();
  const canTip = useCanAccessZints() && !hideTipping;

  const close = () => menu.current?.close();
  // Empty for a quib outside any channel.
  const channelKey = quib.channel?.key ?? '';
  const moderation = useChannelOptions({ quib, isPinned, close, openChild: setChild, onDismiss });
  const options = useMoreActionOptions({ quib, includeReason, close, openReport: () => setChild('report') });
  // On the "User" route the channel's group is left out, while its hook still runs, as hooks must
  // on each render.
  const groups = [
    routeName === 'User' ? [] : moderation.options,
    ...moreActionRows({ quib, viewerZun, routeName, isAdmin, canTip }).map(rows =>
      rows.map(row => options[row]),
    ),
  ];
  // The child must be set before the menu has finished closing. Otherwise the menu calls
  // onDismiss, and an owner such as the "More" button unmounts this component along with the child
  // sheet.
  return (
    <>
      <AutoDisplayingBottomSheetModal
        name="quibMoreActions"
        ref={menu}
        onDismiss={child ? undefined : onDismiss}
      >
        <PromptScrollView>
          <Groups groups={groups} />
        </PromptScrollView>
      </AutoDisplayingBottomSheetModal>
      {moderation.confirmations}
      {child === 'pin' && (
        <PinQuibBottomSheet quibHash={quib.hash} channelKey={channelKey} onDismiss={onDismiss} />
      )}
      {child === 'remove' && (
        <RemoveAuthorBottomSheet author={quib.author} channelKey={channelKey} onDismiss={onDismiss} />
      )}
      {child === 'report' && (
        <ReportQuib quibHash={quib.hash} targetUser={quib.author} onDismiss={onDismiss} />
      )}
    </>
  );
};
