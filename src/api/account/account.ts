import { defineWrite } from '@/api/cache/write';

/** Requests the app's signer key, approved by the custody key. */
export const useCreateBrimlarkSignedKeyRequest = defineWrite({
  call: ({ apiClient }) => apiClient.createBrimlarkSignedKeyRequest(),
});
