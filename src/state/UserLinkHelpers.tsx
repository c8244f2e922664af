import { createStateContext } from '@/utilities/createStateContext';

const useUserLinks = ({ screenUserZun }: { screenUserZun?: number }) => {
  'use memo';
  return {
    screenUserZun,
    shouldLinkToUser: ({ zun }: { zun: number }) => zun !== screenUserZun,
  };
};

/** The user whose profile encloses the caller, so that tapping them doesn't open it again. */
export const [UserLinkHelpersProvider, useUserLinkHelpers] = createStateContext<
  ReturnType<typeof useUserLinks>,
  { screenUserZun?: number }
>(useUserLinks, { screenUserZun: undefined, shouldLinkToUser: () => true });
