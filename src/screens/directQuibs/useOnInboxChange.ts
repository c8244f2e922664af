import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent } from 'react';
import { useWebSockets } from '@/state/stream/WebSocketsProvider';
import { useAppState } from '@/utilities/useAppState';

/** Changes announced within this time are handled at once. */
const changesDelay = 500;

/** The screen is in front, and so is the app. */
export const useIsWatched = () => {
  const isFocused = useIsFocused();
  return useAppState() === 'active' && isFocused;
};

/** The stream only says that something in the inbox has changed. Runs while the screen is watched. */
export const useOnInboxChange = (cbReferenceId: string, onChange: () => unknown) => {
  const isWatched = useIsWatched();
  const { registerOnMessageCallback } = useWebSockets();
  const run = useEffectEvent(onChange);
  useEffect(() => {
    if (!isWatched) return;
    let timer: ReturnType<typeof setTimeout> | undefined;
    const listen = (cb: () => void) =>
      registerOnMessageCallback({ messageType: 'refresh-self-direct-quibs-inbox', cbReferenceId, cb });
    const report = () => {
      timer = undefined;
      run();
    };
    listen(() => {
      if (timer === undefined) timer = setTimeout(report, changesDelay);
    });
    return () => {
      clearTimeout(timer);
      listen(() => {});
    };
  }, [isWatched, registerOnMessageCallback, cbReferenceId]);
};
