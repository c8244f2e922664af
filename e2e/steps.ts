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
