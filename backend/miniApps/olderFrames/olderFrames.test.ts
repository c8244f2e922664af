/*
 * Presses frame buttons through a running backend, signed in as seeded users. The tests share one
 * backend, so votes cast in one are still there in the next.
 */
import { keyOf } from '../../signIn/seededKeys';
import { startBackend } from '../../startBackend';
import { signedIn } from '../../testing/backendClient';
import { seedLibrary, sundayPoll } from './servers';

let backend: Awaited<ReturnType<typeof startBackend>>;
beforeAll(async () => {
  backend = await startBackend();
});
afterAll(() => backend.close());

const press = async (username: string, postUrl: string, buttonIndex: number, inputText?: string) =>
  (await signedIn(backend.url, keyOf(username))).call('postFrameAction', {
    messageParams: { quibZun: 1, quibHash: '0x1', frameUrl: postUrl, postUrl, buttonIndex, inputText },
  });

// River loop starts at 14 and Old quarry at 9. Dot's second vote replaces the first, so River loop
// stays at 14, and with Pilar's vote Old quarry reaches 11.
test("a poll counts each person's last vote", async () => {
  await press('dot', sundayPoll.url, 1);
  await press('dot', sundayPoll.url, 2);
  const { frame } = (await press('pilar', sundayPoll.url, 2)).result;
  // The image is a data URL, which `fetch` decodes into the SVG's text.
  const image = await (await fetch(frame!.imageUrl!)).text();
  expect(image).toMatch(/River loop: 14.*Old quarry: 11/);
});

// The indexes follow the order of the seed library's start page, where the third button is a link
// and the fourth a transaction.
test.each([
  ['an unknown server', 'https://nobody.example', 1, '', 'unknown_frame_error'],
  ['a link button', seedLibrary.url, 3, '', 'invalid_frame_data'],
  ['a transaction button without a hash', seedLibrary.url, 4, '', 'frame_application_error'],
  ['too much text', seedLibrary.url, 1, 'x'.repeat(257), 'input_too_long'],
])('an action for %s is refused', async (_, url, buttonIndex, inputText, reason) => {
  expect((await press('dot', url, buttonIndex, inputText)).errors[0]?.reason).toBe(reason);
});
