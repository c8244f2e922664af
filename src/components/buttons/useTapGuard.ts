import { NavigationContext } from '@react-navigation/native';
import { use, useEffect, useLayoutEffect, useRef, useState } from 'react';
import { tapGuard } from './tapGuard';

export type ControlGuard = {
  /** False while the control should look disabled. */
  isOpen: boolean;
  /** Whether the press that is being handled counts. */
  accepts: () => boolean;
};

/** For a control that signs, pays, pairs or hands over a key: keeps stray taps from it. */
export const useTapGuard = (): ControlGuard => {
  const [isOpen, setIsOpen] = useState(false);
  const navigation = use(NavigationContext);
  useLayoutEffect(() => tapGuard.join(setIsOpen), []);
  useEffect(() => {
    // The screen above has closed, or this one has finished sliding in.
    const stops = ['focus', 'transitionEnd'].map(event =>
      navigation?.addListener(event as 'focus', tapGuard.restart),
    );
    return () => {
      for (const stop of stops) stop?.();
    };
  }, [navigation]);
  return { isOpen, accepts: tapGuard.accepts };
};

/** For a control that needs no guard at the moment. One that loses its guard would stay marked as disabled. */
export const openGuard: ControlGuard = { isOpen: true, accepts: () => true };

/** For a control among others that are tapped all the time: only taps meant for the screen before are kept from it. */
export const useArrivalGuard = (): ControlGuard => {
  const guard = useTapGuard();
  const [hasOpened, setHasOpened] = useState(false);
  if (guard.isOpen && !hasOpened) setHasOpened(true);
  return hasOpened ? openGuard : guard;
};

/** Restarts the guard whenever this value changes: nobody has read the new one as it appears. */
export const useGuardedChange = (value: unknown) => {
  // biome-ignore lint/correctness/useExhaustiveDependencies: the value only tells when to run.
  useLayoutEffect(() => tapGuard.restart(), [value]);
};

/** The same for a fee, of which small changes come with every block. */
export const useGuardedRise = (fee = 0) => {
  const last = useRef(0);
  useLayoutEffect(() => {
    // The first one costs no further wait, unless it comes late.
    const isAwaited = !last.current && !tapGuard.accepts();
    if (fee > last.current * 1.1 && !isAwaited) tapGuard.restart();
    last.current = fee;
  }, [fee]);
};
