/*
 * Offers the prepare and state requests of a video upload as separate write hooks that resolve to
 * the unwrapped result.
 */
import { defineWrite } from '@/api/cache/write';
import type { InputOf } from '@/api/operations/operations';

export const usePrepareVideoUpload = defineWrite({
  call: async ({ apiClient }, input: InputOf<'prepareVideoUpload'>) =>
    (await apiClient.prepareVideoUpload(input)).data.result,
});

export const useGetVideoState = defineWrite({
  call: async ({ apiClient }, input: InputOf<'getVideoState'>) =>
    (await apiClient.getVideoState(input)).data.result.video,
});
