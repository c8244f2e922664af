import { createContext, type PropsWithChildren, use } from 'react';
import { useAddFavoriteFrame, useRemoveFavoriteFrame } from '@/api/miniApps/favorites';
import type { FrameDetails, NotificationDetails } from '@/api/records/FrameDetails';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { useToast } from '@/components/toasts/useToast';
import { AddFrame, type Emit } from '@/miniapps/formats/host';
import { forwarded } from '@/utilities/forwardedContexts';
import { useConfirmation } from '../useConfirmation';
import {
  ConfirmAddFavoriteFrameBottomSheet,
  ConfirmRemoveFavoriteFrameBottomSheet,
} from './confirmationSheets';

/** `emit` is given when the mini app is running, and tells its page the outcome. */
type FavoriteRequest = { frame: FrameDetails; emit?: Emit };

type FavoriteFrame = {
  /** Rejects with `AddFrame.RejectedByUser`, or with the write's error once the user has been told of it. */
  confirmAddFavoriteFrame: (
    request: FavoriteRequest & { isAskedByPage?: boolean },
  ) => Promise<{ notificationDetails?: NotificationDetails }>;
  /** Resolves to false when the user declines. */
  confirmRemoveFavoriteFrame: (request: FavoriteRequest) => Promise<boolean>;
};

const rejectOutside = () => Promise.reject(new Error('Must be called in FavoriteFrameContext provider'));

const FavoriteFrameContext = forwarded(
  createContext<FavoriteFrame>({
    confirmAddFavoriteFrame: rejectOutside,
    confirmRemoveFavoriteFrame: rejectOutside,
  }),
);

export const useFavoriteFrame = () => use(FavoriteFrameContext);

const sheets = {
  confirmAddFavoriteFrame: ConfirmAddFavoriteFrameBottomSheet,
  confirmRemoveFavoriteFrame: ConfirmRemoveFavoriteFrameBottomSheet,
};

type Question = { name: keyof typeof sheets; frame: FrameDetails; isAskedByPage?: boolean };

const useFavoriteRequests = (ask: ReturnType<typeof useConfirmation<Question>>['ask']): FavoriteFrame => {
  const addFavoriteFrame = useAddFavoriteFrame();
  const removeFavoriteFrame = useRemoveFavoriteFrame();
  // The nearest host: on iOS the root's lies under a running mini app.
  const toast = useToast();

  const failWith = (message: string, reject: (error: unknown) => void) => (error: unknown) => {
    reject(error);
    toast.show(message, { type: 'danger' });
  };

  return {
    confirmAddFavoriteFrame: ({ frame, emit, isAskedByPage }) =>
      new Promise((resolve, reject) => {
        const onConfirm = () =>
          addFavoriteFrame(frame).then(
            ({ notificationDetails }) => {
              toast.show(`${frame.name} added to Brimlark`, { type: 'generic' });
              resolve({ notificationDetails });
              emit?.({ event: 'frame_added', notificationDetails });
            },
            failWith('Failed to add frame', reject),
          );
        const onDecline = () => {
          reject(new AddFrame.RejectedByUser());
          if (isAskedByPage) emit?.({ event: 'frame_add_rejected', reason: 'rejected_by_user' });
        };
        ask({ name: 'confirmAddFavoriteFrame', frame, isAskedByPage }, { onConfirm, onDecline });
      }),

    confirmRemoveFavoriteFrame: ({ frame, emit }) =>
      new Promise((resolve, reject) => {
        const onConfirm = () =>
          removeFavoriteFrame(frame).then(
            () => {
              toast.show(`${frame.name} removed from Brimlark`, { type: 'generic' });
              resolve(true);
              emit?.({ event: 'frame_removed' });
            },
            failWith('Failed to remove frame', reject),
          );
        ask({ name: 'confirmRemoveFavoriteFrame', frame }, { onConfirm, onDecline: () => resolve(false) });
      }),
  };
};

/** Asks the user before a mini app is added to their favourites or removed from them. */
export const FavoriteFrameProvider = ({ children }: PropsWithChildren) => {
  const { confirmation, ask } = useConfirmation<Question>();
  const requests = useFavoriteRequests(ask);
  const Content = confirmation && sheets[confirmation.subject.name];
  return (
    <FavoriteFrameContext value={requests}>
      {children}
      {Content && (
        <AutoDisplayingBottomSheetModal
          key={confirmation.id}
          name={confirmation.subject.name}
          onDismiss={confirmation.dismiss}
        >
          <Content
            frame={confirmation.subject.frame}
            isAskedByPage={confirmation.subject.isAskedByPage}
            onConfirm={confirmation.confirm}
            onClose={confirmation.dismiss}
          />
        </AutoDisplayingBottomSheetModal>
      )}
    </FavoriteFrameContext>
  );
};
