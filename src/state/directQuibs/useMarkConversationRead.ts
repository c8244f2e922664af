import { useQueryClient } from '@tanstack/react-query';
import { markReadLocally, type OwnConversation, usePostConversationRead } from '@/api/directQuibs/readState';
import { useWebSockets } from '@/state/stream/WebSocketsProvider';

/** Tells the backend over the stream, or by a request when that is down. With `enabled` false, only the cache changes. */
export const useMarkConversationRead = () => {
  const queryClient = useQueryClient();
  const { send } = useWebSockets();
  const postRead = usePostConversationRead();

  return async ({ zun, conversationId, enabled }: OwnConversation & { enabled?: boolean }) => {
    markReadLocally(queryClient, { zun, conversationId });
    if (enabled === false) return;
    try {
      send({
        message: { messageType: 'direct-quib-read', payload: { conversationId }, data: conversationId },
      });
    } catch {
      await postRead({ zun, conversationId });
    }
  };
};
