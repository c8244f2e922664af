import type { Page } from 'playwright-core';
import { seededPhrase } from '../backend/seededPhrase';

/** As a person does: a press within half a second of the last move counts as a slip of the finger. */
export const press = async (page: Page, name: string) => {
  const button = page.getByRole('button', { name, exact: true }).last();
  await button.waitFor();
  await page.waitForTimeout(550);
  await button.click();
};

export const see = (page: Page, text: string) => page.getByText(text).last().waitFor();
export const seeHome = (page: Page) => page.getByRole('tab').first().waitFor();

export const openPhraseField = async (page: Page) => {
  await press(page, 'Sign in');
  await press(page, 'Use recovery phrase');
  return page.getByRole('textbox');
};

/** Opens the seeded account, whose owner is Juniper. */
export const signIn = async (page: Page) => {
  await (await openPhraseField(page)).fill(seededPhrase);
  await press(page, 'Continue');
  await seeHome(page);
};

/** Everything that anybody who can read the browser's profile finds there as plain text. */
export const readStoredText = (page: Page): Promise<string> =>
  page.evaluate(() => {
    // Runs in the page, where the helpers of compiled code are missing: no async functions, loops or spreads.
    const settled = <Result>(request: IDBRequest<Result>) =>
      new Promise<Result>((resolve, reject) => {
        request.onsuccess = () => resolve(request.result);
        request.onerror = () => reject(request.error);
      });
    const readDatabase = (database: IDBDatabase) =>
      Promise.all(
        Array.from(database.objectStoreNames).map(name => {
          const store = database.transaction(name).objectStore(name);
          return Promise.all([settled(store.getAllKeys()), settled(store.getAll())]);
        }),
      );
    return indexedDB
      .databases()
      .then(found =>
        Promise.all(found.map(info => settled(indexedDB.open(info.name ?? '')).then(readDatabase))),
      )
      .then(databases => JSON.stringify([databases, localStorage, sessionStorage]));
  });
