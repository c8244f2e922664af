/*
 * Ties one MessageStream to the provider's life: it is created on the first render, started by the
 * effect and stopped on unmount. In between, changes of the app state are passed to it, which lets
 * it drop a connection after a long absence.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { AppState } from 'react-native';
import { useVellomireApiClient } from '@/api/client/VellomireApiClientProvider';
import { createStateContext, throwsOutside } from '@/utilities/createStateContext';
import { MessageStream } from './MessageStream';

type WebSockets = Pick<MessageStream, 'send' | 'registerOnMessageCallback' | 'onRecovery'>;

const useMessageStream = (): WebSockets => {
  const { apiClient } = useVellomireApiClient();
  const [stream] = useState(
    () =>
      new MessageStream({
        // Both getters read the client's fields at each check, so a token source that is set later
        // is found without a new stream.
        getUrl: () => apiClient.webSocketUrl,
        getAuthTokenSource: () => apiClient.options.getAuthToken,
      }),
  );
  useEffect(() => {
    stream.start();
    const subscription = AppState.addEventListener('change', stream.followAppState);
    return () => {
      subscription.remove();
      stream.stop();
    };
  }, [stream]);
  return stream;
};

/** The backend's message stream, connected while signed in. */
export const [WebSocketsProvider, useWebSockets] = createStateContext(useMessageStream, {
  send: throwsOutside('WebSocketsProvider'),
  registerOnMessageCallback: () => {},
  onRecovery: () => () => {},
});

/** Runs when messages of the stream may have been missed. */
export const useOnStreamRecovery = (callback: () => void) => {
  const { onRecovery } = useWebSockets();
  // Runs the latest callback, so passing a new function on each render doesn't subscribe again.
  const run = useEffectEvent(callback);
  useEffect(() => onRecovery(() => run()), [onRecovery]);
};
