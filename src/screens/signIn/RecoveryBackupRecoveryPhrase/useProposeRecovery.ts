/*
 * Proposes the new key to the backend and keeps enough on the device to survive a lost response.
 * Signing writes the key's address as a marker, and the marker goes once the recovery is stored or
 * a first attempt is refused. Otherwise it remains, for useFindLostProposal to pick up later. An
 * expired link clears the recovery and leads back to requesting another.
 */
import { useRecoveryStore } from '@/account/RecoveryStore';
import { useWallet } from '@/account/Wallet';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { getFirstApiErrorBody, isRefusal } from '@/api/client/apiErrors';
import { useCreateRecovery } from '@/api/signIn/recovery';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { isRouteAvailable } from '@/routing/navigationActions';
import { useNavigationMethods } from '@/routing/useNavigationMethods';
import { unsavedAccountKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';
import { sleep } from '@/utilities/scheduling';

/** The sign-in screens remount once no recovery is in progress. */
const waitForRoute = async (route: string) => {
  // Waits for about a second at most, 40 times 25 ms, and returns even if the route hasn't
  // appeared.
  for (let attempt = 0; attempt < 40 && !isRouteAvailable(route); attempt += 1) await sleep(25);
};

const requireId = ({ id }: { id?: string }) => {
  // Throwing here keeps a recovery without an id out of the store, where it could not be polled.
  if (!id) throw new Error('The response has no recovery id');
  return id;
};

/** Asks the backend to move the account to the new key. */
export const useProposeRecovery = () => {
  const { address, signDigest } = useWallet();
  const { startData, storeRecovery, reset } = useRecoveryStore();
  const createRecovery = useCreateRecovery();
  const { afterWork } = useNavigationMethods();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();

  const askForNewLink = async (email: string) => {
    toast.show('The recovery link has expired. Please request a new one.', { type: 'danger' });
    await reset();
    await waitForRoute('RecoveryInitiate');
    afterWork(actions => actions.navigate('RecoveryInitiate', { email }));
  };

  /** From then on the account may move to this key, whether or not a response arrives. */
  const sign: typeof signDigest = digest => {
    // Written before the signature exists, so that even if the app stops during the request, the
    // marker is there on the next start.
    if (address) storage.set(unsavedAccountKey, address);
    return signDigest(digest);
  };

  const { run: propose, isBusy: isProposing } = useAsyncAction(
    async () => {
      if (!startData || !address) return;
      trackEvent(MobileAmpEvent.SubmitProposeRecovery);
      // Read before createRecovery, because signing sets the marker to this same address and the
      // comparison would then be true on a first attempt too.
      const mayHaveAccount = storage.getString(unsavedAccountKey) === address;
      try {
        const { result } = await createRecovery({ token: startData.token, address, signDigest: sign });
        await storeRecovery({ id: requireId(result.recovery) });
        // Comes after storing: if that fails, this line isn't reached.
        storage.delete(unsavedAccountKey);
        afterWork(actions => actions.navigate('Recovery'));
      } catch (error) {
        // A refusal says nothing about an earlier attempt whose response was lost.
        if (isRefusal(error) && !mayHaveAccount) storage.delete(unsavedAccountKey);
        // Other errors go on to the failure toast; an expired token gets its own message and a way
        // forward instead.
        if (getFirstApiErrorBody(error)?.reason !== 'invalid_confirm_recovery_token') throw error;
        await askForNewLink(startData.email);
      }
    },
    { onError: useFailureToast('An unknown error occurred.', { placement: 'bottom' }) },
  );
  return { propose, isProposing };
};
