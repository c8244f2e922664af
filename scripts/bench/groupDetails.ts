/*
 * Compares opening the details of a group of 6 with those of a group of 1000. Both groups are
 * created nearly empty, and a route installed while the app opens adds the missing members to each
 * conversation response. Every round opens a conversation, visits its details several times and
 * returns to the inbox, where the next round starts.
 */
import type { Route } from 'playwright-core';
import { signedIn } from '../../backend/testing/backendClient';
import type { ConversationResponse } from '../../src/api/directQuibs/conversations';
import { describeRenders, recordRenders } from './tools/recordRenders';
import { medianOf, ms, report } from './tools/report';
import type { Scenario } from './tools/session';
import { timeFromTap } from './tools/timeUntilShown';

/** The backend has too few people, so the record of "Crowd of N" is filled up to N members on its way to the app. */
const fillGroup = async (route: Route) => {
  const json: ConversationResponse = await (await route.fetch()).json();
  const { name = '', participants } = json.result.conversation;
  // A name of another form gives NaN. No length is less than NaN, so the loop below adds nobody
  // and the response passes with its participants unchanged. A "Crowd of 6" that arrives with one
  // participant gains five, numbered from 900000.
  const size = Number(/^Crowd of (\d+)$/.exec(name)?.[1]);
  for (let zun = 900_000; participants.length < size; zun++)
    participants.push({ ...participants[0]!, zun, username: `guest-${zun}`, displayName: `Guest ${zun}` });
  await route.fulfill({ json });
};

export const groupDetails: Scenario = async ({ backend, openApp }) => {
  const sizes = [6, 1000];
  const juniper = await signedIn(backend.url);
  for (const size of sizes)
    await juniper.call('putDirectQuibGroupV3', { name: `Crowd of ${size}`, participantZuns: [] });

  const slow = await openApp(async ({ page }) =>
    page.route(url => url.pathname === '/v2/direct-quib-conversation', fillGroup),
  );
  const { page } = slow;
  const tap = async (name: string | RegExp) => {
    await page.waitForTimeout(1500);
    await page.getByRole('button', { name }).last().tap();
  };
  await page.getByRole('tab', { name: /^Direct ?Quibs/i }).tap();

  // The first round warms the screens' code up, or the group that comes first would pay for it.
  for (const [round, size] of [sizes[0], ...sizes].entries()) {
    // The pattern is open at the end, so a label that goes on after the group's name matches too.
    await tap(new RegExp(`^Crowd of ${size}`));
    const visit = async () => {
      // A visit starts and ends in the conversation, so it can be repeated. This wait and the one
      // in tap stay outside the measured time.
      await page.waitForTimeout(1500);
      const details = page.getByRole('button', { name: 'Conversation details' }).last();
      const shownAfter = await timeFromTap(slow, details, { text: `Members (${size})` });
      await tap('Back');
      return shownAfter;
    };
    const time = await medianOf(5, visit);
    // The rounds use the sizes 6, 6 and 1000, and round 0 reports nothing.
    if (round > 0) {
      report(`The details of a group of ${size} open after`, ms(time));
      report('  and cause', describeRenders(await recordRenders(slow, visit)));
    }
    await tap('Back');
  }
};
