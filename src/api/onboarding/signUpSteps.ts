/*
 * Holds the writes that move a user through sign-up. Steps that may run without a valid auth token
 * sign a new custody request on each call, then pass its authRequest in the body and its options
 * to the client. The later steps take no signer and are bound to an endpoint by name. The cached
 * onboarding state never goes stale with time, so a step whose effect must show there has to
 * invalidate its key.
 */
import { buildUserAppContextKey } from '@/api/app/userAppContext';
import { editQueryData } from '@/api/cache/editQueryData';
import { defineWrite, endpoint } from '@/api/cache/write';
import { signCustodyRequest } from '@/api/client/custodyBearer';
import type { SignMessage } from '@/api/client/VellomireApiClientProvider';
import type { UserAppContextRecord } from '@/api/records/UserAppContextRecord';
import { mergeRecords } from '@/utilities/records';
import { buildOnboardingStateKey } from './onboardingState';

/** These requests are signed with the custody key, since there may be no valid auth token yet. */
type Signer = { signMessage: SignMessage };

export const useCreateOnboarding = defineWrite({
  call: async ({ apiClient }, { email, signMessage }: Signer & { email: string }) => {
    const { authRequest, options } = await signCustodyRequest({ signMessage });
    await apiClient.createOnboarding({ authRequest, email }, options);
  },
  invalidates: () => [buildOnboardingStateKey()],
});

/**
 * The flag steers the cache alone: call doesn't pass it on to the backend.
 */
type VerificationEmail = Signer & { email: string; invalidateOnboardingStateAfterUpdate: boolean };

export const useSendVerificationEmail = defineWrite({
  call: async ({ apiClient }, { email, signMessage }: VerificationEmail) => {
    const { authRequest, options } = await signCustodyRequest({ signMessage });
    await apiClient.sendVerificationEmail({ authRequest, email }, options);
  },
  // With false the list is empty, so the cached onboarding state stays as it is after the e-mail
  // is sent.
  invalidates: ({ invalidateOnboardingStateAfterUpdate }) =>
    invalidateOnboardingStateAfterUpdate ? [buildOnboardingStateKey()] : [],
});

/**
 * Returns the result to the caller and invalidates nothing, as do the next two steps. Screens that
 * read the cached onboarding state see no change until the caller stores or refetches it.
 */
export const useStartPhoneVerification = defineWrite({
  call: async ({ apiClient }, { phone, signMessage }: Signer & { phone: string }) => {
    const { authRequest, options } = await signCustodyRequest({ signMessage });
    return (await apiClient.startPhoneVerification({ phone, authRequest }, options)).data.result;
  },
});

export const useCompletePhoneVerification = defineWrite({
  call: async ({ apiClient }, { phone, code, signMessage }: Signer & { phone: string; code: string }) => {
    const { authRequest, options } = await signCustodyRequest({ signMessage });
    return (await apiClient.completePhoneVerification({ phone, code, authRequest }, options)).data.result;
  },
});

export const useSkipPhone = defineWrite({
  call: async ({ apiClient }, { signMessage }: Signer) => {
    const { authRequest, options } = await signCustodyRequest({ signMessage });
    return (await apiClient.skipPhone({ authRequest }, options)).data.result;
  },
});

export const useMarkNudgedForPushNotifications = defineWrite({
  call: endpoint('markNudgedForPushNotifications'),
});
export const useMarkNudgedForContacts = defineWrite({ call: endpoint('markNudgedForContacts') });
export const useMarkNudgedForInterests = defineWrite({ call: endpoint('markNudgedForInterests') });
export const useSkipConnectAddress = defineWrite({ call: endpoint('skipConnectAddress') });
/**
 * Runs the cache edit after the backend has accepted the write, so a failed call leaves the
 * instructions switched on in the cached context.
 */
export const useDismissNewUserFollowInstructions = defineWrite({
  call: endpoint('dismissNewUserFollowInstructions'),
  // The next start decides by this record what to open, before it has asked the backend.
  onSuccess: ({ queryClient }) =>
    editQueryData<UserAppContextRecord>(queryClient, buildUserAppContextKey(), context =>
      mergeRecords(context, { newUserStatus: { showFollowInstructions: false } }),
    ),
});
