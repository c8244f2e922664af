import { type BrowserContextOptions, chromium, type Page } from 'playwright-core';
import { type BackendOptions, startBackend } from '../backend/startBackend';
import type { Rule, SeenRequest } from '../backend/switchboard';

const phone: BrowserContextOptions = { viewport: { width: 390, height: 844 }, hasTouch: true };

/** The web build on a backend of its own. `visit` opens a path as somebody whose browser has never seen the app. */
export const openApp = async (options: BackendOptions = {}) => {
  const log: string[] = [];
  const uncaught: Error[] = [];
  const webRoot = process.env.WEB_ROOT || 'dist/web';
  const backend = await startBackend({ webRoot, log: line => log.push(line), ...options });
  const browser = await chromium.launch({ executablePath: process.env.CHROMIUM_PATH });

  const visit = async (path = '/'): Promise<Page> => {
    const context = await browser.newContext(phone);
    context.on('weberror', event => uncaught.push(event.error()));
    const page = await context.newPage();
    await page.goto(backend.url + path);
    return page;
  };

  return {
    url: backend.url,
    visit,
    /** What the backend would have sent by mail or text message, and what went wrong there. */
    log,
    /** Lets people of the network write something now. */
    say: backend.say,
    /** Makes calls fail or wait, until the next rules. */
    setRules: (rules: Rule[]) =>
      fetch(`${backend.url}/__test/rules`, { method: 'POST', body: JSON.stringify(rules) }),
    getRequests: async (): Promise<SeenRequest[]> => (await fetch(`${backend.url}/__test/requests`)).json(),
    /** Fails when a page has met an error, or a refused promise, that the app did not catch. */
    close: async () => {
      await browser.close();
      await backend.close();
      if (uncaught.length) throw uncaught[0];
    },
  };
};
