/*
 * Gives descendants a followChannel function that opens a sheet and answers with a promise. The
 * request goes through useConfirmation, which holds the channel key as its subject and passes the
 * sheet's answer back. Confirming may write the follow, while declining writes nothing. A channel
 * that cannot be read ends in a toast and a dismissed sheet.
 */
import { createContext, type PropsWithChildren, use } from 'react';
import { useCreateFeedFollow } from '@/api/channels/channelFollows';
import { useConfirmation } from '@/components/miniApps/useConfirmation';
import { ErrorBoundary } from '@/components/screen/ErrorBoundary';
import { useFailedReads } from '@/components/screen/useFailedReads';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { useToast } from '@/components/toasts/useToast';
import { ConfirmFollowChannelBottomSheet } from './ConfirmFollowChannelBottomSheet';

type FollowChannel = (channel: { key: string }) => Promise<{ followed: boolean }>;

/**
 * The default rejects, so a call outside the provider fails with a clear message instead of
 * staying pending.
 */
const FollowChannelContext = createContext<{ followChannel: FollowChannel }>({
  followChannel: () => Promise.reject(new Error('Must be called in FollowChannelContext provider')),
});

export const useFollowChannel = () => use(FollowChannelContext);

/** Lets the page's next request read the channel again. */
const FailedRead = ({ error }: { error: unknown }) => {
  // A hook cannot be called in the boundary's render callback, so this component exists to call
  // it; it draws nothing.
  useFailedReads(error);
  return null;
};

/** Asks the user, on behalf of a mini app, to follow a channel. */
export const FollowChannelProvider = ({ children }: PropsWithChildren) => {
  const { confirmation, ask } = useConfirmation<string, { isFollowing: boolean }>();
  const createFeedFollow = useCreateFeedFollow();
  const toast = useToast();

  const showFailure = () => toast.show('Failed to follow channel', { type: 'danger' });

  // Turns the outcome into true or false and does not reject, so the caller below can await it
  // without a catch.
  const follow = (feedKey: string) =>
    createFeedFollow({ feedKey, location: 'vellomire action' }).then(
      () => true,
      () => {
        showFailure();
        return false;
      },
    );

  const followChannel: FollowChannel = ({ key }) =>
    new Promise(resolve =>
      ask(key, {
        // If the channel is already followed, the || stops there and nothing is written. Otherwise
        // followed is the outcome of the write, so a failed one gives false after its toast.
        onConfirm: async ({ isFollowing }) => resolve({ followed: isFollowing || (await follow(key)) }),
        // Declining is an ordinary answer, not an error: the promise resolves with false.
        onDecline: () => resolve({ followed: false }),
      }),
    );

  // The key is the request's id, so a new request gets a fresh sheet, without the old one's
  // writing state or caught error.
  return (
    <FollowChannelContext value={{ followChannel }}>
      {children}
      {confirmation && (
        <AutoDisplayingBottomSheetModal
          key={confirmation.id}
          name="confirmFollowChannel"
          onDismiss={confirmation.dismiss}
        >
          <ErrorBoundary
            renderFailure={error => <FailedRead error={error} />}
            onError={() => {
              showFailure();
              // FailedRead draws nothing, so without this an empty sheet would stay open.
              confirmation.dismiss();
            }}
          >
            <ConfirmFollowChannelBottomSheet
              channelKey={confirmation.subject}
              onConfirm={confirmation.confirm}
              onCancel={confirmation.dismiss}
            />
          </ErrorBoundary>
        </AutoDisplayingBottomSheetModal>
      )}
    </FollowChannelContext>
  );
};
