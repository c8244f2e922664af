import { createStateContext } from '@/utilities/createStateContext';

const useQuibLinks = ({ screenQuibHash }: { screenQuibHash?: string }) => {
  'use memo';
  return {
    screenQuibHash,
    shouldLinkToQuib: ({ quibHash }: { quibHash: string }) => quibHash !== screenQuibHash,
  };
};

/** The quib that what is drawn inside belongs to: a tap on it must not open its thread once more. */
export const [QuibLinkHelpersProvider, useQuibLinkHelpers] = createStateContext<
  ReturnType<typeof useQuibLinks>,
  { screenQuibHash?: string }
>(useQuibLinks, { screenQuibHash: undefined, shouldLinkToQuib: () => true });
