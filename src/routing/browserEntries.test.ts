/*
 * Checks two calculations on small hand-made states: how many steps back a nested navigation state
 * holds, and which browser entry fits the screen in front once others have closed. The builders
 * fill in only the fields that `countStepsBack` reads, so their results are cast to the library's
 * type.
 */
import type { NavigationState } from '@react-navigation/native';
import { countStepsBack, findEntry } from './browserEntries';

const stack = (...routes: (string | object)[]) => ({
  index: routes.length - 1,
  routes: routes.map(route => (typeof route === 'string' ? { key: route } : route)),
});
/**
 * The last key in `open` is the tab in front. A tab mapped to `undefined` has no screens of its
 * own yet and adds no steps.
 */
const tabs = (open: string[], states: Record<string, object | undefined>) => ({
  index: Object.keys(states).indexOf(open.at(-1)!),
  history: open.map(key => ({ type: 'route', key })),
  routes: Object.entries(states).map(([key, state]) => ({ key, state })),
});

// For 'another tab', two listed tabs make 1 step and the two screens in each add 1 more, so 3.
// With only `home` listed, the screens in `explore` don't count.
it.each([
  ['a first screen', 0, stack('landing')],
  [
    'a stack that covers another',
    3,
    stack({ key: 'app', state: stack('feed', 'quib') }, 'composer', 'preview'),
  ],
  ['the first tab', 1, tabs(['home'], { home: stack('feed', 'quib'), explore: stack('search', 'user') })],
  [
    'another tab',
    3,
    tabs(['home', 'explore'], { home: stack('feed', 'quib'), explore: stack('search', 'user') }),
  ],
  [
    'a tab that was not opened yet',
    1,
    tabs(['home', 'explore'], { home: stack('feed'), explore: undefined }),
  ],
  [
    'an open drawer',
    1,
    { index: 0, history: [{ key: 'tabs' }, { type: 'drawer' }], routes: [{ key: 'tabs' }] },
  ],
])('counts the steps back from %s', (_, steps, state) => {
  expect(countStepsBack(state as unknown as NavigationState)).toBe(steps);
});

/** Each entry is the screen's name and its depth. */
const places = (...entries: string[]) =>
  entries.map(entry => ({ screen: entry.slice(0, -1), steps: Number(entry.at(-1)) }));

// When `quib1` is in front and the entries are `feed0` and `user2`, the last entry at depth 1 or
// less is `feed0`. It is another screen and not the last entry, so a new entry has to go on top of
// it.
it.each([
  ['one screen closes', 'quib1', ['feed0', 'quib1', 'user2'], { index: 1, isNew: false }],
  ['all close', 'feed0', ['feed0', 'quib1', 'user2', 'quibs3'], { index: 0, isNew: false }],
  ['two close and one opens', 'quib1', ['feed0', 'composer1', 'preview2'], { index: 0, isNew: true }],
  ['the menu closes and a screen opens', 'settings1', ['feed0', 'feed1'], { index: 1, isNew: false }],
  ['the upper of two that opened at once closes', 'quib1', ['feed0', 'user2'], { index: 0, isNew: true }],
  [
    'an earlier tab went deeper',
    'search1',
    ['feed0', 'quib1', 'user2', 'quibs3', 'search1', 'user2'],
    { index: 4, isNew: false },
  ],
  ['the page was reloaded', 'feed0', ['quib1'], { index: 0, isNew: false }],
])('finds the entry when %s', (_, front, entries, found) => {
  expect(findEntry(places(front)[0]!, places(...entries))).toEqual(found);
});
