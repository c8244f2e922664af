import type { Page } from 'playwright-core';
import { seededPhrase } from '../backend/seededPhrase';

/** As a person does: the app takes a second press within half a second for a slip of the finger. */
export const press = async (page: Page, name: string) => {
  await page.getByRole('button', { name, exact: true }).last().click();
  await page.waitForTimeout(550);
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
