import type { RefObject } from 'react';
import type { HostInstance } from 'react-native';

/** Phones know by themselves what a modal view covers. */
export const useModalFocus = (_layer: RefObject<HostInstance | null>, _isModal: boolean) => {};
