/*
 * Buys invites from a stub that numbers each request, so a repeated URL shows that no second
 * request was sent.
 */
import { renderWithApi } from '@/testing/renderWithApi';
import { boughtInvite, useCreateInvite } from './paidInvites';

test('a bought invite is paid for once, until it has been passed on', async () => {
  let count = 0;
  const { result } = await renderWithApi(useCreateInvite, {
    'PUT /v2/invite': () => ({ body: { result: { inviteUrl: `invite ${++count}` } } }),
  });
  const buy = () => result.current();
  expect([await buy(), await buy()]).toEqual(['invite 1', 'invite 1']);
  // Forgetting the link is what lets the next call pay again.
  boughtInvite().forget();
  expect(await buy()).toBe('invite 2');
});
