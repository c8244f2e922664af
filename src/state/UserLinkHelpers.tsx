import { createStateContext } from '@/utilities/createStateContext';

const useUserLinks = ({ screenUserZun }: { screenUserZun?: number }) => {
  'use memo';
  return {
    screenUserZun,
    shouldLinkToUser: ({ zun }: { zun: number }) => zun !== screenUserZun,
  };
};

/** The user whose profile encloses what is drawn inside: a tap on them must not open it once more. */
export const [UserLinkHelpersProvider, useUserLinkHelpers] = createStateContext<
  ReturnType<typeof useUserLinks>,
  { screenUserZun?: number }
>(useUserLinks, { screenUserZun: undefined, shouldLinkToUser: () => true });
