import { useState } from 'react';
import { useConnectionStatus } from '@/account/ConnectionStatus';
import { useLatest } from '@/utilities/hooks';
import { imageRequestHeaders } from './imageRequestHeaders';

type Failure = 'svg' | 'broken';

const broken = new Map<string, { failure: Failure; until: number }>();
const failureCacheTime = 5 * 60_000;

const knownFailure = (uri: string) => {
  const known = broken.get(uri);
  return known && known.until > Date.now() ? known.failure : undefined;
};

/**
 * Finds out why an image failed to load. A response from the host is cached for a while so that scrolling
 * doesn't repeat the request; network errors aren't, so the next render retries.
 */
const examineFailure = async (uri: string): Promise<Failure> => {
  const known = knownFailure(uri);
  if (known) return known;
  try {
    const { headers } = await fetch(uri, { method: 'HEAD', headers: imageRequestHeaders });
    const failure = headers.get('content-type')?.startsWith('image/svg+xml') ? 'svg' : 'broken';
    if (broken.size > 1000) broken.clear();
    broken.set(uri, { failure, until: failure === 'svg' ? Infinity : Date.now() + failureCacheTime });
    return failure;
  } catch {
    return 'broken';
  }
};

/** The load failure for this URI, if any. The URI changes when a view is recycled. */
export const useFailedPicture = (uri: string | undefined) => {
  const { isDeviceConnected } = useConnectionStatus();
  const [last, setLast] = useState<{ uri: string; failure: Failure; wasOffline: boolean }>();
  const latest = useLatest({ uri, isDeviceConnected });
  const onError = async () => {
    if (!uri) return;
    const failure = await examineFailure(uri);
    if (latest.current.uri !== uri) return;
    setLast({ uri, failure, wasOffline: !latest.current.isDeviceConnected });
  };
  // Retry images that failed offline once the connection returns.
  if (last?.wasOffline && isDeviceConnected) setLast(undefined);
  const failure = uri && (last?.uri === uri ? last.failure : knownFailure(uri));
  return { failure: failure || undefined, onError };
};
