import { createStateContext } from '@/utilities/createStateContext';

const useQuibLinks = ({ screenQuibHash }: { screenQuibHash?: string }) => {
  'use memo';
  return {
    screenQuibHash,
    shouldLinkToQuib: ({ quibHash }: { quibHash: string }) => quibHash !== screenQuibHash,
  };
};

/** The enclosing quib, so that tapping a link to it doesn't open its thread again. */
export const [QuibLinkHelpersProvider, useQuibLinkHelpers] = createStateContext<
  ReturnType<typeof useQuibLinks>,
  { screenQuibHash?: string }
>(useQuibLinks, { screenQuibHash: undefined, shouldLinkToQuib: () => true });
