/*
 * Measures the wallet on a throttled page: how fast its number pad reacts, and what scrolling its
 * activity costs compared with the home feed. The number pad and Activity share one tab, in that
 * order, and the feed gets a fresh one. Activity is served from made-up entries, whose values tell
 * the scrolling where it is. Both lists go through `costPerRow`, so their figures can be compared.
 */
import type { Response } from 'playwright-core';
import type { ActivityEntry } from '@/api/records/Wallet';
import { addressNamed } from '../../backend/wallet/assets';
import { button, press } from '../../e2e/steps';
import { describeRenders, recordRenders } from './tools/recordRenders';
import { medianOf, ms, report } from './tools/report';
import { busyTime, scrollUntil } from './tools/scroll';
import type { Scenario, SlowPage } from './tools/session';
import { timeFromTap } from './tools/timeUntilShown';

const pageSize = 100;
const pages = 10;
const quibsToScroll = 150;

/**
 * Types take turns and the value is the index plus one, so each row can be told by its text: entry
 * 0 sends 1 ETH, entry 1 receives 2 USDC, entry 2 swaps 3 ETH for 3 USDC. Entries lie ten hours
 * apart, newest first.
 */
const entryAt = (index: number): ActivityEntry => {
  const type = ['send', 'receive', 'swap'][index % 3] ?? 'send';
  const change = (direction: 'IN' | 'OUT', symbol: string) => ({
    direction,
    value: index + 1,
    assetMetadata: { symbol, name: symbol },
  });
  return {
    type,
    status: 'confirmed',
    timestamp: Date.now() - index * 36_000_000,
    stateChanges: [
      ...(type === 'receive' ? [] : [change('OUT', 'ETH')]),
      ...(type === 'send' ? [] : [change('IN', 'USDC')]),
    ],
    transaction: {
      chainId: 8453,
      txHash: `0x${index}`,
      fromAddress: addressNamed('A'),
      toAddress: addressNamed('B'),
    },
  };
};

const measureNumPad = async (slow: SlowPage) => {
  const { page } = slow;
  await press(page, 'Send');
  await page.getByRole('textbox').fill('pilar');
  await press(page, page.getByRole('button', { name: /pilar 0x/ }).last());
  await press(page, page.getByRole('button', { name: /USD Coin/ }).last());
  const tap = async (name: string) => {
    await button(page, name).tap();
    await page.waitForTimeout(1000);
  };
  await tap('1');
  // Each run starts from "$1" and ends there: 7 makes it "$17", which was not on screen before,
  // and Delete takes the 7 away again.
  const time = await medianOf(5, async () => {
    const shownAfter = await timeFromTap(slow, button(page, '7'), { text: '$17' });
    await page.waitForTimeout(1000);
    await tap('Delete');
    return shownAfter;
  });
  report('A key of the number pad shows after', ms(time));
  report('  and causes', describeRenders(await recordRenders(slow, () => tap('7'))));
  await press(page, 'Back');
};

/** Scrolls down until `isDone`, and describes the main thread's work for each of the rows that `countRows` gives. */
const costPerRow = async (
  slow: SlowPage,
  isDone: () => boolean | Promise<boolean>,
  countRows: () => number,
) => {
  // Busy time only means something as a difference. 3,000 ms more after 1,000 rows gives 3 ms per
  // row. The rows are counted after scrolling, when their number is final.
  const timeBefore = await busyTime(slow);
  const frames = await scrollUntil(slow, 'down', isDone);
  return `${ms(((await busyTime(slow)) - timeBefore) / countRows())} per row, ${frames}`;
};

/** What Activity is held against. Quibs count when they are fetched, which errs in the feed's favour. */
const measureFeed = async (slow: SlowPage) => {
  let quibs = 0;
  const count = async (response: Response) => {
    if (!response.url().endsWith('/v2/feed-items')) return;
    const { result } = await response.json();
    quibs += result.items.length;
  };
  // Lets the work of starting up settle, so that it isn't counted as scrolling.
  await slow.page.waitForTimeout(5000);
  slow.page.on('response', count);
  report(
    'Scrolling the home feed',
    await costPerRow(
      slow,
      () => quibs >= quibsToScroll,
      () => quibs,
    ),
  );
  slow.page.off('response', count);
};

const measureActivity = async (slow: SlowPage) => {
  const { page } = slow;
  await page.route('**/v2/wallet/activity*', route => {
    // The first request has no cursor, and `Number(null)` is 0. Cursor 2 gives entries 200 to 299.
    // The page at 9 is the last to hold entries that are scrolled to, and its cursor is no number.
    const at = Number(new URL(route.request().url()).searchParams.get('cursor'));
    const activity = Array.from({ length: pageSize }, (_, index) => entryAt(at * pageSize + index));
    return route.fulfill({
      json: { result: { activity }, next: { cursor: at + 1 < pages ? String(at + 1) : 'e30' } },
    });
  });
  await press(page, page.getByRole('tab', { name: 'Activity' }));
  await page.waitForTimeout(4000);
  // Entry 999 is the last. As 999 divides by three it is a send, and its value is 1,000.
  const isAtEnd = () => page.getByText('-1,000 ETH').isVisible();
  report('Scrolling 1,000 entries', await costPerRow(slow, isAtEnd, () => pageSize * pages));
  // The first USDC amount in the page must fall below 900, about a hundred entries up from the
  // end. Without a match the number is NaN, which counts as not there yet.
  const isBack = async () =>
    Number(
      (
        await page
          .getByText(/^\+\d+ USDC/)
          .first()
          .textContent()
      )?.match(/\d+/),
    ) < 900;
  report(
    '  scrolling back a little causes',
    describeRenders(await recordRenders(slow, () => scrollUntil(slow, 'up', isBack))),
  );
};

export const wallet: Scenario = async ({ openApp }) => {
  const slow = await openApp();
  await press(slow.page, slow.page.getByLabel(/^Wallet/).last());
  await measureNumPad(slow);
  await measureActivity(slow);
  // The made-up route belongs to this page and goes with it, and the page can't take processor
  // time from the feed.
  await slow.page.close();
  await measureFeed(await openApp());
};
