/*
 * Runs the upload hook against stubbed API answers and checks its ending, the status texts and
 * whether the abandon request went out. The transfer, the pause between polls and the file are
 * mocked, so a case needs neither network nor waiting time. The default answers lead to a ready
 * video, and a case overrides just the one it is about. The last test checks the duration limit on
 * its own.
 */
import { getVideoMetaData } from 'react-native-compressor';
import { eventually } from '@/testing/eventually';
import { renderWithApi, type StubResponses } from '@/testing/renderWithApi';
import { videoTooLong } from './limits';
import { resumableUpload } from './resumableUpload';
import { useUploadVideo } from './uploadVideo';

jest.mock('./resumableUpload', () => ({ resumableUpload: jest.fn(async () => {}) }));
// Just sleep is replaced, so the polling loop skips its pauses while the other scheduling helpers
// stay real.
jest.mock('@/utilities/scheduling', () => ({
  ...jest.requireActual('@/utilities/scheduling'),
  sleep: async () => {},
}));
jest.mock('expo-file-system', () => ({ File: jest.fn(() => ({ size: 1_000, type: 'video/mp4' })) }));

const prepare = 'POST /v1/prepare-video-upload';
const check = 'GET /v1/uploaded-video';
const abandon = 'DELETE /v1/uploaded-video';
const embed = { sourceUrl: 'https://video.example/1', width: 4, height: 3 };
const state = (video: object) => ({ body: { result: { video } } });

const upload = async (overrides: StubResponses, controller = new AbortController()) => {
  const statuses: string[] = [];
  const { result, requests } = await renderWithApi(useUploadVideo, {
    [prepare]: { body: { result: { videoId: 'v1', uploadUrl: 'https://upload.example' } } },
    [check]: state({ state: 'ready', embed }),
    [abandon]: {},
    ...overrides,
  });
  const { signal } = controller;
  const ending = await result.current({
    uri: 'file:///a.mp4',
    signal,
    onStatus: text => statuses.push(text),
  });
  // A function rather than a value, because the abandon request isn't awaited by the upload and
  // may be recorded after its ending.
  return { ending, statuses, wasAbandoned: () => requests.some(request => request.startsWith(abandon)) };
};

test('polls through a failed check until the video is ready', async () => {
  // Used up in order: "processing", then a 400, then, with the array empty, the ready video.
  const answers = [state({ state: 'processing' }), { status: 400 }];
  const { ending, statuses } = await upload({
    [check]: () => answers.shift() ?? state({ state: 'ready', embed }),
  });
  expect(ending).toEqual({ outcome: 'ready', videoId: 'v1', embed: { ...embed, url: embed.sourceUrl } });
  // "Processing..." is there once: the failed check throws before it can set a status.
  expect(statuses).toEqual(['Preparing...', 'Uploading...', 'Processing...']);
});

// The third row is ready but has a width of 0, which counts as no size. The fourth has a state
// that is neither "processing" nor "ready", so it must end the polling.
test.each([
  [{ [prepare]: { status: 400, body: { errors: [{ message: 'Too large' }] } } }, 'Too large'],
  [{ [check]: state({ state: 'failed', errorMessage: 'No picture' }) }, 'No picture'],
  [{ [check]: state({ state: 'ready', embed: { ...embed, width: 0 } }) }, 'Error processing video'],
  [{ [check]: state({ state: 'quarantined' }) }, 'Error processing video'],
])('fails with a message: %#', async (responses, message) => {
  const { ending } = await upload(responses);
  expect(ending).toEqual({ outcome: 'failed', message: expect.stringContaining(message) });
});

test('abandons a video whose upload failed, or that was cancelled just as it became ready', async () => {
  // Holds for one call, so the second upload below gets the default mock and succeeds.
  jest.mocked(resumableUpload).mockRejectedValueOnce(new Error('Offline'));
  const failed = await upload({});
  expect(failed.ending).toEqual({
    outcome: 'failed',
    message: 'Error uploading video, check your connection',
  });

  const controller = new AbortController();
  // Aborts while the last check is being answered: polling still yields a ready video, and the
  // final look at the signal has to turn it into a cancellation.
  const cancelAndAnswer = () => {
    controller.abort();
    return state({ state: 'ready', embed });
  };
  const cancelled = await upload({ [check]: cancelAndAnswer }, controller);
  expect(cancelled.ending).toEqual({ outcome: 'cancelled' });
  await eventually(() => expect([failed.wasAbandoned(), cancelled.wasAbandoned()]).toEqual([true, true]));
});

test('only a video known to last over five minutes is too long', async () => {
  // The limit itself still passes: 301 seconds is too long, 300 is not, and neither is an
  // unreadable duration.
  (getVideoMetaData as jest.Mock)
    .mockResolvedValueOnce({ duration: 301 })
    .mockResolvedValueOnce({ duration: 300 })
    .mockRejectedValueOnce(new Error('Unreadable'));
  expect(await Promise.all(['a', 'b', 'c'].map(videoTooLong))).toEqual([true, false, false]);
});
