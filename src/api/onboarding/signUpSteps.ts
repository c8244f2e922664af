import { callHook, type FamilyTools, useOperation } from '@/api/cache/family';
import { signCustodyRequest } from '@/api/client/custodyBearer';
import type { SignMessage } from '@/api/client/VellomireApiClientProvider';
import { buildOnboardingStateKey } from './onboardingState';

/** These requests prove the custody key: there may be no auth token yet that would do. */
type Signer = { signMessage: SignMessage };

const invalidateOnboardingState = ({ queryClient }: FamilyTools) => {
  queryClient.invalidateQueries({ queryKey: buildOnboardingStateKey() });
};

const bindCreateOnboarding =
  (tools: FamilyTools) =>
  async ({ email, signMessage }: Signer & { email: string }) => {
    const { authRequest, options } = await signCustodyRequest({ signMessage });
    await tools.apiClient.createOnboarding({ authRequest, email }, options);
    invalidateOnboardingState(tools);
  };

type VerificationEmail = Signer & { email: string; invalidateOnboardingStateAfterUpdate: boolean };

const bindSendVerificationEmail =
  (tools: FamilyTools) =>
  async ({ email, invalidateOnboardingStateAfterUpdate, signMessage }: VerificationEmail) => {
    const { authRequest, options } = await signCustodyRequest({ signMessage });
    await tools.apiClient.sendVerificationEmail({ authRequest, email }, options);
    if (invalidateOnboardingStateAfterUpdate) invalidateOnboardingState(tools);
  };

const bindStartPhoneVerification =
  ({ apiClient }: FamilyTools) =>
  async ({ phone, signMessage }: Signer & { phone: string }) => {
    const { authRequest, options } = await signCustodyRequest({ signMessage });
    return (await apiClient.startPhoneVerification({ phone, authRequest }, options)).data.result;
  };

const bindCompletePhoneVerification =
  ({ apiClient }: FamilyTools) =>
  async ({ phone, code, signMessage }: Signer & { phone: string; code: string }) => {
    const { authRequest, options } = await signCustodyRequest({ signMessage });
    return (await apiClient.completePhoneVerification({ phone, code, authRequest }, options)).data.result;
  };

const bindSkipPhone =
  ({ apiClient }: FamilyTools) =>
  async ({ signMessage }: Signer) => {
    const { authRequest, options } = await signCustodyRequest({ signMessage });
    return (await apiClient.skipPhone({ authRequest }, options)).data.result;
  };

export const useCreateOnboarding = () => useOperation(bindCreateOnboarding);
export const useSendVerificationEmail = () => useOperation(bindSendVerificationEmail);
export const useStartPhoneVerification = () => useOperation(bindStartPhoneVerification);
export const useCompletePhoneVerification = () => useOperation(bindCompletePhoneVerification);
export const useSkipPhone = () => useOperation(bindSkipPhone);

export const useMarkNudgedForPushNotifications = callHook('markNudgedForPushNotifications');
export const useMarkNudgedForContacts = callHook('markNudgedForContacts');
export const useMarkNudgedForInterests = callHook('markNudgedForInterests');
export const useSkipConnectAddress = callHook('skipConnectAddress');
export const useDismissNewUserFollowInstructions = callHook('dismissNewUserFollowInstructions');
