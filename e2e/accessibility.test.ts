import { accessibilityViolations } from './accessibility';
import { startApp } from './startApp';
import { see } from './steps';

test.each(['light', 'dark'] as const)('the home screen passes axe in the %s theme', async colorScheme => {
  const app = await startApp();
  const { hash: quibHash } = await app.post('dot', 'Peas are up. Come and see them, @pilar, in /growers.');
  await app.post('hal', 'Mine too.', { parent: { hash: quibHash } });
  await app.call('juniper', 'createQuibLike', { quibHash });
  const page = await app.open('/', { colorScheme });
  await see(page, 'Peas are up.');
  expect(await accessibilityViolations(page)).toEqual([]);
});
