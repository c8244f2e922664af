import { AxeBuilder } from '@axe-core/playwright';
import type { Page } from 'playwright-core';
import { waitForFrames } from './steps';

const wcagTags = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa'];

const analyze = (page: Page) =>
  new AxeBuilder({ page })
    .options({
      runOnly: wcagTags,
      // Off by default, but voice control users can't press a button whose label omits its visible text.
      rules: { 'label-content-name-mismatch': { enabled: true } },
    })
    .analyze();

/** axe crashes without a result when an element, such as an expiring toast, is removed while it runs. */
const isInterrupted = (error: unknown) => String(error).includes("reading 'nthChild'");

/** What axe finds wrong with the page as it is now, one line per element. Expect it to equal `[]`. */
export const accessibilityViolations = async (page: Page) => {
  // Text that is fading in has too little contrast.
  await waitForFrames(page, 30);
  const { violations } = await analyze(page).catch(error => {
    if (!isInterrupted(error)) throw error;
    return analyze(page);
  });
  return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`));
};
