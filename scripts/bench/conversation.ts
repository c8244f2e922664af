import { newId } from '../../backend/directQuibs/state';
import { keyOf } from '../../backend/signIn/seededKeys';
import { signedIn } from '../../backend/testing/backendClient';
import { describeRenders, recordRenders } from './tools/recordRenders';
import { medianOf, ms, report } from './tools/report';
import { busyTime, scrollUntil } from './tools/scroll';
import type { Scenario, SlowPage } from './tools/session';
import { timeFromTap } from './tools/timeUntilShown';

const messageCount = 5000;
const sample = 500;

/**
 * Takes the lowest line number among the bubbles in the page. A bubble without one, such as "Sent
 * 1.", adds nothing, and with no numbered bubble at all the result is Infinity.
 */
const oldestShown = async ({ page }: SlowPage) => {
  const texts = await page.getByTestId('message-bubble').allTextContents();
  return Math.min(...texts.flatMap(text => /Line (\d+)\./.exec(text)?.[1] ?? []).map(Number));
};

/** Scrolls back until the line is rendered, and describes the main thread's work per message. */
const scrollBackTo = async (slow: SlowPage, line: number) => {
  const [from, timeBefore] = [await oldestShown(slow), await busyTime(slow)];
  const frames = await scrollUntil(slow, 'up', async () => (await oldestShown(slow)) <= line);
  const perMessage = ((await busyTime(slow)) - timeBefore) / (from - (await oldestShown(slow)));
  return `${ms(perMessage)} per message, ${frames}`;
};

export const conversation: Scenario = async ({ backend, openApp }) => {
  const [juniper, pilar] = await Promise.all([signedIn(backend.url), signedIn(backend.url, keyOf('pilar'))]);
  const zunOf = async (username: string) =>
    (await pilar.call('getUserByUsername', { username })).result.user.zun;
  await juniper.call('createFollow', { targetZun: await zunOf('pilar') });
  const group = { name: 'Long table', participantZuns: [await zunOf('juniper')] };
  const { conversationId } = (await pilar.call('putDirectQuibGroupV3', group)).result;
  const write = async (sender: typeof pilar, message: string) => {
    const messageId = newId();
    await sender.call('putDirectQuibV3', {
      conversationId,
      recipientZuns: [],
      messageId,
      type: 'text',
      message,
    });
    return messageId;
  };
  for (let line = 1; line <= messageCount; line++) await write(line % 4 ? pilar : juniper, `Line ${line}.`);

  const slow = await openApp();
  const { page } = slow;
  const settle = () => page.waitForTimeout(3000);
  await page.getByRole('tab', { name: /^Direct ?Quibs/i }).tap();
  const row = page.getByText(group.name, { exact: true });
  await row.waitFor();
  await settle();
  report(
    'A conversation opens after',
    ms(await timeFromTap(slow, row, { text: `Line ${messageCount - 1}.` })),
  );
  await settle();

  let count = 0;
  const send = async () => {
    // A new number for each run, so the timer can't mistake an earlier message for this one.
    // Settling after the text is filled in keeps the work of typing out of the measured time.
    count += 1;
    await page.getByRole('textbox', { name: 'Write a message' }).fill(`Sent ${count}.`);
    await settle();
    return timeFromTap(slow, page.getByRole('button', { name: 'Send' }), { text: `Sent ${count}.` });
  };
  report('A sent message shows after', ms(await medianOf(5, send)));
  await settle();

  const reportRenders = async (label: string, act: () => Promise<unknown>) => {
    // The settling is part of the recorded action, so renders that follow up to three seconds
    // later count too.
    const renders = await recordRenders(slow, () => act().then(settle));
    report(label, describeRenders(renders));
    report(
      '  of which bubbles',
      String(renders.find(({ name }) => name === 'DirectQuibBubble')?.rerenders ?? 0),
    );
  };
  // Arrives before anything is recorded, and its id is kept as the target of the reaction below.
  const messageId = await write(pilar, 'First arrival.');
  await settle();
  await reportRenders('An arriving message causes', () => write(pilar, 'Second arrival.'));
  await reportRenders('A reaction causes', () =>
    pilar.call('putDirectQuibConversationReactionsV3', { conversationId, messageId, reaction: '👍' }),
  );

  report(`Scrolling back, first ${sample}`, await scrollBackTo(slow, messageCount - sample));
  report('  in between', await scrollBackTo(slow, sample));
  report(`  last ${sample}`, await scrollBackTo(slow, 1));
};
