/*
 * Pins down what toJson writes for values that JSON.stringify would omit, reject or fail on.
 */
import { toJson } from './debugText';

/**
 * Used twice side by side but never inside itself, so both copies must be written out.
 */
const shared = { id: 1 };
const cycle: Record<string, unknown> = { name: 'a' };
cycle.children = [{ parent: cycle }];

test.each([
  [undefined, 'null'],
  [{ amount: 10n, onClose: () => {} }, '{"amount":"10"}'],
  [[shared, shared], '[{"id":1},{"id":1}]'],
  [cycle, '{"name":"a","children":[{"parent":"[Circular]"}]}'],
  [{ toJSON: () => JSON.parse('{') }, expect.stringContaining('Unreadable')],
])('odd value %# can be written', (value, text) => {
  expect(toJson(value)).toEqual(text);
});
