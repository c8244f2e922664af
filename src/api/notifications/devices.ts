import { defineWrite, endpoint } from '@/api/cache/write';

export const useRegisterDevice = defineWrite({ call: endpoint('registerDevice') });
export const useUnregisterDevice = defineWrite({ call: endpoint('unregisterDevice') });
