import type { FamilyTools } from '@/api/cache/family';
import { attemptSend, isDelivered, withdrawMessage } from '@/api/directQuibs/send';
import { waitForPaint } from '@/utilities/scheduling';
import { Outbox } from './Outbox';

export const createOutbox = (zun: number, tools: FamilyTools) =>
  new Outbox(zun, {
    isSignedIn: sender => tools.apiClient.options.meta?.zun === sender,
    // The queued copy is painted first: a send edits the conversation and every inbox.
    send: attempt => waitForPaint().then(() => attemptSend(tools, attempt)),
    isDelivered: data => isDelivered(tools, data),
    withdraw: data => withdrawMessage(tools.queryClient, data),
  });
