/*
 * Opens threads from the feed or by their address, and checks that they load, stay in place and
 * answer to touch as a reader expects. Each test writes its quibs through the backend before it
 * opens the app, so the feed has them from the start. Network trouble is made in three ways: by
 * taking the browser offline, by backend rules, and by holding or answering requests in the page.
 * Where positions are compared, they are measured once the element has come to rest.
 */
import { startApp } from './startApp';
import {
  button,
  eventually,
  holdRequests,
  press,
  restingBox,
  scrollTo,
  see,
  seeNo,
  slowDown,
  stopTime,
  waitForDebounce,
  waitForFrames,
} from './steps';

test('a thread that was opened offline loads when the connection is back', async () => {
  const app = await startApp();
  const quib = await app.post('pilar', 'Leek and potato tonight.');
  await app.post('quill', 'Save me some.', { parent: { hash: quib.hash } });
  const page = await app.open();
  await see(page, quib.text);
  // Goes offline after the feed has loaded but before the thread is asked for, so that the
  // thread's request is the one that fails.
  await page.context().setOffline(true);
  await press(page, page.getByText(quib.text));
  await see(page, 'Unstable connection');
  await page.context().setOffline(false);
  await see(page, 'Save me some.');
  await seeNo(page, 'Unstable connection');
});

test('a quib opens before its thread has loaded, and a like there shows in the feed', async () => {
  const app = await startApp();
  const quib = await app.post('pilar', 'Leek and potato tonight.');
  // Dot's like is the first, so the count in the feed must be 2 once the reader's own is added.
  await app.call('dot', 'createQuibLike', { quibHash: quib.hash });
  await app.setRules([{ operation: 'GET /v2/thread-quibs', delay: -1 }]);
  const page = await app.open();

  await press(page, page.getByText(quib.text));
  await see(page, 'Reply to @pilar');
  await press(page, 'Like');
  await page.goBack();
  await seeNo(page, 'Reply to @pilar');
  // The count stands beside the button and not in it, so the search goes up to their common
  // parent.
  await page.getByRole('button', { name: 'Unlike' }).first().locator('..').getByText('2').waitFor();
});

test('a double tap opens the thread but not its picture; back closes the picture first', async () => {
  const app = await startApp();
  const quib = await app.post('pilar', 'Leek and potato tonight.', {
    embeds: [`${app.url}/_media/soup.jpg`],
  });
  const page = await app.open();
  const { x, y, height } = await restingBox(page.getByText(quib.text));

  await waitForDebounce(page);
  // The first click can already open the thread, and the second then lands on whatever has come up
  // under the pointer. The picture must not take it as a press.
  await page.mouse.dblclick(x + 100, y + height / 2, { delay: 50 });
  await see(page, 'Reply to @pilar');
  // Counting doesn't wait, so a dialog that opens wrongly gets 20 frames to appear before it is
  // looked for.
  await waitForFrames(page, 20);
  expect(await page.getByRole('dialog').count()).toBe(0);

  await press(page, 'Image 1 of 1');
  await page.getByRole('dialog').waitFor();
  await page.goBack();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await see(page, 'Reply to @pilar');
});

test('a finger on the last line of a quib opens it, and presses no button below', async () => {
  const app = await startApp();
  const quib = await app.post('pilar', 'Leek and potato tonight, and bread if the oven holds');
  const page = await app.open('/', { isMobile: true });
  const text = page.getByText(quib.text).first();

  // Taps near the left end, the middle and the right end, six pixels above the lower edge of the
  // text, where a button below could claim the touch. The box is measured anew each time because
  // the feed has been left and shown again.
  for (const part of [0.1, 0.5, 0.9]) {
    const { x, y, width, height } = await restingBox(text);
    await waitForDebounce(page);
    await page.touchscreen.tap(x + width * part, y + height - 6);
    await see(page, 'Reply to @pilar');
    await page.goBack();
    await seeNo(page, 'Reply to @pilar');
  }
  // Opening the thread doesn't rule out that a like was sent as well, so the requests are checked
  // too.
  expect(await app.requests('PUT /v2/quib-likes')).toEqual([]);
});

test('a reply keeps its position while its ancestors load', async () => {
  const app = await startApp();
  const root = await app.post('pilar', 'Leek and potato tonight.');
  // The feed previews the latest reply by a followed person, once a thread has three.
  await app.post('quill', 'Save me some.', { parent: { hash: root.hash } });
  const question = await app.post('quill', 'How many leeks?', { parent: { hash: root.hash } });
  // This is the third reply in the thread and so the one that the feed shows. Its parent is the
  // question, which is therefore an ancestor that has yet to load.
  const answer = await app.post('pilar', 'All of them.', { parent: { hash: question.hash } });
  const page = await app.open();
  const release = await holdRequests(page, '/v2/thread-quibs');

  await press(page, page.getByText(answer.text));
  await see(page, 'Reply to @pilar');
  // The feed may still hold the same text, and the thread comes after it in the document.
  const reply = page.getByText(answer.text).last();
  const box = await restingBox(reply);
  release();
  // Waits for the ancestor to be in the document, not to be in view: it is put in above the reply,
  // and may well be off the screen if the reply stays where it was.
  await page.getByText(question.text).waitFor({ state: 'attached' });
  expect(await restingBox(reply)).toEqual(box);
});

test('a long thread loads more on scroll, and retries after a failure', async () => {
  const app = await startApp();
  const root = await app.post('pilar', 'Leek and potato tonight.');
  for (let number = 1; number <= 40; number += 1)
    await app.post('quill', `Spoon ${number}.`, { parent: { hash: root.hash } });
  const page = await app.open(`/~/conversations/${root.hash}`);
  // Only later pages fail, however early the list asks for them.
  const isLaterPage = (url: URL) => url.pathname === '/v2/thread-quibs' && url.searchParams.has('cursor');
  await page.route(isLaterPage, route => route.fulfill({ status: 500, json: {} }));
  await see(page, 'Spoon 1.');

  await scrollTo(page, 'Unstable connection');
  // The failure is lifted before Retry is pressed, so this press is what brings the remaining
  // replies.
  await page.unroute(isLaterPage);
  await press(page, 'Retry');
  await scrollTo(page, 'Spoon 40.');
});

test('a toast leaves the reply field in reach, and fades away in its place', async () => {
  const app = await startApp();
  const quib = await app.post('pilar', 'Leek and potato tonight.');
  await app.setRules([{ operation: 'PUT /v2/quib-likes', status: 400 }]);
  const page = await app.open(`/~/conversations/${quib.hash}`);
  await see(page, 'Reply to @pilar');
  // The toast would go by itself.
  await stopTime(page);
  await button(page, 'Like').click();
  const toast = page.getByText('Failed to like the quib.');
  // Time moves in steps of 100 ms, so the toast is caught soon after it appears and before its own
  // time is up.
  await eventually(async () => {
    await page.clock.runFor(100);
    expect(await toast.count()).toBe(1);
  });
  await page.clock.runFor(500);
  const status = page.getByRole('status').filter({ has: toast });
  // The stopped clock governs timers, not the browser's animations, so their end is awaited
  // separately. A box measured during the entrance would be in the wrong place.
  await status.evaluate(it => Promise.all(it.getAnimations().map(({ finished }) => finished)));
  const field = button(page, 'Reply to @pilar');
  const { y, height } = (await toast.boundingBox())!;
  expect(y + height).toBeLessThan((await field.boundingBox())!.y);
  // A trial click fails if something else would receive it, so this shows that nothing lies over
  // the field.
  await field.click({ trial: true });

  await slowDown(page);
  // The style names the animation as soon as the toast begins to leave. Its box has to be read
  // before the end, since an element that is gone has none.
  await eventually(async () => {
    await page.clock.runFor(100);
    expect(await status.getAttribute('style')).toContain('FadeOut');
  });
  const end = (await toast.boundingBox())!;
  // The height must be the same and the position may differ by a fraction of a pixel, so a toast
  // that slides or shrinks as it fades fails here.
  expect([Math.round(end.y), end.height]).toEqual([Math.round(y), height]);
});
