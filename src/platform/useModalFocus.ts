import type { RefObject } from 'react';
import type { HostInstance } from 'react-native';

/** No-op: native modals manage focus themselves. */
export const useModalFocus = (_layer: RefObject<HostInstance | null>, _isModal: boolean) => {};
