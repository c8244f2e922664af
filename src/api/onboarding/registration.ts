import { type FamilyTools, recordFamily, useOperation } from '@/api/cache/family';
import { compactQueryKey } from '@/api/cache/queryKey';
import { defineWrite } from '@/api/cache/write';
import { isVellomireApiError } from '@/api/client/apiErrors';
import { signCustodyRequest, signUsernameProof } from '@/api/client/custodyBearer';
import type { SignMessage } from '@/api/client/VellomireApiClientProvider';

/** How long a registration's signatures are valid, in seconds. */
export const registrationLifetime = 600;

type Registration = {
  signMessage: SignMessage;
  signDigest: (digest: `0x${string}`) => Promise<string>;
  recoveryAddress?: string;
};

/** Builds the registration request by signing the digests that the backend provides. */
const signRegistration = async (
  { apiClient }: FamilyTools,
  { signMessage, signDigest, recoveryAddress }: Registration,
) => {
  const { authRequest, options } = await signCustodyRequest({ signMessage });
  const deadline = Math.floor(Date.now() / 1000) + registrationLifetime;
  const { data } = await apiClient.generateRegistrationHashes({ deadline, authRequest }, options);
  const signerSignature = await signDigest(data.result.signerHash);
  const registerSignature = await signDigest(data.result.registerHash);
  return { body: { authRequest, recoveryAddress, signerSignature, registerSignature, deadline }, options };
};

type Submission = Registration & { inviteCode?: string; onSend: () => void };

const submit = async (tools: FamilyTools, { inviteCode, onSend, ...registration }: Submission) => {
  const { body, options } = await signRegistration(tools, registration);
  onSend();
  return tools.apiClient.registerZun({ ...body, inviteCode }, options);
};

let lastSubmission: Promise<unknown> | undefined;

/** Registers the account's zun. The backend completes it asynchronously. */
export const useRegisterZun = defineWrite({
  call: (tools, submission: Submission) => {
    const response = submit(tools, submission);
    lastSubmission = response;
    return response;
  },
});

/** Checks that a registration would succeed, before the user pays for it. */
export const useSimulateRegisterZun = defineWrite({
  call: async (tools, registration: Registration) => {
    // Whoever went back meanwhile may have sent an invite code, and would pay for nothing.
    await Promise.allSettled([lastSubmission]);
    const { body, options } = await signRegistration(tools, registration);
    return tools.apiClient.simulateRegisterZun(body, options);
  },
});

type Completion = {
  custodyAddress: `0x${string}`;
  username: string;
  typedDataSigner: Parameters<typeof signUsernameProof>[1];
  /** In seconds, by the name registry's clock. */
  timestamp: number;
};

/** Claims the username that completes an account. */
export const useCompleteRegistration = defineWrite({
  call: async ({ apiClient }, { custodyAddress, username: name, typedDataSigner, timestamp }: Completion) => {
    const signature = await signUsernameProof({ name, timestamp, owner: custodyAddress }, typedDataSigner);
    return apiClient.completeRegistration({ lodixProof: { name, signature, timestamp } });
  },
});

const isLodixAvailable = recordFamily({
  key: ({ lodix }: { lodix?: string }) => compactQueryKey(['isLodixAvailable', lodix]),
  fetch: async ({ apiClient }, { lodix }: { lodix: string }) => {
    try {
      await apiClient.getLodix({ lodix });
      return { isAvailable: false };
    } catch (failure) {
      // Only a 400 means that the name is free; other errors are inconclusive.
      if (isVellomireApiError(failure) && failure.status === 400) return { isAvailable: true };
      throw failure;
    }
  },
});

const bindFetchIsLodixAvailable = (tools: FamilyTools) => (name: { lodix: string }) =>
  isLodixAvailable.buildFetcher(tools, name)();

/** Never cached: a name that was free a moment ago may be taken now. */
export const useFetchIsLodixAvailable = () => useOperation(bindFetchIsLodixAvailable);
