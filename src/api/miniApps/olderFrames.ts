import { defineWrite, endpoint } from '@/api/cache/write';
import { requireResult } from '@/api/client/requireResult';
import type { InputOf } from '@/api/operations/operations';

export const usePostFrameAction = defineWrite({
  call: async ({ apiClient }, input: InputOf<'postFrameAction'>) =>
    requireResult('postFrameAction', await apiClient.postFrameAction(input)).result,
});

export const usePostFrameRedirect = defineWrite({
  call: async ({ apiClient }, input: InputOf<'postFrameRedirect'>) =>
    requireResult('postFrameRedirect', await apiClient.postFrameRedirect(input), 'redirectUrl').result,
});

export const usePostFrameTransaction = defineWrite({
  call: async ({ apiClient }, input: InputOf<'postFrameTransaction'>) =>
    requireResult('postFrameTransaction', await apiClient.postFrameTransaction(input), 'transaction').result,
});

export const usePostFrameJSON = defineWrite({
  call: async ({ apiClient }, input: InputOf<'postFrameJSON'>) =>
    requireResult('postFrameJSON', await apiClient.postFrameJSON(input)).result,
});

export const useReportFrameTransaction = defineWrite({ call: endpoint('reportFrameTransaction') });
