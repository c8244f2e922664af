import { AxeBuilder } from '@axe-core/playwright';
import type { Page } from 'playwright-core';

const wcagTags = ['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa'];

/** What axe finds wrong with the page as it is now, one line per element. Expect it to equal `[]`. */
export const accessibilityViolations = async (page: Page) => {
  const { violations } = await new AxeBuilder({ page })
    .options({
      runOnly: wcagTags,
      // Off by default, but voice control users can't press a button whose label omits its visible text.
      rules: { 'label-content-name-mismatch': { enabled: true } },
    })
    .analyze();
  return violations.flatMap(({ id, nodes }) => nodes.map(({ html }) => `${id}: ${html}`));
};
