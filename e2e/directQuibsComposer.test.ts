/*
 * Drives the one-to-one message composer in the browser and checks each result on the page as well
 * as through the app's API. Every test calls setUp for itself, which opens an unused conversation
 * as Gus and hands back a way to read what Dot received. Text typed into the field becomes a
 * stored draft, then a pending message in a stored queue, and leaves that queue once it is sent.
 * The later tests break the network at chosen points and count send requests, to show that nothing
 * is lost or sent twice.
 */
import type { Page } from 'playwright-core';
import { buildNonGroupConversationId } from '@/utilities/conversationIds';
import { startApp } from './startApp';
import { button, eventually, holdRequests, press, see, seeHome, seeNo } from './steps';
import { waitUntilStored } from './storage';

const sendOperation = 'PUT /v2/direct-quib-send';

const field = (page: Page) => page.getByRole('textbox', { name: 'Write a message' });

/** Gus opens a link to write to Dot. They have never written to each other. */
const setUp = async (query = '') => {
  const app = await startApp();
  const zunOf = async (username: string) =>
    (await app.call('gus', 'getUserByUsername', { username })).result.user.zun;
  const [gus, dot] = await Promise.all([zunOf('gus'), zunOf('dot')]);
  const conversationId = buildNonGroupConversationId({ participantZuns: [gus, dot] });
  const path = `/~/inbox/create/${dot}`;
  const page = await app.open(path + query, { as: 'gus' });

  /** Waits until Dot has this many messages, and returns the newest. */
  const received = (count: number) =>
    eventually(async () => {
      const { result } = await app.call('dot', 'getDirectQuibConversationMessages', {
        conversationId,
        limit: 15,
      });
      // The length must match exactly, so a message that was sent twice fails the wait just as a
      // missing one does. Only a duplicate that arrives after the match goes unseen here, which is
      // why some tests also count requests.
      expect(result.messages).toHaveLength(count);
      // The list comes newest first, so index 0 is the latest message.
      return result.messages[0]!;
    });
  return { app, page, path, received };
};

const attach = async (page: Page, file: string) => {
  // The wait starts before the press, because the chooser may open before a later listener is in
  // place.
  const choosing = page.waitForEvent('filechooser');
  await press(page, 'Add a photo or video');
  await (await choosing).setFiles(`backend/media/${file}`);
  // The caption box shows that the file was taken up, so a caller can press Send straight away.
  await page.getByRole('textbox', { name: 'Add a caption...' }).waitFor();
};

test('a text from a link, a mention, and a link with its preview', async () => {
  const { app, page, received } = await setUp('?text=Morning');
  await eventually(async () => expect(await field(page).inputValue()).toBe('Morning'));
  // There is no conversation yet to have any.
  expect(await button(page, 'Conversation details').count()).toBe(0);
  await press(page, 'Send');
  expect((await received(1)).message).toBe('Morning');
  // Read once, without waiting: by the time Dot has the message, the field must already be empty.
  expect(await field(page).inputValue()).toBe('');
  await button(page, 'Conversation details').waitFor();
  // The page was first opened with a text in its query. Coming back to it through the history must
  // not put the sent text into the field again.
  await page.goBack();
  await field(page).waitFor({ state: 'detached' });
  await page.goForward();
  await field(page).waitFor();
  expect(await field(page).inputValue()).toBe('');

  // Starts with the text that was just sent.
  await field(page).fill('Morning again, ');
  await field(page).pressSequentially('@pil');
  await press(page, page.getByRole('button', { name: /@pilar$/ }));
  await eventually(async () => expect(await field(page).inputValue()).toBe('Morning again, @pilar '));
  await press(page, 'Send');
  expect(await received(2)).toMatchObject({
    message: 'Morning again, @pilar',
    mentions: [{ user: { username: 'pilar' } }],
  });

  // One character over the limit of 1024.
  await field(page).fill('x'.repeat(1025));
  await see(page, "Direct quibs can't be more than 1024 characters");
  expect(await button(page, 'Send').isDisabled()).toBe(true);

  // The rule applies once, so the first link's lookup fails and uses it up. The second link, with
  // another path, then gets its preview.
  await app.setRules([{ operation: 'PUT /v2/direct-quib-message-metadata', status: 400, times: 1 }]);
  // Holding the request keeps the loading text on the page long enough to be seen.
  const release = await holdRequests(page, '/v2/direct-quib-message-metadata');
  await field(page).fill('Read https://cityworks.example/');
  await see(page, 'Loading preview...');
  release();
  await seeNo(page, 'Loading preview...');
  await field(page).fill('Read https://cityworks.example/lanes');
  await see(page, /^cityworks.example$/);
  await press(page, 'Send');
  await received(3);
  // The preview travels with the message. The last request is the third send, the one with the
  // link.
  expect((await app.requests(sendOperation)).at(-1)?.body).toMatchObject({
    clientProcessedMetadata: { urls: [{ openGraph: { domain: 'cityworks.example' } }] },
  });
});

test('messages in quick succession are all sent, and a double tap sends one', async () => {
  const { page, received } = await setUp();
  await field(page).waitFor();
  // Runs inside the page so that the three texts follow each other within a few frames. Separate
  // Playwright calls would leave longer gaps between them.
  await page.evaluate(async () => {
    const nextFrame = () => new Promise(requestAnimationFrame);
    const input = document.querySelector<HTMLTextAreaElement>('textarea[placeholder="Write a message"]')!;
    // Calling the prototype's setter gets past any value property that a framework has put on the
    // element itself, so the input event that follows is seen as a real change.
    const setValue = Object.getOwnPropertyDescriptor(HTMLTextAreaElement.prototype, 'value')!.set!;
    for (const text of ['so', '400', 'yes']) {
      setValue.call(input, text);
      input.dispatchEvent(new InputEvent('input', { bubbles: true }));
      await nextFrame();
      const send = document.querySelector<HTMLElement>('[aria-label="Send"]')!;
      // Both clicks happen in the same frame, before the page can redraw. Three texts with two
      // clicks each make six clicks, and exactly three messages must arrive.
      for (let tap = 0; tap < 2; tap += 1) send.click();
      await nextFrame();
    }
  });
  expect((await received(3)).message).toBe('yes');
});

test('two tabs show the same draft, and what one has sent leaves the other', async () => {
  const { app, page, path, received } = await setUp();
  // A page in the same context shares its storage with the first, as two tabs of one browser do.
  const other = await page.context().newPage();
  await other.goto(app.url + path);
  await field(other).waitFor();
  const expectBoth = (text: string) =>
    eventually(async () => {
      // Both tabs are read in the same attempt, so they must agree with each other and not just
      // pass one after the other.
      for (const tab of [page, other]) expect(await field(tab).inputValue()).toBe(text);
    });

  await field(page).fill('Only');
  await expectBoth('Only');
  // Moves the caret behind "Only", so that the typed " once" makes "Only once".
  await field(other).press('End');
  await field(other).pressSequentially(' once');
  await expectBoth('Only once');
  await press(page, 'Send');
  await expectBoth('');
  expect((await received(1)).message).toBe('Only once');
});

test('a photo takes the text as its caption, and a video can be sent again after a failure', async () => {
  const { app, page, received } = await setUp();
  await field(page).fill('Lunch');
  // Builds the paste event in the page, so the test needs no picture on the system clipboard.
  await field(page).evaluate(async element => {
    const clipboardData = new DataTransfer();
    const picture = await (await fetch('/_media/soup.jpg')).blob();
    clipboardData.items.add(new File([picture], 'soup.jpg', { type: 'image/jpeg' }));
    element.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
  });
  await page.getByRole('textbox', { name: 'Add a caption...' }).fill('Lunch today');
  // Closing without sending hands the edited caption back to the message field.
  await press(page, 'Close');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(await field(page).inputValue()).toBe('Lunch today');

  await attach(page, 'bread.jpg');
  await press(page, 'Send');
  const photo = await received(1);
  // A photo message is the picture's address, a space and the caption. The address is read from
  // the message's own metadata, since the test can't know it beforehand.
  expect(photo.message).toBe(`${photo.metadata?.medias?.[0]?.staticRaster} Lunch today`);
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(await field(page).inputValue()).toBe('');

  // Without a times value the rule holds until it is cleared, so the upload fails however often it
  // is tried. The second Send then works without choosing the file again.
  await app.setRules([{ operation: 'POST /v1/prepare-video-upload', status: 400 }]);
  await attach(page, 'sea-clip.mp4');
  await press(page, 'Send');
  await see(page, 'Failed to upload video');
  await app.setRules([]);
  await press(page, 'Send');
  const video = await received(2);
  expect(video.message).toBe(video.metadata?.videos?.[0]?.sourceUrl);
});

test('messages wait in the tab that they were written in, and once it is closed, go out from another', async () => {
  const { app, page, received } = await setUp();
  const isSend = (url: URL) => url.pathname === '/v2/direct-quib-send';
  const context = page.context();
  // Set on the context, so it cuts off both tabs. The later route is set on the first page alone,
  // which leaves the other tab able to send.
  await context.route(isSend, route => route.abort('internetdisconnected'));
  const write = async (text: string) => {
    await field(page).fill(text);
    await press(page, 'Send');
    // The backslashes are part of the text looked for: the queue is stored as JSON inside a JSON
    // string, so its quotes are escaped.
    await waitUntilStored(page, `"message\\":\\"${text}`);
  };
  await write('First');
  const other = await context.newPage();
  await other.goto(app.url);
  await seeHome(other);
  await context.unroute(isSend);
  await received(1);
  // Once the queue is empty, whatever happens next concerns the second message alone.
  await waitUntilStored(page, 'pendingDirectQuibs\\":[]');

  await page.route(isSend, route => route.abort('internetdisconnected'));
  // A request that is still under way when its page closes may arrive.
  const isCutOff = page.waitForEvent('requestfailed', request => isSend(new URL(request.url())));
  await write('Second');
  await isCutOff;
  await page.close();
  expect((await received(2)).message).toBe('Second');
  await waitUntilStored(other, 'pendingDirectQuibs\\":[]');
  // Aborted requests never leave the browser, so they don't count. Two messages make two requests,
  // whichever tab sent them.
  expect(await app.requests(sendOperation)).toHaveLength(2);
});

test('a message written offline shows at once, survives a reload with the next draft, and goes out once', async () => {
  const { app, page, path, received } = await setUp();
  const isSend = (url: URL) => url.pathname === '/v2/direct-quib-send';
  await page.route(isSend, route => route.abort('internetdisconnected'));
  await field(page).fill('From the tunnel');
  await press(page, 'Send');
  await eventually(async () => expect(await field(page).inputValue()).toBe(''));
  await see(page, /^From the tunnel/);
  await field(page).fill('Half a thought');
  // Both the pending message and the next draft must be in storage before the page is left, or the
  // reload could lose them.
  await waitUntilStored(page, 'sendDirectQuibParams', 'Half a thought');

  // The stored draft wins over the text in the link.
  await page.goto(`${app.url}${path}?text=Ignored`);
  await eventually(async () => expect(await field(page).inputValue()).toBe('Half a thought'));
  await see(page, /^From the tunnel/);

  await page.unroute(isSend);
  expect((await received(1)).message).toBe('From the tunnel');
  await waitUntilStored(page, 'pendingDirectQuibs\\":[]');
  // Counted after the queue has emptied, so a second attempt from the queue would show up here.
  expect(await app.requests(sendOperation)).toHaveLength(1);
});
