import { defineWrite, endpoint } from '@/api/cache/write';

export const useRegisterDevice = defineWrite({ call: endpoint('registerDevice') });
export const useUnregisterDevice = defineWrite({ call: endpoint('unregisterDevice') });

/** Has the backend push a test notification to the account's devices. */
export const useSendTestPushNotification = defineWrite({
  call: async ({ apiClient }) => void (await apiClient.sendPushNotification({})),
});
