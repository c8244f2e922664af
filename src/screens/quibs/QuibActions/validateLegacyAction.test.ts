/*
 * Overrides one or two fields of a valid link per case and checks the resulting action or message.
 */
import { validateLegacyAction } from './validateLegacyAction';

const valid = { name: 'x'.repeat(20), icon: 'star', actionType: 'post', postUrl: 'https://a.example' };

test.each([
  [{}, expect.objectContaining({ octicon: 'star' })],
  [{ name: '', icon: '' }, 'Missing name'],
  [{ name: 'x'.repeat(21) }, 'Name must <= 20 characters'],
  [{ icon: 'constructor' }, 'Invalid icon'],
  [{ actionType: undefined }, 'Missing action type'],
  [{ actionType: 'POST' }, 'Invalid action type'],
  [{ postUrl: '' }, 'Missing post URL'],
])('validates a link with %j', (change, expected) => {
  expect(validateLegacyAction({ ...valid, ...change })).toEqual(expected);
});
