/*
 * Shows the panel for answering a message request or a group invitation, and carries out the
 * answer. One shared panel draws the buttons and holds the report form, while the two variants
 * around it supply the wording and the callbacks. The conversation record picks the variant: a
 * group with a known inviter gets the invitation, anything else the message request. Within a
 * variant, deleting and reporting run the same function, which can end by popping the screen;
 * accepting runs its own mutation and doesn't navigate here.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { AmpEvent } from '@/analytics/events';
import {
  useAcceptGroupInvite,
  useAlterPlaintextDirectQuibConversationCategory,
  useDeclineGroupInvite,
} from '@/api/directQuibs/categories';
import type { OwnConversation } from '@/api/directQuibs/readState';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import type { UserRecord } from '@/api/records/UserRecord';
import { Button } from '@/components/buttons/Button';
import { useManageDirectQuibConversation } from '@/components/directQuibs/manage/ManageDirectQuibConversationProvider';
import { SheetQuestion } from '@/components/directQuibs/SheetQuestion';
import { Well } from '@/components/layout/Well';
import { BottomSheetModal } from '@/components/sheets/BottomSheetModal';
import { useBottomSheetModalRef } from '@/components/sheets/useBottomSheetModalRef';
import { useCloseSheets } from '@/components/sheets/useCloseSheets';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useRootToast } from '@/components/toasts/useRootToast';
import { ReportUser } from '@/components/users/moderation/ReportUser';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { useNavigate } from '@/routing/useNavigationMethods';
import { resolveUsername } from '@/utilities/userNames';

type RequestPanelProps = {
  children: ReactNode;
  /**
   * Whoever can be reported. Without it the panel has no Report button and can't open the report
   * form.
   */
  sender?: UserRecord;
  onDelete: () => unknown;
  onReported: () => unknown;
  /**
   * Has to return the promise of the work, because a rejection reaches the failure toast through
   * `useAsyncAction`.
   */
  onAccept: () => Promise<unknown>;
};

const RequestPanel = ({ children, sender, onDelete, onReported, onAccept }: RequestPanelProps) => {
  const [isReporting, setIsReporting] = useState(false);
  const accept = useAsyncAction(onAccept, { onError: useFailureToast() });
  // `as const` keeps 'sm' a literal type instead of a plain string when this is spread into the
  // buttons.
  const button = { size: 'sm', style: styles.button } as const;
  return (
    <Well style={styles.panel}>
      {children}
      <View style={styles.buttons}>
        <Button {...button} title="Delete" variant="dangerSecondary" onPress={onDelete} />
        {sender && <Button {...button} title="Report" variant="muted" onPress={() => setIsReporting(true)} />}
        <Button {...button} title="Accept" variant="normal" onPress={accept.run} />
      </View>
      {sender && isReporting && (
        <ReportUser targetUser={sender} onSubmit={onReported} onDismiss={() => setIsReporting(false)} />
      )}
    </Well>
  );
};

/**
 * `own` is what remains once `inviter` is taken out, so accepting and declining receive the same
 * argument. Delete first asks in a sheet, whereas a submitted report declines at once, without
 * that question.
 */
const GroupInviteRequestDisclaimer = ({ inviter, ...own }: OwnConversation & { inviter: UserRecord }) => {
  const { atoms } = useTheme();
  const declineSheet = useBottomSheetModalRef();
  const closeSheets = useCloseSheets();
  const acceptInvite = useAcceptGroupInvite();
  const declineInvite = useDeclineGroupInvite();
  const toast = useRootToast();
  const navigate = useNavigate();
  const navigateAfterWork = useNavigateAfterWork();

  const decline = useAsyncAction(async () => {
    // The catch tracks a rejection and shows a toast, after which the promise counts as settled
    // and the steps below run as well.
    await declineInvite(own).catch(error => {
      trackError(error);
      toast.show('Unable to delete conversation', { type: 'danger' });
    });
    await navigateAfterWork(({ pop }) => {
      // Sheets close before the screen that renders them is popped. A report also comes through
      // here, without the question having been opened.
      closeSheets();
      pop();
    });
  });

  return (
    <RequestPanel
      sender={inviter}
      onDelete={() => declineSheet.current?.present()}
      onReported={decline.run}
      onAccept={() => acceptInvite(own)}
    >
      <Text2 role="heading" weight="semibold" align="center">
        Join the conversation
      </Text2>
      <Text2 color="muted" align="center">
        Accept this group invitation from{' '}
        <TextWithPress style={atoms.fontSemibold} onPress={() => navigate('User', { zun: inviter.zun })}>
          {resolveUsername(inviter)}
        </TextWithPress>{' '}
        to move it to your inbox.
      </Text2>
      <BottomSheetModal name="declineGroupInvite" ref={declineSheet} handleComponent={null}>
        <SheetQuestion
          title="Delete group chat"
          confirm="Delete"
          isBusy={decline.isBusy}
          onConfirm={decline.run}
        >
          <Text2 color="muted">
            Are you sure you want to leave this group chat? This is a permanent, and cannot be undone.
          </Text2>
        </SheetQuestion>
      </BottomSheetModal>
    </RequestPanel>
  );
};

const MessageRequestDisclaimers = ({
  counterParty,
  ...own
}: OwnConversation & { counterParty?: UserRecord }) => {
  const { conversationId } = own;
  const { deleteConversation } = useManageDirectQuibConversation();
  const move = useAlterPlaintextDirectQuibConversationCategory();
  const { trackEvent } = useTrackEvent();
  const navigateAfterWork = useNavigateAfterWork();

  const remove = async () => {
    // When `deleted` is false, everything stops here: no event is tracked and the screen stays
    // open. A submitted report passes the same check, since it shares this function with Delete.
    if (!(await deleteConversation({ conversationId })).deleted) return;
    trackEvent(AmpEvent.RejectDirectQuibRequest, {
      conversationId,
      action: 'delete',
      via: 'conversation view',
    });
    await navigateAfterWork(({ pop }) => pop());
  };

  return (
    <RequestPanel
      sender={counterParty}
      onDelete={remove}
      onReported={remove}
      onAccept={() => move({ ...own, fromCategory: 'request', toCategory: 'default' })}
    >
      <Text2 color="muted" align="center">
        Accept or reply to this request to move it to your inbox.
      </Text2>
    </RequestPanel>
  );
};

/** Offers to delete, report or accept a message request or a group invitation. */
export const RequestDisclaimer = ({
  zun,
  conversation,
}: {
  /**
   * The viewer's own id, which is compared with those of the participants to find the other
   * person.
   */
  zun: number;
  conversation: DirectQuibConversation;
}) => {
  const { conversationId, isGroup, participants, viewerContext } = conversation;
  // `isGroup` alone isn't enough: a group whose `viewerContext` is absent or names no inviter
  // falls through to the message request.
  if (isGroup && viewerContext?.inviter)
    return (
      <GroupInviteRequestDisclaimer
        zun={zun}
        conversationId={conversationId}
        inviter={viewerContext.inviter}
      />
    );
  // The record's own `counterParty` wins. Otherwise the first participant who isn't the viewer is
  // taken: with zun 7 and participants 7 and 12, that is 12. If nobody else is listed, the result
  // is undefined and the request can't be reported.
  const counterParty = viewerContext?.counterParty ?? participants.find(user => user.zun !== zun);
  return <MessageRequestDisclaimers zun={zun} conversationId={conversationId} counterParty={counterParty} />;
};

const styles = StyleSheet.create({
  panel: { margin: sizes.s3, gap: sizes.s2 },
  buttons: { flexDirection: 'row', gap: sizes.s2, marginTop: sizes.s2 },
  button: { flex: 1 },
});
