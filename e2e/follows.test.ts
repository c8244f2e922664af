/*
 * Checks the lists of who follows whom, for another person and for the reader's own account. The
 * people expected on the page are read from the app through calls, so that page and app have to
 * agree.
 */
import { startApp } from './startApp';
import { press, see, seeNo } from './steps';

test("another person's lists open on the linked tab, and one that fails leaves the others", async () => {
  const app = await startApp();
  const { zun } = (await app.call('dot', 'getUserByUsername', { username: 'pilar' })).result.user;
  const [follower] = (await app.call('dot', 'getFollowers', { zun })).result.users;
  // Both the linked list and the profile fail to load. The page must still offer a retry there and
  // show the followers in the next tab.
  await app.setRules([
    { operation: 'GET /v2/following', status: 500 },
    { operation: 'GET /v2/user-by-zun', status: 500 },
  ]);
  const page = await app.open(`/~/profiles/${zun}/following`);
  await page.getByRole('tab', { name: 'Following', selected: true }).waitFor();
  await page.getByRole('button', { name: /retry|try again/i }).waitFor();
  await press(page, page.getByRole('tab', { name: 'Followers', exact: true }));
  await see(page, `@${follower?.username}`);
  expect(await page.getByText('Find your friends').count()).toBe(0);
  // That tab was never opened, so its list must not have been asked for.
  expect(await app.requests('GET /v2/followers-you-know')).toEqual([]);

  await page.goto(`${app.url}/nobody-at-all/followers`);
  await see(page, 'This page does not exist.');
});

test('the own list unfollows the least interacted with after a confirmation', async () => {
  const app = await startApp();
  // Reads the list anew at each call, so that it can be compared before and after the unfollowing.
  const leastInteracted = async () =>
    (await app.call('juniper', 'getLeastInteractedWithFollowing', {})).result.users;
  const { zun } = (await app.call('juniper', 'getUserByUsername', { username: 'yuma' })).result.user;
  await app.call('juniper', 'createFollow', { targetZun: zun });
  const page = await app.open('/juniper/following');
  await page.getByRole('button', { name: /^Least Interacted With/ }).waitFor();
  expect(await page.getByRole('tab', { name: 'Followers you know' }).count()).toBe(0);
  // A browser has no address book.
  expect(await page.getByText('Find your friends').count()).toBe(0);

  await press(page, page.getByRole('button', { name: /^Least Interacted With/ }));
  await see(page, "Users you haven't replied to or reacted to.");
  const people = await leastInteracted();
  await see(page, `@${people[0]?.username}`);
  await press(page, 'Unfollow all');
  await press(page, 'Cancel');
  // Cancel must leave everybody followed; the list still has its former length.
  expect(await leastInteracted()).toHaveLength(people.length);
  await press(page, 'Unfollow all');
  await press(page, 'OK');
  await seeNo(page, `@${people[0]?.username}`);
  expect(await leastInteracted()).toEqual([]);
});
