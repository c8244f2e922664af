/*
 * Keeps at most one launched frame and renders its sheet beside the children, which open or close
 * it through the context.
 */
import { type PropsWithChildren, useRef, useState } from 'react';
import { LaunchFrameBottomSheet } from './LaunchFrameBottomSheet';
import { LaunchFrameContext, type LaunchFrameParams } from './launchContext';

export const LaunchFrameProvider = ({ children }: PropsWithChildren) => {
  const [launch, setLaunch] = useState<{ id: number; params: LaunchFrameParams }>();
  const lastId = useRef(0);

  const launchFrame = (params: LaunchFrameParams) => {
    // A new id gives the sheet a new key, so launching the same params twice still mounts a fresh
    // sheet with fresh frame state.
    lastId.current += 1;
    setLaunch({ id: lastId.current, params });
  };
  const closeFrame = () => setLaunch(undefined);

  return (
    <LaunchFrameContext value={{ launchFrame, closeFrame }}>
      {children}
      {launch && (
        <LaunchFrameBottomSheet
          key={launch.id}
          params={launch.params}
          // A replaced sheet reports its dismissal after the next one has opened.
          onClose={() => setLaunch(current => (current === launch ? undefined : current))}
        />
      )}
    </LaunchFrameContext>
  );
};
