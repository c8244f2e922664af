/*
 * Checks static file serving through a running backend with a temporary web root, then the picture
 * path and range parsers directly. The folder has to exist before the backend starts and is
 * removed only after it closes.
 */
import { mkdtemp, rm, writeFile } from 'node:fs/promises';
import { request } from 'node:http';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { text } from 'node:stream/consumers';
import { pictureAt } from '../pictures/routes';
import { startBackend } from '../startBackend';
import { rangeOf } from './files';

let folder: string;
let backend: Awaited<ReturnType<typeof startBackend>>;
beforeAll(async () => {
  folder = await mkdtemp(join(tmpdir(), 'web-'));
  await writeFile(join(folder, 'index.html'), 'the app');
  await writeFile(join(folder, 'main.js'), 'its code');
  backend = await startBackend({ webRoot: folder });
});
afterAll(async () => {
  await backend.close();
  await rm(folder, { recursive: true });
});

/** Sends the path unchanged; fetch would normalise it. */
const read = (path: string) =>
  new Promise<string>((resolve, reject) => {
    request(backend.url, { path }, response => text(response).then(resolve, reject))
      .on('error', reject)
      .end();
  });

// Paths that match no file get index.html, so "the app" for the climbing paths means that nothing
// outside the folder was read. The malformed escape "%E0%A4%A" must not cause an error either.
// Media and API paths get a JSON error instead of the page.
test.each([
  ['/main.js', 'its code'],
  ['/', 'the app'],
  ['/juniper/0x1234', 'the app'],
  ['/../../../../../../../etc/hostname', 'the app'],
  ['/..%2f..%2f..%2f..%2f..%2f..%2fetc%2fhostname', 'the app'],
  ['/%E0%A4%A', 'the app'],
  ['/_media/..%2fserver.ts', '{"errors":[{"message":"unknown file","reason":"unknown_file"}]}'],
  ['/v2/nothing', '{"errors":[{"message":"unknown operation","reason":"unknown_operation"}]}'],
])('%s responds with %s', async (path, expected) => {
  expect(await read(path)).toBe(expected);
});

test('resolves direct and image-service paths to a picture', () => {
  const dawn = { kind: 'media', name: 'dawn.jpg' };
  const upload = { kind: 'uploads', name: 'some-id' };
  // The image service takes the full source URL after its options, so the tests append a path to
  // this prefix.
  const resized = '/cdn-cgi/image/w=96,fit=cover/http://127.0.0.1:4000';
  expect(pictureAt('/_media/dawn.jpg')).toEqual(dawn);
  expect(pictureAt(`${resized}/_media/dawn.jpg`)).toEqual(dawn);
  expect(pictureAt('/cdn-cgi/imagedelivery/brimlark/some-id/original')).toEqual(upload);
  expect(pictureAt(`${resized}/cdn-cgi/imagedelivery/brimlark/some-id/original`)).toEqual(upload);
  // A source on another host that lacks the known path prefixes is no picture of this backend.
  expect(pictureAt('/cdn-cgi/image/w=96/https://elsewhere.example/dawn.jpg')).toBeUndefined();
});

// Ends are inclusive: 100 bytes run from 0 to 99. An end beyond that is cut to 99, while a start
// at 100 leaves nothing to send.
test('parses range headers', () => {
  expect(rangeOf('bytes=0-', 100)).toEqual({ start: 0, end: 99 });
  expect(rangeOf('bytes=10-500', 100)).toEqual({ start: 10, end: 99 });
  expect(rangeOf('bytes=-20', 100)).toEqual({ start: 80, end: 99 });
  expect(rangeOf('bytes=100-', 100)).toBeUndefined();
  expect(rangeOf(undefined, 100)).toBeUndefined();
});
