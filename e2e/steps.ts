import type { Locator, Page } from 'playwright-core';
import { seededPhrase } from '../backend/seededPhrase';
import { navigationDebounceMs } from '../src/routing/navigationDebounce';
import { eventually } from '../src/testing/eventually';

export { eventually };

/**
 * A page script that keeps the time of the last click or navigation, either of which may have restarted the
 * app's navigation debounce. The time is taken in a later task, so it is never earlier than the app's own.
 */
export const trackActivity = (initialTime: string) => `(() => {
  if (window.activity) return window.activity;
  const activity = (window.activity = { at: ${initialTime}, pending: 0 });
  const record = () => {
    activity.pending += 1;
    setTimeout(() => {
      activity.pending -= 1;
      activity.at = performance.now();
    });
  };
  for (const type of ['pointerup', 'click', 'keyup']) addEventListener(type, record, true);
  window.navigation?.addEventListener('currententrychange', record);
  return activity;
})()`;

/** The app ignores a navigation that comes right after another. Waits for what remains of that time. */
export const waitForDebounce = (page: Page) =>
  page.waitForFunction(
    `(({ at, pending }) => !pending && performance.now() - at >= ${navigationDebounceMs})(${trackActivity('performance.now()')})`,
  );

/** The last button with exactly this name: sheets and pushed screens come last in the document. */
export const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true }).last();

/**
 * An attempt sticks to the element it found, which an opening screen may hide, so look again every few seconds. Hovers,
 * because a trial click that times out can still reach the page.
 */
const waitUntilClickable = (locator: Locator) =>
  eventually(async () => {
    if (!(await locator.isEnabled({ timeout: 3_000 }))) throw new Error(`${locator} is disabled`);
    await locator.hover({ trial: true, timeout: 3_000 });
  });

/** Clicks the button with this name, or any locator, once the app would accept a navigation. */
export const press = async (page: Page, target: string | Locator) => {
  const locator = typeof target === 'string' ? button(page, target) : target;
  // Wait for the target first: the navigation that reveals it restarts the debounce.
  await waitUntilClickable(locator);
  await waitForDebounce(page);
  await locator.click();
};

export const fill = (page: Page, text: string) => page.getByRole('textbox').last().fill(text);

const visibleText = (page: Page, text: string | RegExp) => page.getByText(text).filter({ visible: true });

export const see = (page: Page, text: string | RegExp) => visibleText(page, text).first().waitFor();

/** Passes at once if the text hasn't appeared yet: `see` something else first. */
export const seeNo = (page: Page, text: string | RegExp) =>
  visibleText(page, text).first().waitFor({ state: 'detached' });

/** A sheet that has just closed goes back in the browser's history, which may end the first attempt. */
export const leaveSheet = (page: Page, url: string) => eventually(() => page.goto(url));

/** The page in the app's frame reloads itself. */
export const reloadFrame = async (page: Page) => {
  const mark = 'data-reloaded';
  await page
    .locator('iframe')
    .evaluate(
      (frame, name) => frame.addEventListener('load', () => frame.setAttribute(name, ''), { once: true }),
      mark,
    );
  await page
    .frameLocator('iframe')
    .locator('body')
    .evaluate(() => void setTimeout(() => location.reload()));
  await page.locator(`iframe[${mark}]`).waitFor();
};

/** A closing sheet goes back in the browser's history, which would end a reload. */
export const sheetsGone = (page: Page) => page.getByRole('dialog').first().waitFor({ state: 'detached' });

export const seeHome = (page: Page) => page.getByRole('tab').first().waitFor();

/** Counts frames rather than milliseconds, so it stretches on a slow machine. */
export const waitForFrames = (page: Page, count: number) =>
  page.evaluate(async count => {
    for (let frame = 0; frame < count; frame += 1) await new Promise(requestAnimationFrame);
  }, count);

/** The element's box, once it has stopped moving. */
export const restingBox = (locator: Locator) =>
  eventually(async () => {
    const before = await locator.boundingBox();
    await waitForFrames(locator.page(), 10);
    const box = await locator.boundingBox();
    if (!box || box.x !== before?.x || box.y !== before.y) throw new Error(`${locator} is hidden or moving`);
    return box;
  });

export const middleOf = async (page: Page, name: string) => {
  const { x, y, width, height } = await restingBox(button(page, name));
  return [x + width / 2, y + height / 2] as const;
};

/** Stops the page's time, so that a busy machine can't turn quick taps into slow ones. */
export const stopTime = async (page: Page) => {
  await page.clock.install();
  await page.clock.pauseAt(Date.now() + 1000);
};

/** Nearly stops all animations that start from now on, or lets them go on. */
export const slowDown = async (page: Page) => {
  const session = await page.context().newCDPSession(page);
  await session.send('Animation.enable');
  await session.send('Animation.setPlaybackRate', { playbackRate: 0.001 });
  return () => session.send('Animation.setPlaybackRate', { playbackRate: 1 });
};

/** In milliseconds: too slow for a double tap, so that the app takes each as a press of its own. */
const tapInterval = 600;

/** Lets the stopped time run until the next tap, with real frames in between, which a sheet needs to be measured. */
const waitForNextTap = async (page: Page) => {
  for (let time = 0; time < tapInterval; time += 100) {
    await page.clock.runFor(100);
    await page.evaluate(() => new Promise(done => new ResizeObserver(done).observe(document.body)));
  }
};

/** Lets the stopped time run until the button is there. */
export const appear = (page: Page, name: string, meanwhile = async () => {}) =>
  eventually(async () => {
    await meanwhile();
    await waitForNextTap(page);
    expect(await button(page, name).count()).toBe(1);
  });

/** Keeps tapping the same place, as in a game, for some time after the button has appeared there. */
export const tapAlong = async (page: Page, [x, y]: readonly [number, number], name: string) => {
  const tap = () => page.touchscreen.tap(x, y);
  await appear(page, name, tap);
  for (let count = 0; count < 12; count += 1) {
    await tap();
    await waitForNextTap(page);
    expect(await button(page, name).count()).toBe(1);
  }
};

/** Scrolls the middle of the screen with the mouse wheel; negative distances scroll up. */
export const scroll = async (page: Page, distance: number) => {
  await page.mouse.move(195, 450);
  for (let scrolled = 0; scrolled < Math.abs(distance); scrolled += 100) {
    await page.mouse.wheel(0, 100 * Math.sign(distance));
    await waitForFrames(page, 1);
  }
};

type Point = { x: number; y: number };

/** Drags a finger across the screen. */
export const swipe = async (page: Page, from: Point, to: Point) => {
  const session = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', touchPoints: Point[]) =>
    session.send('Input.dispatchTouchEvent', { type, touchPoints });
  await touch('touchStart', [from]);
  for (let step = 1; step <= 8; step++) {
    const progress = step / 8;
    await touch('touchMove', [
      { x: from.x + (to.x - from.x) * progress, y: from.y + (to.y - from.y) * progress },
    ]);
    await waitForFrames(page, 1);
  }
  await touch('touchEnd', []);
};

/** Lists render rows beyond the viewport, which `see` accepts and this doesn't. */
export const isInViewport = (locator: Locator) =>
  locator.evaluateAll(elements =>
    elements.some(element => {
      const { top, height } = element.getBoundingClientRect();
      return height > 0 && top > 0 && top < innerHeight - 100;
    }),
  );

/** Scrolls down until the text is in the viewport, and returns its locator. */
export const scrollTo = async (page: Page, text: string | RegExp) => {
  const locator = visibleText(page, text).last();
  for (let step = 0; step < 200; step += 1) {
    if (await isInViewport(locator)) return locator;
    await scroll(page, 300);
  }
  throw new Error(`Scrolling never reached "${text}"`);
};

/** Holds back the page's requests to a path until the returned function is called. */
export const holdRequests = async (page: Page, path: string) => {
  let release = () => {};
  const released = new Promise<void>(resolve => {
    release = resolve;
  });
  await page.route(
    url => url.pathname === path,
    route => released.then(() => route.continue()),
  );
  return release;
};

export const openPhraseField = async (page: Page) => {
  await press(page, 'Sign in');
  await press(page, 'Use recovery phrase');
  return page.getByRole('textbox');
};

/** Signs in as Juniper through the UI. Works on any page; `app.open` is faster where it will do. */
export const signIn = async (page: Page) => {
  await (await openPhraseField(page)).fill(seededPhrase);
  await press(page, 'Continue');
  await seeHome(page);
};

/** The backend carries out the next write to this path, but its response never arrives. */
export const loseNextResponse = (page: Page, path: string) => {
  let isLost = false;
  return page.route(`**${path}`, async route => {
    if (isLost || !['PUT', 'POST'].includes(route.request().method())) return route.fallback();
    isLost = true;
    await route.fetch();
    await route.fulfill({ status: 504 });
  });
};

/** From the home screen: the menu hides behind a long press on the settings' build line. */
export const openDebugMenu = async (page: Page) => {
  await press(page, 'Open menu');
  await press(page, 'Settings');
  await page.getByText('Web build').click({ trial: true });
  await waitForDebounce(page);
  await page.mouse.down();
  await see(page, 'Debug Menu');
  await page.mouse.up();
};
