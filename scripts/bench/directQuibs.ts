/*
 * Seeds an inbox with 500 group conversations, then measures opening it, scrolling through it and
 * receiving messages in it. A listener collects the inbox requests from the start of the app, and
 * the scenario reads the length of that list at several points to tell how many were made in
 * between. The list has to be back at its head before messages arrive, as they go to the two
 * newest conversations.
 */
import { newId } from '../../backend/directQuibs/state';
import { keyOf } from '../../backend/signIn/seededKeys';
import { signedIn } from '../../backend/testing/backendClient';
import { describeRenders, recordRenders } from './tools/recordRenders';
import { medianOf, ms, report } from './tools/report';
import { scrollUntil } from './tools/scroll';
import type { Scenario } from './tools/session';
import { timeUntilShown } from './tools/timeUntilShown';

const conversationCount = 500;

export const directQuibs: Scenario = async ({ backend, openApp }) => {
  const [juniper, pilar] = await Promise.all([signedIn(backend.url), signedIn(backend.url, keyOf('pilar'))]);
  const { zun } = (await pilar.call('getUserByUsername', { username: 'juniper' })).result.user;
  await juniper.call('createFollow', {
    targetZun: (await juniper.call('getUserByUsername', { username: 'pilar' })).result.user.zun,
  });
  // Kept in order of creation, so the last id belongs to "Table 500" and the one before it to
  // "Table 499".
  const ids: string[] = [];
  while (ids.length < conversationCount) {
    const group = { name: `Table ${ids.length + 1}`, participantZuns: [zun] };
    ids.push((await pilar.call('putDirectQuibGroupV3', group)).result.conversationId);
  }

  const inboxRequests: string[] = [];
  // The listener is handed to openApp instead of being attached to the page it returns, or the
  // requests made while the app starts would be missed.
  const slow = await openApp(async ({ page }) =>
    page.on(
      'request',
      request => request.url().includes('/v2/direct-quib-inbox') && inboxRequests.push(request.url()),
    ),
  );
  const { page } = slow;
  report('Inbox requests before the first quib', String(inboxRequests.length));
  const openInbox = () => page.getByRole('tab', { name: /^Direct ?Quibs/i }).tap();
  report(
    'The inbox opens after',
    ms(await timeUntilShown(slow, { text: `Table ${conversationCount}` }, openInbox)),
  );

  // Gives scrollUntil a check that it can repeat while the list moves. Without first(), Playwright
  // would throw as soon as two elements matched.
  const isShown = (text: string) => () =>
    page.getByTestId('conversation-row').getByText(text, { exact: true }).first().isVisible();
  // No group made above is called "wend", so the scroll runs on past them until a row with that
  // text shows.
  report(`Scrolling ${conversationCount} conversations`, await scrollUntil(slow, 'down', isShown('wend')));
  await scrollUntil(slow, 'up', isShown(`Table ${conversationCount}`));
  await page.waitForTimeout(3000);

  // The top two conversations take turns, so that each message moves a row.
  let sent = 0;
  const receive = async () => {
    sent += 1;
    // The first message goes to ids.at(-2), the second to ids.at(-1), the third to ids.at(-2)
    // again.
    const conversationId = ids.at(-1 - (sent % 2))!;
    const message = `Message ${sent}.`;
    const send = () =>
      pilar.call('putDirectQuibV3', {
        conversationId,
        recipientZuns: [zun],
        messageId: newId(),
        type: 'text',
        message,
      });
    const shownAfter = await timeUntilShown(slow, { text: message }, send);
    // Keeps the runs apart. When receive is recorded below, the renders and requests of these five
    // seconds are counted as well.
    await page.waitForTimeout(5000);
    return shownAfter;
  };
  report('An arriving message shows after', ms(await medianOf(3, receive)));
  // Read after the timed runs, so that the difference covers the one recorded message only.
  const requestsBefore = inboxRequests.length;
  const renders = await recordRenders(slow, receive);
  const rowRenders = renders.find(({ name }) => name === 'PlaintextLastDirectQuib')?.rerenders ?? 0;
  report('  and causes', describeRenders(renders));
  report('  of which inbox rows', String(rowRenders));
  report('  inbox pages fetched', String(inboxRequests.length - requestsBefore));
};
