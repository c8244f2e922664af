import { useComposer } from '../ComposerProvider';

/** Sets the thread's channel; without a key, the thread goes to Home. */
export const useSelectChannel = () => {
  const { store } = useComposer();
  return (channelKey?: string) => store.update(thread => ({ ...thread, channelKey }));
};
