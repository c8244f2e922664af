import { embedUrls, uploadingStatus } from './embeds';
import { createMediaUploads, type StartedImage } from './mediaUploads';
import { addQuib, blankThread, embedsOf, matchLinks, updateQuib } from './thread';
import { createThreadStore } from './threadStore';

jest.mock('@/errors/trackError');

const setUp = () => {
  const store = createThreadStore(addQuib(updateQuib(blankThread, 0, { text: 'One' })));
  return { store, media: createMediaUploads(store), embeds: (key: number) => embedsOf(store.get(), key) };
};

const image = (imageUrl: string) => async (): Promise<StartedImage> => ({
  imageUrl,
  previewUrl: 'file:///a.jpg',
  finishUpload: async () => ({}),
  width: 2,
  height: 1,
});

test('images under way take up room, and push out the links typed meanwhile', async () => {
  const { store, media, embeds } = setUp();
  const adding = ['a', 'b', 'c'].map(url => media.addImageEmbedViaUpload(0, image(url)));
  expect(uploadingStatus(embeds(0))).toBe('Uploading...');
  store.update(thread => matchLinks(updateQuib(thread, 0, { text: 'https://a.example' })));
  await Promise.all(adding);
  expect(embeds(0).images).toHaveLength(2);
  expect(embedUrls(embeds(0))).toEqual(['a', 'b']);
  expect(uploadingStatus(embeds(0))).toBeUndefined();
});

test('images keep the order in which they were chosen', async () => {
  const { media, embeds } = setUp();
  const large = Promise.withResolvers<void>();
  const adding = [
    media.addImageEmbedViaUpload(0, () => large.promise.then(image('large'))),
    media.addImageEmbedViaUpload(0, image('small')),
  ];
  await Promise.resolve();
  large.resolve();
  await Promise.all(adding);
  expect(embedUrls(embeds(0))).toEqual(['large', 'small']);
});

test('a failed image says so and frees its place', async () => {
  const { media, embeds } = setUp();
  await media.addImageEmbedViaUpload(0, () => Promise.reject(new Error('File size too big.')));
  expect(embeds(0)).toMatchObject({
    pendingImages: 0,
    error: expect.stringMatching(/^Failed to upload image/),
  });
});

const startVideo = (media: ReturnType<typeof createMediaUploads>, key: number, url: string) => {
  const { promise: ready, resolve } = Promise.withResolvers<void>();
  const job: { signal?: AbortSignal } = {};
  const adding = media.addVideoEmbed(key, { uri: url, width: 2, height: 1 }, async ({ signal, onStatus }) => {
    job.signal = signal;
    await ready;
    onStatus?.('Processing...');
    return { outcome: 'ready', videoId: url, embed: { url, sourceUrl: url, width: 2, height: 1 } };
  });
  const finish = () => {
    resolve();
    return adding;
  };
  return { job, finish };
};

test('a second video ends the first for good, and removing a ready one spares a running one', async () => {
  const { media, embeds } = setUp();
  const first = startVideo(media, 0, 'first');
  const second = startVideo(media, 1, 'second');
  expect(first.job.signal?.aborted).toBe(true);
  await first.finish();
  expect([embedUrls(embeds(0)), uploadingStatus(embeds(0))]).toEqual([[], undefined]);

  await second.finish();
  const third = startVideo(media, 0, 'third');
  media.remove(1, 'second');
  await third.finish();
  expect([embedUrls(embeds(0)), embedUrls(embeds(1))]).toEqual([['third'], []]);
});
