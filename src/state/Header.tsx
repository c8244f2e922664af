/*
 * Keeps header overrides in one state record under each screen's route key, so screens that are
 * mounted together don't overwrite each other's.
 */
import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

/** A screen's header overrides; unset fields keep the header's defaults. */
export type HeaderOptions = {
  hideCancel?: boolean;
  disableCancel?: boolean;
  cancelPopsToTop?: boolean;
  onCancelPress?: () => void;
  onBackPress?: () => void;
};

const useHeaderState = () => {
  const [options, setOptions] = useState<Readonly<Record<string, HeaderOptions>>>({});
  return {
    getHeaderOptions: (routeKey: string): HeaderOptions => options[routeKey] ?? {},
    // Replaces the route's whole entry: { hideCancel: true } followed by { disableCancel: true }
    // leaves only disableCancel set.
    setHeaderOptions: (routeKey: string, headerOptions: HeaderOptions) =>
      setOptions(current => ({ ...current, [routeKey]: headerOptions })),
  };
};

export const [HeaderProvider, useHeader] = createStateContext(useHeaderState, {
  getHeaderOptions: () => ({}),
  setHeaderOptions: () => {},
});
