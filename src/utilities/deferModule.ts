import { useEffect, useState } from 'react';

export type DeferredModule<Module> = { loaded?: Module; load: () => Promise<Module> };

/** Code that a browser downloads apart from the start-up scripts. A failed download can be tried again. */
export const deferModule = <Module>(importModule: () => Promise<Module>) => {
  const deferred: DeferredModule<Module> = {
    load: async () => {
      deferred.loaded ??= await importModule();
      return deferred.loaded;
    },
  };
  return deferred;
};

/** Loads the module on mount. Once it has been loaded, it is there on the first render. */
export const useDeferredModule = <Module>(deferred: DeferredModule<Module>) => {
  const [state, setState] = useState<{ module?: Module; error?: unknown }>({ module: deferred.loaded });
  const isPending = !state.module && !state.error;
  useEffect(() => {
    if (!isPending) return;
    deferred.load().then(
      module => setState({ module }),
      error => setState({ error }),
    );
  }, [deferred, isPending]);
  return { ...state, retry: async () => setState({}) };
};
