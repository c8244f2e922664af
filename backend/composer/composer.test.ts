/*
 * Drives the composer over HTTP with one signed-in client. The backend starts once for the whole
 * file, so quibs and drafts stay in place from one test to the next.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import { signedIn } from '../testing/backendClient';

let backend: Awaited<ReturnType<typeof startBackend>>;
let client: Awaited<ReturnType<typeof signedIn>>;

beforeAll(async () => {
  backend = await startBackend();
  client = await signedIn(backend.url);
});
afterAll(() => backend.close());

// `é` takes two bytes in UTF-8, so 513 of them make 1,026 bytes, just over the limit of 1,024.
// Three embeds are one more than allowed.
test.each([
  ['empty_quib', { text: ' ' }],
  ['text_too_long', { text: 'é'.repeat(513) }],
  ['too_many_embeds', { text: 'Look', embeds: ['a', 'b', 'c'].map(host => `https://${host}.example`) }],
])('a quib is refused as %s', async (reason, input) => {
  expect(await client.call('createQuib', input)).toMatchObject({ status: 400, errors: [{ reason }] });
});

test('an image can be published once it has been uploaded, and uploaded only once', async () => {
  const { url, optimisticImageId } = (await client.call('generateImageUploadUrl')).result;
  const embeds = [`${backend.url}/cdn-cgi/imagedelivery/brimlark/${optimisticImageId}/original`];
  const upload = async () => {
    const body = new FormData();
    const bytes = readFileSync(join(__dirname, '../media/soup.jpg'));
    body.append('file', new File([bytes], 'soup.jpg', { type: 'image/jpeg' }));
    return (await fetch(url, { method: 'POST', body })).status;
  };
  // An embed makes up for the empty text, so the refusal comes from the missing upload.
  expect((await client.call('createQuib', { text: '', embeds })).status).toBe(400);
  // The elements are awaited in turn, so the second upload starts when the first is done.
  expect([await upload(), await upload()]).toEqual([200, 409]);

  const { quib } = (await client.call('createQuib', { text: '', embeds })).result;
  // Reads the quib back because `createQuib` answers with `embeds` left undefined.
  const [read] = (await client.call('getThread', { quibHash: quib.hash })).result.quibs;
  expect(read?.embeds?.images[0]?.media?.width).toBeGreaterThan(0);
});

test('drafts are private, and listed newest first', async () => {
  const store = async (text: string) =>
    (await client.call('storeDraftQuibstorm', { quibstorm: { quibs: [{ text }] } })).result.draft;
  // Stored one after the other, which fixes the order that the last line expects.
  const [older, newer] = [await store('Older'), await store('Newer')];
  const other = await signedIn(backend.url, keyOf('pilar'));
  // The draft exists, but the lookup is in the caller's own drafts, hence 404.
  expect((await other.call('discardDraftQuib', { draftId: older.draftId })).status).toBe(404);
  expect((await other.call('getDraftQuibstorms', {})).result.drafts).toEqual([]);
  expect((await client.call('getDraftQuibstorms', {})).result.drafts).toEqual([newer, older]);
});
