import { useEffect, useState } from 'react';
import type { Emit } from '../formats/host';
import { createWebViewRpcEndpoint, type PageViewHolder } from './endpoint';
import { type Exposure, exposeToEndpoint } from './exposeToEndpoint';

/**
 * The endpoint stays for as long as its owner, which shows pages of one origin: a new one would miss the messages that
 * come before its listeners. `emit` does nothing while there is no page: a sheet or a write may outlive it.
 */
export const useWebViewRpcEndpoint = (pageView: PageViewHolder, frameOrigin: string) => {
  const [endpoint] = useState(() => createWebViewRpcEndpoint(pageView, frameOrigin));
  const emit: Emit = event => {
    if (pageView.current) endpoint.emit(event);
  };
  return { endpoint, onMessage: endpoint.onMessage, emit };
};

/** A changed host object replaces the previous one within one task, so no message falls between the two. */
export const useExposeWebViewToEndpoint = ({ endpoint, sdk, frameOrigin, ethProvider }: Exposure) =>
  useEffect(
    () => exposeToEndpoint({ endpoint, sdk, frameOrigin, ethProvider }),
    [endpoint, sdk, frameOrigin, ethProvider],
  );
