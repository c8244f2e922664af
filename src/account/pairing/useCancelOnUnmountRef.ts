import { useEffect, useRef } from 'react';
import type { CancelController } from '@/cryptography/keyAgreement';

/** The record that ends a screen's pairing loops when the screen closes. */
export const useCancelOnUnmountRef = () => {
  const ref = useRef<CancelController>({ cancel: false });
  useEffect(() => {
    const controller = ref.current;
    controller.cancel = false;
    return () => {
      controller.cancel = true;
    };
  }, []);
  return ref;
};
