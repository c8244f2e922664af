import type { Target } from './meter';
import type { SlowPage } from './session';

/**
 * Milliseconds from `act` until a frame is painted with a `target` that was not on screen before. The clock runs in
 * the page and starts at the first tap or key, so Playwright's own delays don't count. If `act` sends no input (a
 * push from the backend, say), it starts when `act` is called.
 */
export const timeUntilShown = async ({ page }: SlowPage, target: Target, act: () => Promise<unknown>) => {
  await page.evaluate(wanted => window.meter.startTimer(wanted), target);
  await act();
  const time = await page.waitForFunction(() => window.meter.readTimer(), null, {
    polling: 250,
    timeout: 60_000,
  });
  return Number(await time.jsonValue());
};
