import type { CustodyBearerPayload } from '@/api/records/custodyBearerPayload';
import type { AuthToken, OnboardingInterest, OnboardingState } from '@/api/records/OnboardingState';
import { bare, get, type NoPayload, type Page, post, put } from './operation';

type Registration = {
  authRequest: CustodyBearerPayload;
  recoveryAddress?: string;
  signerSignature: string;
  registerSignature: string;
  deadline: number;
};

export const onboardingOperations = {
  dismissNewUserFollowsBanner: bare.put('/v1/dismiss-new-user-follows-banners'),
  dismissNewUserFollowInstructions: bare.put('/v1/dismiss-new-user-follow-instructions'),
  setTurnstileChallengeState: post<{ onboardingId: string; token?: string; errorCode?: string }>(
    '/v1/turnstile',
  ),
  completePhoneVerification: post<{ phone: string; code: string; authRequest: CustodyBearerPayload }>(
    '/v2/complete-phone-verification',
  ),
  completeRegistration: put<{ lodixProof: { name: string; signature: string; timestamp: number } }>(
    '/v2/complete-registration',
  ),
  getLodix: get<{ lodix: string }, NoPayload>('/v2/lodix'),
  lookupOnboardingState: get<{ email: string }>('/v2/lookup-onboarding-state'),
  markNudgedForContacts: bare.put('/v2/mark-nudged-for-contacts'),
  markNudgedForInterests: bare.put('/v2/mark-nudged-for-interests'),
  markNudgedForPushNotifications: bare.put('/v2/mark-nudged-for-push-notifications'),
  createOnboarding: put<{ authRequest: CustodyBearerPayload; email: string }>('/v2/onboarding'),
  getOnboardingInterests: get<{ filter?: string } & Page, { interests: OnboardingInterest[] }>(
    '/v2/onboarding-interests',
  ),
  submitSelectedOnboardingInterests: post<{
    interests: { type: string; content: unknown }[];
    promptingExistingUsers: boolean;
  }>('/v2/onboarding-interests'),
  getOnboardingState: bare.get<{ state: OnboardingState }>('/v2/onboarding-state'),
  getOnboardingStateAndAuthToken: put<
    { authRequest: CustodyBearerPayload },
    { state: OnboardingState; token: AuthToken }
  >('/v2/onboarding-state'),
  registerZun: put<Registration & { inviteCode?: string }>('/v2/register-zun'),
  generateRegistrationHashes: put<
    { deadline: number; authRequest: CustodyBearerPayload },
    { signerHash: `0x${string}`; registerHash: `0x${string}` }
  >('/v2/registration-hashes'),
  sendVerificationEmail: post<{ authRequest: CustodyBearerPayload; email: string }>(
    '/v2/send-verification-email',
  ),
  startSignedUpAttestations: post<{ email: string; recipientWalletAddress: string }>(
    '/v2/signed-up-attestations',
  ),
  completeSignedUpAttestations: bare.put('/v2/signed-up-attestations'),
  simulateRegisterZun: put<Registration>('/v2/simulate-register-zun'),
  skipConnectAddress: bare.put('/v2/skip-connect-address'),
  skipPhone: put<{ authRequest: CustodyBearerPayload }>('/v2/skip-phone'),
  startPhoneVerification: put<{ phone: string; authRequest: CustodyBearerPayload }>(
    '/v2/start-phone-verification',
  ),
  startVerification: bare.put('/v2/start-verification'),
  updateEmail: post<{ email: string }>('/v2/update-email'),
  setUserReferrer: put<{ username: string }>('/v2/user-referrer'),
};
