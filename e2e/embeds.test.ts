/*
 * Puts quibs with embeds into the feed and checks how they are shown: videos that play where the
 * user is looking, one that can't load, and a link card with far too much text. The playback
 * helper is run again after each move between screens, since the screen left behind may keep its
 * own player.
 */
import type { Page } from 'playwright-core';
import { webOrigin } from '@/settings';
import { mediaUrl } from '../backend/pictures/media';
import { startApp } from './startApp';
import { button, eventually, press, restingBox, see } from './steps';

const videoEmbeds = (file: string) => ({
  videos: [{ sourceUrl: mediaUrl(file), thumbnailUrl: mediaUrl('sea-clip.jpg'), width: 640, height: 360 }],
});

/** Waits until one video plays, and it is on the screen in front. */
const seeOneVideoPlay = (page: Page) =>
  eventually(async () => {
    // A video counts as playing once it isn't paused and its time has moved past zero. One inside
    // an aria-hidden ancestor is on a covered screen. Comparing with a one-element list fails for
    // no video, for two at once, and for one that plays out of sight.
    const playing = await page
      .locator('video')
      .evaluateAll((videos: HTMLVideoElement[]) =>
        videos
          .filter(video => !video.paused && video.currentTime > 0)
          .map(video => (video.closest('[aria-hidden=true]') ? 'hidden' : 'in front')),
      );
    expect(playing).toEqual(['in front']);
  });

test('a video autoplays in the feed, in its thread, and in the feed again', async () => {
  const app = await startApp();
  app.say([
    { by: 'dot', text: 'Waves at dawn.', embeds: videoEmbeds('sea-clip.mp4') },
    { by: 'dot', text: 'Peas are up.' },
  ]);
  const page = await app.open();
  await seeOneVideoPlay(page);

  await press(page, page.getByText('Waves at dawn.').first());
  await button(page, 'Back').waitFor();
  await seeOneVideoPlay(page);

  await press(page, 'Back');
  // Waits until the thread is gone, so that its player can't be taken for the one in the feed.
  await button(page, 'Back').waitFor({ state: 'detached' });
  await seeOneVideoPlay(page);

  // A phone pauses the players of an app that leaves the screen.
  await page.locator('video').evaluateAll((videos: HTMLVideoElement[]) => {
    // Pausing alone would leave the videos stopped. The visibility event is what must make the one
    // in front play again.
    for (const video of videos) video.pause();
    document.dispatchEvent(new Event('visibilitychange'));
  });
  await seeOneVideoPlay(page);
});

test('a video with a dead URL says so and throws nothing', async () => {
  const app = await startApp();
  app.say([{ by: 'dot', text: 'Waves at dawn.', embeds: videoEmbeds('missing.mp4') }]);
  await see(await app.open(), 'Unable to play video');
});

test('a starter pack with endless texts keeps its card small', async () => {
  const app = await startApp();
  // "Walkers" and 300 further lines of nine characters each, 2707 in all, used as both title and
  // description.
  const endless = `Walkers${'\nand more'.repeat(300)}`;
  const openGraph = { url: `${webOrigin}/~/starter-packs/walkers`, title: endless, description: endless };
  app.say([{ by: 'dot', text: 'Start here.', embeds: { urls: [{ openGraph }] } }]);
  const card = (await app.open()).getByRole('link', { name: 'Walkers and more' }).last();
  await card.waitFor();
  // Measured once the card has come to rest. Shown in full, 301 lines would be far taller than 400
  // pixels.
  expect((await restingBox(card)).height).toBeLessThan(400);
});
