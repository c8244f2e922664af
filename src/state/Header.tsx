import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

/** What a running screen changes about its header; a field that is not set leaves the header's own default. */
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
    setHeaderOptions: (routeKey: string, headerOptions: HeaderOptions) =>
      setOptions(current => ({ ...current, [routeKey]: headerOptions })),
  };
};

export const [HeaderProvider, useHeader] = createStateContext(useHeaderState, {
  getHeaderOptions: () => ({}),
  setHeaderOptions: () => {},
});
