/*
 * Drags a favourite feed to another place in the menu and checks the order on screen and in the
 * saved request. The same row is then released too early to be dragged and pressed, to show that
 * neither gets in the way of the other.
 */
import { startApp } from './startApp';
import { eventually, press, restingBox, see } from './steps';

test('a favourite feed is dragged to another place, and a tap still opens it', async () => {
  const app = await startApp();
  await app.call('juniper', 'addFavoriteFeed', { feedKey: 'growers' });
  const page = await app.open();
  await press(page, 'Open menu');
  const namesOnScreen = () =>
    page
      .getByRole('button', { name: /^Favorite /, pressed: true })
      .evaluateAll(stars =>
        stars
          .sort((a, b) => a.getBoundingClientRect().top - b.getBoundingClientRect().top)
          .map(star => star.getAttribute('aria-label')?.replace('Favorite ', '')),
      );
  const rowOf = (name: string) => page.getByRole('button', { name: new RegExp(`^${name}`) }).last();
  const walks = rowOf('Walks');
  const [from, to] = [await restingBox(walks), await restingBox(rowOf('Growers'))];
  expect(await namesOnScreen()).toEqual(['Walks', 'Kitchen', 'Growers']);

  await page.mouse.move(from.x + 100, from.y + 20);
  await page.mouse.down();
  // A row grows once it has been picked up.
  await eventually(async () => expect((await walks.boundingBox())?.width).toBeGreaterThan(from.width + 2));
  await page.mouse.move(to.x + 100, to.y + 24, { steps: 10 });
  await eventually(async () => expect(await namesOnScreen()).toEqual(['Kitchen', 'Growers', 'Walks']));
  await page.mouse.up();
  // Positions count from zero: Walks goes from 0 to 2, the third place. The one-element array also
  // demands that the whole drag was saved by a single request.
  await eventually(async () =>
    expect(await app.requests('PATCH /v2/favorite-feeds')).toMatchObject([{ body: { position: 2 } }]),
  );
  expect(await namesOnScreen()).toEqual(['Kitchen', 'Growers', 'Walks']);

  // Let go before the row is picked up.
  const { x, y } = await restingBox(walks);
  await page.mouse.move(x + 100, y + 20);
  await page.mouse.down();
  // Moves only ten pixels and lets go at once, so this must not start a drag that swallows the
  // press below.
  await page.mouse.move(x + 100, y + 30);
  await page.mouse.up();

  await press(page, walks);
  await see(page, 'whether your feet are dry');
});
