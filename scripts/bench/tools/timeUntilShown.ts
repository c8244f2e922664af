import type { Locator } from 'playwright-core';
import type { Target } from './meter';
import type { SlowPage } from './session';

const timeout = 60_000;

/**
 * Milliseconds from `act` until a frame is painted with a `target` that was not on screen before. The clock runs in
 * the page and starts at the first tap or key, so Playwright's own delays don't count. If `act` sends no input (a
 * push from the backend, say), it starts when `act` is called.
 */
export const timeUntilShown = async ({ page }: SlowPage, target: Target, act: () => Promise<unknown>) => {
  await page.evaluate(wanted => window.meter.startTimer(wanted), target);
  // Asked for beforehand and not polled, so that no script of Playwright's runs in the time that is measured.
  const shown = page.evaluate(
    limit =>
      new Promise<number>((resolve, reject) => {
        setTimeout(() => reject(new Error('The target was never shown')), limit);
        void window.meter.readTimer().then(resolve);
      }),
    timeout,
  );
  const [time] = await Promise.all([shown, act()]);
  return time;
};

/** For short times. Playwright's `tap` runs checks in the page during the tap; this only touches the screen. */
export const timeFromTap = async (slow: SlowPage, control: Locator, target: Target) => {
  const box = await control.boundingBox();
  if (!box) throw new Error('The control to tap is not shown');
  return timeUntilShown(slow, target, async () => {
    await slow.page.waitForTimeout(300);
    await slow.page.touchscreen.tap(box.x + box.width / 2, box.y + box.height / 2);
  });
};
