/*
 * Writes quibs the way a user does and checks in the backend what was published, above all that
 * nothing is lost and nothing goes out twice. The usual path is to open the composer, type,
 * attach, and publish through a preview that can still be undone; drafts and reloads branch off
 * from it. Trouble is staged by routes and rules that refuse, hold or drop requests, and these
 * must be in place before the press that sends them.
 */
import { readFileSync } from 'node:fs';
import type { Page } from 'playwright-core';
import { accessibilityViolations } from './accessibility';
import { type App, startApp } from './startApp';
import {
  button,
  eventually,
  holdRequests,
  loseNextResponse,
  press,
  restingBox,
  see,
  seeHome,
  seeNo,
  waitForFrames,
} from './steps';
import { blockStorage, waitUntilStored } from './storage';

/**
 * The label differs between the first box and the further ones of a thread; `last` is the box
 * added most recently.
 */
const field = (page: Page) => page.getByRole('textbox', { name: /happening|another quib/ }).last();

/**
 * Adds to the text that is there, where `fill` would replace it, and sends key events one by one,
 * as typing does.
 */
const type = async (page: Page, text: string) => {
  await field(page).focus();
  await page.keyboard.type(text);
};

/** As soon as the composer has taken the focus by itself, which it must not lose again. */
const typeAtOnce = async (page: Page, text: string) => {
  // Matches when the focus is in the field, without the test putting it there. The keys then go to
  // whatever has the focus, so letters are lost if it moves.
  await field(page).and(page.locator(':focus')).waitFor();
  await page.keyboard.type(text);
};

type PickedFile = { name: string; mimeType: string; buffer: Buffer };

const attach = async (page: Page, file: string | PickedFile) => {
  const choosing = page.waitForEvent('filechooser');
  await press(page, 'Add media');
  await (await choosing).setFiles(typeof file === 'string' ? `backend/media/${file}` : file);
};

/** The clip at a hundredth of its speed, so that it lasts ten minutes. */
const longVideo = (): PickedFile => {
  const buffer = readFileSync('backend/media/sea-clip.mp4');
  for (const header of ['mvhd', 'mdhd']) {
    // In version 0 of these boxes, the units per second follow the name, the version with its
    // flags, and two timestamps, of four bytes each: 4 × 4 = 16. Lengths are counted in these
    // units and stay as they are, so turning 1,000 units per second into 10 makes the clip last a
    // hundred times as long.
    const unitsPerSecond = buffer.indexOf(header) + 16;
    buffer.writeUInt32BE(buffer.readUInt32BE(unitsPerSecond) / 100, unitsPerSecond);
  }
  return { name: 'slow.mp4', mimeType: 'video/mp4', buffer };
};

/** Pastes a picture, and the same as text if an office app was the source. */
const pasteSoup = (page: Page, texts: Record<string, string> = {}) =>
  field(page).evaluate(async (element, textsByType) => {
    const clipboardData = new DataTransfer();
    for (const [kind, text] of Object.entries(textsByType)) clipboardData.setData(kind, text);
    const picture = await (await fetch('/_media/soup.jpg')).blob();
    clipboardData.items.add(new File([picture], 'soup.jpg', { type: 'image/jpeg' }));
    const event = new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true });
    // `dispatchEvent` returns false if a handler called `preventDefault`, which is how the app
    // claims a paste. A scripted event pastes nothing by itself, so after 'leftToBrowser' the
    // browser adds no text either.
    return element.dispatchEvent(event) ? 'leftToBrowser' : 'taken';
  }, texts);

/** The first quib's picture has arrived, rather than the gray box for one that can't be had. */
const seePicture = (page: Page) =>
  eventually(async () => {
    const picture = page.getByRole('button', { name: 'Image 1 of 1' }).first().locator('img').first();
    // `naturalWidth` is 0 until a picture has loaded, and stays 0 if it fails.
    expect(await picture.evaluate(image => (image as HTMLImageElement).naturalWidth)).toBeGreaterThan(0);
  });

/**
 * The first button, 'Quib all' for a thread, opens the preview, and 'Quib now' sends from there.
 * Callers ask the backend right afterwards, so this waits until both the field and the preview are
 * gone.
 */
const publish = async (page: Page, title = 'Quib') => {
  await press(page, title);
  await press(page, 'Quib now');
  await field(page).waitFor({ state: 'hidden' });
  await button(page, 'Quib now').waitFor({ state: 'detached' });
};

/** Juniper's quibs that start with the text, oldest first. */
const published = async (app: App, start: string) => {
  const { zun } = (await app.call('juniper', 'getUserByUsername', { username: 'juniper' })).result.user;
  const { quibs } = (await app.call('juniper', 'getUserQuibsAndReplies', { zun })).result;
  return quibs.filter(quib => quib.text.startsWith(start)).reverse();
};

test('a thread with mentions, a channel, a picture, a video and a link is undone, then published', async () => {
  const app = await startApp();
  const page = await app.open();
  await press(page, 'New quib');
  await type(page, 'Supper with @pil');
  await press(page, page.getByRole('button', { name: /@pilar$/ }).last());
  // No space is typed before 'in', since picking the name adds one: the expected text below has
  // exactly one there.
  await page.keyboard.type('in /kitc');
  await press(page, page.getByRole('button', { name: /\/kitchen$/ }).last());
  await attach(page, 'soup.jpg');
  await button(page, 'Remove image').waitFor();
  await press(page, 'Quib in Home');
  await page.getByRole('textbox', { name: 'Search for channels' }).fill('cats');
  await press(page, page.getByRole('button', { name: /^cats/ }).last());

  await press(page, 'Add a quib');
  await type(page, 'Supper by the sea');
  // Held, so that the state between the last byte sent and the end of processing lasts long enough
  // to see that publishing is blocked.
  const finishProcessing = await holdRequests(page, '/v1/uploaded-video');
  await attach(page, 'sea-clip.mp4');
  await see(page, 'Uploading... 100%');
  expect(await button(page, 'Quib all').isDisabled()).toBe(true);
  finishProcessing();
  await seeNo(page, /^(Uploading|Processing)\.\.\./);
  await press(page, 'Add a quib');
  await type(page, 'Supper reading: https://cityworks.example/lanes');
  await button(page, 'Remove link').waitFor();
  expect(await accessibilityViolations(page)).toEqual([]);

  await press(page, 'Quib all');
  await press(page, 'Undo');
  await seeNo(page, 'Quib now');
  await publish(page, 'Quib all');
  await see(page, 'Supper by the sea');
  // It would open the preview, and publish the thread again.
  await eventually(async () => expect(await page.evaluate('navigation.canGoForward')).toBe(false));
  await page.goBack();
  // A page outside the app would have its tabs too.
  await button(page, 'New quib').waitFor();
  await field(page).waitFor({ state: 'detached' });

  // `others` being empty shows that the undone attempt published nothing. The second and third
  // quib must name the one before them as their parent.
  const [first, second, third, ...others] = await published(app, 'Supper');
  expect(others).toEqual([]);
  expect(first).toMatchObject({
    text: 'Supper with @pilar in /kitchen',
    channel: { key: 'cats' },
    embeds: { images: [{}] },
  });
  expect(second).toMatchObject({ parentHash: first?.hash, embeds: { videos: [{}] } });
  expect(third).toMatchObject({
    parentHash: second?.hash,
    embeds: { urls: [{ openGraph: { title: 'Cycle lanes: what changes in spring' } }] },
  });
});

test('a reply survives a reload and a parent that fails to load or is gone; a quote keeps its quib', async () => {
  const app = await startApp();
  const quib = await app.post('pilar', 'Leek and potato tonight.');
  // The 400 stands for a load that fails, the 404 set later for a quib that is gone. The reply has
  // to keep its parent through both.
  await app.setRules([{ operation: 'GET /v2/thread-quibs', status: 400 }]);
  const page = await app.open();
  await see(page, quib.text);
  await press(page, page.getByRole('button', { name: 'Reply', exact: true }).first());
  await typeAtOnce(page, 'Save me a');
  await see(page, 'Replying to @pilar');
  // A reload before the text is stored would lose it.
  await waitUntilStored(page, 'Save me a');

  await app.setRules([{ operation: 'GET /v2/thread-quibs', status: 404 }]);
  await page.goto(app.url);
  await press(page, 'New quib');
  await see(page, 'This quib has been deleted');
  await type(page, ' bowl');
  await publish(page);
  expect(await published(app, 'Save me')).toMatchObject([{ text: 'Save me a bowl', parentHash: quib.hash }]);

  await page.goto(app.url);
  await press(page, page.getByRole('button', { name: 'Requib', exact: true }).first());
  await press(page, 'Quote');
  await button(page, 'Remove link').waitFor();
  await typeAtOnce(page, 'Try this');
  await publish(page);
  expect(await published(app, 'Try this')).toMatchObject([{ embeds: { quibs: [{ hash: quib.hash }] } }]);
});

test('on a small phone, the list of names leaves the line that is being typed in view', async () => {
  const app = await startApp();
  const page = await app.open('/', { viewport: { width: 360, height: 330 } });
  await press(page, 'New quib');
  // Thirteen lines in a viewport 330 pixels high, so the field and the list compete for room.
  await type(page, `${'A line\n'.repeat(12)}Hey @pil`);
  const list = page.getByRole('button', { name: '@pilar' });
  await eventually(async () => {
    const [{ y, height }, { y: listTop }] = [await restingBox(field(page)), await restingBox(list)];
    // The field must end above the list and, by the next check, more than 100 pixels from the top,
    // so that it isn't pushed out there.
    expect(y + height).toBeLessThanOrEqual(listTop);
    expect(y + height).toBeGreaterThan(100);
  });
});

test('a draft for a channel that one left is not published anywhere else', async () => {
  const app = await startApp();
  const quibs = [{ text: 'Between us' }];
  await app.call('juniper', 'storeDraftQuibstorm', { quibstorm: { quibs, channelKey: 'noise' } });
  const page = await app.open();
  await press(page, 'New quib');
  await press(page, 'Drafts');
  await press(page, page.getByRole('button', { name: /^Between us/ }));
  await see(page, 'You can’t quib in this channel');
  expect(await button(page, 'Quib').isDisabled()).toBe(true);

  await press(page, 'Quib in noise');
  await press(page, 'Home');
  await seeNo(page, 'You can’t quib in this channel');
  await publish(page);
  expect(await published(app, 'Between us')).toMatchObject([{ text: 'Between us' }]);
});

test('a picture goes on uploading for a draft, and is missed when its upload ended with the app', async () => {
  const app = await startApp();
  const page = await app.open();
  const upload = Promise.withResolvers<void>();
  // Uploads wait for the promise; once it is resolved, later ones pass at once.
  await page.route('**/_uploads/*', route => upload.promise.then(() => route.fallback()));
  await press(page, 'New quib');
  await type(page, 'Soup, later');
  await attach(page, 'soup.jpg');
  await button(page, 'Remove image').waitFor();
  await press(page, 'Cancel');
  await press(page, 'Save draft');
  await field(page).waitFor({ state: 'detached' });

  await press(page, 'New quib');
  await press(page, 'Drafts');
  await press(page, 'Soup, later');
  await button(page, 'Remove image').waitFor();
  await press(page, 'Quib');
  await press(page, 'Quib now');
  // Resolved after 'Quib now', so publishing has to wait for an upload that began before the draft
  // was saved.
  upload.resolve();
  await button(page, 'Quib now').waitFor({ state: 'detached' });
  await page.goto(app.url);
  await see(page, 'Soup, later');
  await seePicture(page);

  // Playwright asks the latest matching route first, and this one never answers, so the upload is
  // still open when the page is reloaded.
  await page.route('**/_uploads/*', () => {});
  await press(page, 'New quib');
  await attach(page, 'soup.jpg');
  await button(page, 'Remove image').waitFor();
  await type(page, 'Soup, never');
  // The text was typed after the picture was added, so what is stored now dates from after both.
  await waitUntilStored(page, 'Soup, never');
  await page.goto(app.url);
  await press(page, 'New quib');
  await see(page, 'An image didn’t finish uploading. Please add it again.');
  await publish(page);
  expect(await published(app, 'Soup, never')).toHaveLength(1);
});

test('a draft is saved on the second try, reopened, published to the feed and then gone', async () => {
  const app = await startApp();
  await app.setRules([{ operation: 'POST /v2/draft-quibstorms', status: 400, times: 1 }]);
  const page = await app.open();
  await press(page, 'New quib');
  await field(page).fill('x'.repeat(10_000));
  // The limit is 1,024 characters: 1,024 - 10,000 = -8,976.
  await see(page, '-8976');
  await field(page).fill('For a rainy day');
  // The first save is refused and leaves the composer open with its text; the second goes through
  // and has no message to wait for.
  for (const outcome of ['Failed, please try again', undefined]) {
    await press(page, 'Cancel');
    await press(page, 'Save draft');
    await seeNo(page, 'Save draft');
    if (outcome) await see(page, outcome);
  }
  await field(page).waitFor({ state: 'detached' });

  await press(page, 'New quib');
  expect(await field(page).inputValue()).toBe('');
  await type(page, 'Half a thought');
  // 'Cancel' must keep what was typed, which the start of the second round checks; 'Open' then
  // replaces it with the draft.
  for (const answer of ['Cancel', 'Open']) {
    expect(await field(page).inputValue()).toBe('Half a thought');
    await press(page, 'Drafts');
    await press(page, 'For a rainy day');
    await see(page, /^Opening this draft/);
    await press(page, answer);
    await seeNo(page, /^Opening this draft/);
  }
  await publish(page);
  await eventually(async () =>
    expect((await app.call('juniper', 'getDraftQuibstorms', {})).result.drafts).toEqual([]),
  );
  await press(page, 'Back');
  await seeHome(page);
  await see(page, 'For a rainy day');
});

test('a failed upload is repeated; a failed thread is taken back, and then goes out once', async () => {
  const app = await startApp();
  const page = await app.open();
  await page.route('**/_uploads/*', route => route.abort());
  await press(page, 'New quib');
  await type(page, 'Twice? One');
  await attach(page, 'soup.jpg');
  await button(page, 'Remove image').waitFor();
  await press(page, 'Add a quib');
  await type(page, 'Twice? Two');
  await press(page, 'Quib all');
  await press(page, 'Quib now');
  await see(page, 'There was a problem uploading images for your quib');

  await page.unrouteAll();
  // The first quib goes on to the backend, while the second gets an empty result without reaching
  // it. That nothing is published afterwards shows that the first was taken back.
  await page.route('**/v2/quibs', route =>
    route.request().postData()?.includes('Two') ? route.fulfill({ json: { result: {} } }) : route.continue(),
  );
  await press(page, 'Quib now');
  await see(page, 'There was a problem creating your quib');
  expect(await published(app, 'Twice?')).toEqual([]);

  await page.unrouteAll();
  const release = await holdRequests(page, '/v2/quibs');
  const sending = page.waitForRequest('**/v2/quibs');
  // The second click and the press on Back come before the backend has answered. Exactly two quibs
  // at the end mean that the thread went out once.
  await button(page, 'Quib now').dblclick();
  await sending;
  await press(page, 'Back');
  release();
  await button(page, 'Like').waitFor();
  await field(page).waitFor({ state: 'detached' });
  expect((await published(app, 'Twice?')).map(quib => quib.text)).toEqual(['Twice? One', 'Twice? Two']);
});

test('leaving the preview while an image uploads publishes nothing, and a lost response does no harm', async () => {
  const app = await startApp();
  const page = await app.open();
  const upload = Promise.withResolvers<void>();
  await loseNextResponse(page, '/_uploads/*');
  // The latest matching route runs first, so an upload waits here before `fallback` hands it on to
  // what was set up earlier.
  await page.route('**/_uploads/*', route => upload.promise.then(() => route.fallback()));
  await press(page, 'New quib');
  await type(page, 'On second thoughts');
  await attach(page, 'soup.jpg');
  await button(page, 'Remove image').waitFor();
  await press(page, 'Quib');
  await press(page, 'Quib now');
  await press(page, 'Back');
  await seeNo(page, 'Quib now');
  // The upload ends after the preview was left, and must not publish anything by then.
  upload.resolve();
  await type(page, ', yes');
  await publish(page);
  // `toMatchObject` compares the length of arrays as well, so a second quib would fail here.
  expect(await published(app, 'On second')).toMatchObject([
    { text: 'On second thoughts, yes', embeds: { images: [{}] } },
  ]);
});

test('a quib arrives although Back is pressed twice while it is being sent', async () => {
  const app = await startApp();
  const page = await app.open();
  await press(page, 'New quib');
  await type(page, 'On its way');
  const send = await holdRequests(page, '/v2/quibs');
  const request = page.waitForRequest('**/v2/quibs');
  await press(page, 'Quib');
  await press(page, 'Quib now');
  await request;

  const entry = await page.evaluate('navigation.currentEntry.index');
  // Both steps back are asked for in one go, before the app can react to the first. The listener
  // for `popstate` is added beforehand, so the wait can't miss the event. The entry index must
  // then return to its earlier value, which means that the app has undone the steps.
  await page.evaluate(async () => {
    const gone = new Promise(done => addEventListener('popstate', done, { once: true }));
    history.back();
    history.back();
    await gone;
  });
  await eventually(async () => expect(await page.evaluate('navigation.currentEntry.index')).toBe(entry));
  send();
  await see(page, 'Quib created successfully.');
  expect(await published(app, 'On its way')).toHaveLength(1);
});

test('a quib whose response is lost in an outage is not published again after a reload', async () => {
  const app = await startApp();
  const page = await app.open();
  await press(page, 'New quib');
  await type(page, 'Only once');
  await waitUntilStored(page, 'Only once');
  // The quib reaches the backend, but its response is lost and reading quibs is refused too, so
  // the app can't learn that it arrived.
  await app.setRules([{ operation: 'GET /v2/quibs', status: 400 }]);
  await loseNextResponse(page, '/v2/quibs');
  await press(page, 'Quib');
  await press(page, 'Quib now');
  await see(page, 'There was a problem creating your quib');

  await app.setRules([]);
  await page.goto(app.url);
  await press(page, 'New quib');
  await eventually(async () => expect(await field(page).inputValue()).toBe('Only once'));
  await publish(page);
  // The backend has had the quib since the first attempt, so publishing again must not add
  // another.
  expect(await published(app, 'Only once')).toHaveLength(1);
});

test('what is written in two tabs stays apart, and each comes back after a reload', async () => {
  const app = await startApp();
  const page = await app.open();
  // A second page of the same context shares its storage, as two tabs of a browser do.
  const other = await page.context().newPage();
  await other.goto(app.url);
  const write = async (tab: Page, text: string) => {
    await type(tab, text);
    await waitUntilStored(tab, text);
  };
  await press(page, 'New quib');
  await write(page, 'Bread');
  await press(other, 'New quib');
  await write(other, 'Soup');
  // Written after the other tab has stored its text, so a single draft shared by both tabs would
  // be overwritten here.
  await write(page, ' and butter');
  expect(await field(other).inputValue()).toBe('Soup');

  for (const [tab, text] of [
    [other, 'Soup'],
    [page, 'Bread and butter'],
  ] as const) {
    await tab.goto(app.url);
    await press(tab, 'New quib');
    await eventually(async () => expect(await field(tab).inputValue()).toBe(text));
  }
});

test('a quib is not published again if the app ends before its draft is removed', async () => {
  const app = await startApp();
  const page = await app.open();
  await press(page, 'New quib');
  await type(page, 'Sent in a hurry');
  await waitUntilStored(page, 'Sent in a hurry');
  await press(page, 'Quib');
  await button(page, 'Quib now').waitFor();
  // Blocked once the text is stored and the preview is open, so the draft outlives the sending of
  // its quib.
  await blockStorage(page);
  const response = page.waitForResponse(
    reply => reply.url().endsWith('/v2/quibs') && reply.request().method() === 'POST',
  );
  await press(page, 'Quib now');
  await (await response).finished();
  // At 60 frames per second, this gives the app about half a second to deal with the response
  // before the reload cuts it off.
  await waitForFrames(page, 30);

  await page.goto(app.url);
  await press(page, 'New quib');
  await eventually(async () => expect(await field(page).inputValue()).toBe('Sent in a hurry'));
  await publish(page);
  expect(await published(app, 'Sent in')).toHaveLength(1);
});

test('unsuitable files are refused, and a pasted picture goes out when the preview runs out', async () => {
  const app = await startApp();
  const page = await app.open();
  // From here on the test can move the page's time forward, which it does at the end to run out
  // the preview.
  await page.clock.install();
  await press(page, 'New quib');
  // 13 + 40 × 10 + 9 = 422 characters, enough for the preview to shorten the text and offer 'Show
  // more'.
  await field(page).fill(`Pasted supper${', and more'.repeat(40)}, the end`);
  await attach(page, { name: 'notes.txt', mimeType: 'text/plain', buffer: Buffer.from('soup') });
  await see(page, 'Unsupported file format');
  await attach(page, longVideo());
  await see(page, 'Video is longer than 5 minutes');

  // With text beside the picture, the paste is left to the browser as text; a picture alone is
  // taken as an image.
  expect(await pasteSoup(page, { 'text/plain': 'Soup', 'text/html': '<b>Soup</b>' })).toBe('leftToBrowser');
  expect(await pasteSoup(page)).toBe('taken');
  await button(page, 'Remove image').waitFor();
  await press(page, 'Quib');
  // Forced, because the previewed quib leaves all taps to what holds it. That doesn't wait for the screen's slide.
  await restingBox(button(page, 'Show more'));
  await button(page, 'Show more').click({ force: true });
  await see(page, /the end$/);
  // Nobody presses 'Quib now' this time. Each attempt moves the clock on by five seconds, until
  // the preview's time is up and the quib is out.
  await eventually(async () => {
    await page.clock.runFor(5_000);
    expect(await published(app, 'Pasted')).toMatchObject([{ embeds: { images: [{}] } }]);
  });
});
