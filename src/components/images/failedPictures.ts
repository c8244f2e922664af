import { useState } from 'react';
import { useConnectionStatus } from '@/account/ConnectionStatus';
import { useLatest } from '@/utilities/hooks';
import { imageRequestHeaders } from './imageRequestHeaders';

type Failure = 'svg' | 'broken';

const broken = new Map<string, { failure: Failure; until: number }>();
const rememberFor = 5 * 60_000;

const knownFailure = (uri: string) => {
  const known = broken.get(uri);
  return known && known.until > Date.now() ? known.failure : undefined;
};

/**
 * Finds out why a picture didn't load. What its host answers holds for a while, so that a scrolled list doesn't ask
 * again and again; without an answer the connection may be at fault, and the next drawing tries anew.
 */
const examineFailure = async (uri: string): Promise<Failure> => {
  const known = knownFailure(uri);
  if (known) return known;
  try {
    const { headers } = await fetch(uri, { method: 'HEAD', headers: imageRequestHeaders });
    const failure = headers.get('content-type')?.startsWith('image/svg+xml') ? 'svg' : 'broken';
    if (broken.size > 1000) broken.clear();
    broken.set(uri, { failure, until: failure === 'svg' ? Infinity : Date.now() + rememberFor });
    return failure;
  } catch {
    return 'broken';
  }
};

/** How the loading of this address failed, if it did. Recycled views hand in one address after the other. */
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
  // What only lacked a connection is loaded as soon as there is one.
  if (last?.wasOffline && isDeviceConnected) setLast(undefined);
  const failure = uri && (last?.uri === uri ? last.failure : knownFailure(uri));
  return { failure: failure || undefined, onError };
};
