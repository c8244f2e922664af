import type { NavigationState, PartialState } from '@react-navigation/native';

type State = NavigationState | PartialState<NavigationState>;

/** How often one can go back before leaving the app. */
export const countStepsBack = ({ routes, index = routes.length - 1, history }: State): number => {
  // Tabs and drawers list what one returns to; a stack returns through all its screens.
  const listed = (history as { key?: string }[] | undefined)?.map(({ key }) => key);
  const open = routes.filter(({ key }, place) => (listed ? listed.includes(key) : place <= index));
  const own = (listed ?? open).length - 1;
  return open.reduce((steps, { state }) => steps + (state ? countStepsBack(state) : 0), own);
};

/**
 * Finds the browser's entry for the screen in front after others have closed, given the steps back from that screen
 * and from each entry up to the current one. A screen that opened in the same step replaces the first closed one.
 */
export const findEntry = (stepsBack: number, entries: readonly number[]) => {
  const index = entries.findLastIndex(steps => steps <= stepsBack);
  return entries[index] === stepsBack ? index : Math.min(index + 1, entries.length - 1);
};
