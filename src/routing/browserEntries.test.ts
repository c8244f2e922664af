import type { NavigationState } from '@react-navigation/native';
import { countStepsBack, findEntry } from './browserEntries';

const stack = (...routes: (string | object)[]) => ({
  index: routes.length - 1,
  routes: routes.map(route => (typeof route === 'string' ? { key: route } : route)),
});
const tabs = (open: string[], states: Record<string, object | undefined>) => ({
  index: Object.keys(states).indexOf(open.at(-1)!),
  history: open.map(key => ({ type: 'route', key })),
  routes: Object.entries(states).map(([key, state]) => ({ key, state })),
});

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

it.each([
  ['one screen closes', 1, [0, 1, 2], 1],
  ['all close', 0, [0, 1, 2, 3], 0],
  ['two close and one opens', 1, [0, 1, 2], 1],
  ['one closes and one opens', 1, [0, 1], 1],
  ['the upper of two that opened at once closes', 1, [0, 2], 1],
  ['an earlier tab went deeper', 1, [0, 1, 2, 3, 1, 2], 4],
  ['the page was reloaded', 0, [1], 0],
])('finds the entry when %s', (_, stepsBack, entries, place) => {
  expect(findEntry(stepsBack, entries)).toBe(place);
});
