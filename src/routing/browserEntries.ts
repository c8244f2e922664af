import { findFocusedRoute, type NavigationState, type PartialState } from '@react-navigation/native';

type State = NavigationState | PartialState<NavigationState>;

/** How often one can go back before leaving the app. */
export const countStepsBack = ({ routes, index = routes.length - 1, history }: State): number => {
  // Tabs and drawers list what one returns to; a stack returns through all its screens.
  const listed = (history as { key?: string }[] | undefined)?.map(({ key }) => key);
  const open = routes.filter(({ key }, place) => (listed ? listed.includes(key) : place <= index));
  const own = (listed ?? open).length - 1;
  return open.reduce((steps, { state }) => steps + (state ? countStepsBack(state) : 0), own);
};

/** The screen in front, and the steps back from it. */
type Place = { screen?: string; steps: number };

export const placeOf = (state: State): Place => ({
  screen: findFocusedRoute(state)?.key,
  steps: countStepsBack(state),
});

/**
 * Finds the browser's entry to return to after screens have closed, among those up to the current one. A screen that
 * opened in the same step gets a new entry on top of it, so that Forward can't open the closed ones again: one of them
 * may have published something.
 */
export const findEntry = ({ screen, steps }: Place, entries: readonly Place[]) => {
  const index = entries.findLastIndex(entry => entry.steps <= steps);
  const isThere = index === entries.length - 1 || entries[index]?.screen === screen;
  const below = isThere ? -1 : entries.findLastIndex(entry => entry.steps < steps);
  return below < 0 ? { index: Math.max(index, 0), isNew: false } : { index: below, isNew: true };
};
