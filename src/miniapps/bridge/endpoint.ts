import type { PageDelivery, PageHandle, PageMessage } from '@/platform/pageViewProps';
import { originOf } from '@/utilities/hostOf';
import type { HostEvent } from '../formats/host';
import { parsePageMessage } from './parsePageMessage';
import type { MessageListener, RpcReply } from './rpc';

/** Empty while no page is shown. */
export type PageViewHolder = { readonly current: PageHandle | null };

const assertMessageType = (type: string) => {
  if (type !== 'message') throw new Error(`Got an unexpected event type "${type}". Expected "message".`);
};

/** Carries messages between the app and a page view. What it sends reaches only pages of `frameOrigin`. */
export const createWebViewRpcEndpoint = (pageView: PageViewHolder, frameOrigin: string) => {
  const listeners: MessageListener[] = [];

  const send = (action: string, delivery: Omit<PageDelivery, 'origin'>) => {
    if (!pageView.current) throw new Error(`Failed to ${action} to WebView via postMessage`);
    pageView.current.send({ ...delivery, origin: frameOrigin });
  };

  return {
    addEventListener: (type: string, listener: MessageListener) => {
      assertMessageType(type);
      listeners.push(listener);
    },
    removeEventListener: (type: string, listener: MessageListener) => {
      assertMessageType(type);
      if (listeners.includes(listener)) listeners.splice(listeners.indexOf(listener), 1);
    },
    onMessage: ({ url, data }: PageMessage) => {
      const event = { origin: originOf(url), data: parsePageMessage(data) };
      for (const listener of [...listeners]) {
        if (typeof listener === 'function') listener(event);
        else listener.handleEvent(event);
      }
    },
    postMessage: (reply: RpcReply) =>
      send('return RPC response', {
        domEvent: { type: 'VellomireFrameCallback', data: reply },
        windowMessage: reply,
      }),
    emit: (event: HostEvent) =>
      send('send Event', {
        domEvent: { type: 'VellomireFrameEvent', data: event },
        windowMessage: { type: 'frameEvent', event },
      }),
    emitEthProvider: (event: string, params: unknown[]) =>
      send('send EthProvider Event', {
        domEvent: { type: 'VellomireFrameEthProviderEvent', data: { event, params } },
        windowMessage: { type: 'frameEthProviderEvent', event, params },
      }),
  };
};

export type Endpoint = ReturnType<typeof createWebViewRpcEndpoint>;
