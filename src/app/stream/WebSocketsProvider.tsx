import { createContext, type PropsWithChildren, use, useEffect, useState } from 'react';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { MessageStream } from './MessageStream';

type WebSockets = Pick<MessageStream, 'send' | 'registerOnMessageCallback'>;

const WebSocketsContext = createContext<WebSockets>({ send: () => {}, registerOnMessageCallback: () => {} });

/** The stream of messages from the backend, for as long as somebody is signed in. */
export const WebSocketsProvider = ({ children }: PropsWithChildren) => {
  const { apiClient } = useVellomireApiClient();
  const [stream] = useState(
    () =>
      new MessageStream({
        getUrl: () => apiClient.webSocketUrl,
        getAuthTokenSource: () => apiClient.options.getAuthToken,
      }),
  );

  useEffect(() => {
    stream.start();
    return stream.stop;
  }, [stream]);

  return <WebSocketsContext value={stream}>{children}</WebSocketsContext>;
};

export const useWebSockets = () => use(WebSocketsContext);
