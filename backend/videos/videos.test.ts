import { readFileSync } from 'node:fs';
import { type AddressInfo, connect, createServer, type Socket } from 'node:net';
import { join } from 'node:path';
import { resumableUpload } from '@/api/videos/resumableUpload';
import { keyOf } from '../signIn/seededKeys';
import { startBackend } from '../startBackend';
import { signedIn } from '../testing/backendClient';

const clip = readFileSync(join(__dirname, '../media/sea-clip.mp4'));
const chunkSize = Math.ceil(clip.length / 4);

let backend: Awaited<ReturnType<typeof startBackend>>;
let juniper: Awaited<ReturnType<typeof signedIn>>;
beforeAll(async () => {
  backend = await startBackend();
  juniper = await signedIn(backend.url);
});
afterAll(() => backend.close());

const prepare = async (videoSizeBytes: number) =>
  (await juniper.call('prepareVideoUpload', { videoSizeBytes, supportsDynamicUpload: true })).result;

type UploadOptions = Parameters<typeof resumableUpload>[0];
const upload = (bytes: Buffer, prepared: UploadOptions['prepared'], options?: Partial<UploadOptions>) =>
  resumableUpload({
    file: { data: bytes as unknown as Blob, type: 'video/mp4' },
    prepared,
    signal: new AbortController().signal,
    onProgress: () => {},
    ...options,
  });

const processed = async (videoId: string) => {
  for (;;) {
    const { video } = (await juniper.call('getVideoState', { videoId })).result;
    if (video.state !== 'processing') return video;
  }
};

/** Forwards connections to the backend, and disturbs the one that carries the middle of the clip. */
const startFaultyNetwork = async (disturb: (client: Socket) => void) => {
  const sockets: Socket[] = [];
  let sent = '';
  let wasDisturbed = false;
  const proxy = createServer(client => {
    const server = connect(Number(new URL(backend.url).port), '127.0.0.1');
    sockets.push(client, server);
    for (const socket of [client, server]) socket.on('error', () => {});
    client.on('close', () => server.destroy());
    server.pipe(client);
    client.on('data', data => {
      sent += data.toString('latin1');
      if (wasDisturbed || sent.length < clip.length * 0.6) return void server.write(data);
      wasDisturbed = true;
      client.removeAllListeners('data');
      disturb(client);
    });
  });
  await new Promise<void>(resolve => proxy.listen(0, '127.0.0.1', resolve));
  return {
    origin: `http://127.0.0.1:${(proxy.address() as AddressInfo).port}`,
    count: (request: RegExp) => sent.match(request)?.length,
    close: () => {
      for (const socket of sockets) socket.destroy();
      proxy.close();
    },
  };
};

test.each([
  ['broken', (client: Socket) => client.destroy()],
  ['stalled', () => {}],
])('an upload resumes where it was after a %s connection', async (_, disturb) => {
  const network = await startFaultyNetwork(disturb);
  const prepared = await prepare(clip.length);
  const uploadUrl = prepared.uploadUrl.replace(backend.url, network.origin);
  const pace = { chunkSize, stallTimeout: 2_000, maxStalls: 50 };
  await upload(clip, { ...prepared, uploadUrl }, { pace }).finally(network.close);

  expect(network.count(/HEAD \/_videos/g)).toBeGreaterThan(0);
  const { embed } = await processed(prepared.videoId);
  expect(embed).toMatchObject({ width: 640, height: 360, duration: 6000 });
  const served = Buffer.from(await (await fetch(embed?.url ?? '')).arrayBuffer());
  expect(served.equals(clip)).toBe(true);
});

test('an aborted upload stops and never becomes a video', async () => {
  const prepared = await prepare(clip.length);
  const controller = new AbortController();
  const options = { signal: controller.signal, onProgress: () => controller.abort(), pace: { chunkSize } };
  await expect(upload(clip, prepared, options)).rejects.toThrow('cancelled');
  expect((await fetch(`${backend.url}/_videos/${prepared.videoId}.mp4`)).status).toBe(404);
});

test('refuses a wrong token, a wrong size, a second upload and other people', async () => {
  const prepared = await prepare(clip.length);
  await expect(upload(clip, { ...prepared, headers: {} })).rejects.toThrow('401');
  await expect(upload(clip.subarray(1), prepared)).rejects.toThrow('400');
  await upload(clip, prepared);
  await expect(upload(clip, prepared)).rejects.toThrow('403');
  const pilar = await signedIn(backend.url, keyOf('pilar'));
  expect((await pilar.call('abandonVideoUpload', { videoId: prepared.videoId })).status).toBe(404);
});

test('a file that is no video fails in processing', async () => {
  const text = Buffer.from('Not a video at all');
  const prepared = await prepare(text.length);
  await upload(text, prepared);
  expect((await processed(prepared.videoId)).state).toBe('failed');
});
