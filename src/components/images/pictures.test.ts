/*
 * Tests image addresses, size measurement, upload compression and the hook for pictures that
 * failed to load. The connection status, the measuring function, the image manipulator and the
 * global fetch are replaced by mocks, while the modules that use them run for real. Those modules
 * keep what they learn between tests, so the tests of failed pictures build on each other and must
 * run in this order.
 */
import { act, renderHook } from '@testing-library/react-native';
import { ImageManipulator } from 'expo-image-manipulator';
import { useConnectionStatus } from '@/account/ConnectionStatus';
import { measurePicture } from '@/platform/measurePicture';
import { imageResizePrefix } from '@/settings';
import { compressImage, fitForUpload } from './compressImage';
import { useFailedPicture } from './failedPictures';
import {
  displayImageUrl,
  getImageAspectRatio,
  getSpecificallySizedImageUrl,
  processMediasForRendering,
} from './imageAddresses';
import { manuallyFetchDimensions } from './imageDimensions';

jest.mock('@/account/ConnectionStatus');
jest.mock('@/platform/measurePicture');
// The factory replaces the whole module, so code under test finds nothing here but manipulate and
// the JPEG format.
jest.mock('expo-image-manipulator', () => ({
  ImageManipulator: { manipulate: jest.fn() },
  SaveFormat: { JPEG: 'jpeg' },
}));

const picture = 'https://example.com/a.png?size=big';

describe('addresses', () => {
  test('only URLs that the image service can fetch are proxied, and only once', () => {
    const resized = getSpecificallySizedImageUrl({ staticRaster: picture, w: 96, h: 96 });
    expect(resized).toBe(`${imageResizePrefix}/w=96,h=96,fit=cover,f=auto/${picture}`);
    // An empty address, a local file and an address that already has the prefix must each come
    // back unchanged.
    for (const staticRaster of ['', 'file:///photo.jpg', resized]) {
      expect(getSpecificallySizedImageUrl({ staticRaster, w: 10 })).toBe(staticRaster);
    }
  });

  test('a URL of more than 250 characters is loaded directly', () => {
    // The beginning has 20 characters and padEnd fills up to the total, so 250 is the last length
    // that is proxied and 251 the first that isn't.
    const ofLength = (length: number) => `https://example.com/`.padEnd(length, 'a');
    expect(displayImageUrl({ url: ofLength(250), width: 100 })).toContain(imageResizePrefix);
    expect(displayImageUrl({ url: ofLength(251), width: 100 })).toBe(ofLength(251));
  });

  test('thumbnails match the screen density, and are small and static in data saver mode', () => {
    const media = { staticRaster: picture, width: 300, height: 150 };
    const thumbnail = (options: object) =>
      processMediasForRendering({ medias: [media], pixelDensity: 3, ...options })[0]?.thumbnail;
    // A width of 300 at density 3 asks for 900 pixels. Data saver mode below leaves the density
    // out and stays at 300.
    expect(thumbnail({})).toContain('/w=900,fit=scale-down,f=auto/');
    expect(thumbnail({ blockAnimated: true })).toContain('/w=900,fit=scale-down,f=auto,anim=false/');
    expect(thumbnail({ useLowQualityImages: true })).toContain(
      '/w=300,fit=scale-down,f=auto,anim=false,q=60/',
    );
  });
});

test('an image of unknown size counts as square', () => {
  // Only the first has two usable sides, 4 / 2 = 2. A missing, zero or negative side gives 1, so a
  // layout never gets a ratio of 0 or less from these.
  const sizes = [{ w: 4, h: 2 }, { w: 4 }, { w: 0, h: 2 }, { w: 4, h: -2 }];
  expect(sizes.map(getImageAspectRatio)).toEqual([2, 1, 1, 1]);
});

test('an image is measured once, but again after a failure', async () => {
  const measure = jest.mocked(measurePicture);
  // The first measurement fails and all later ones succeed, so the order of the calls below
  // matters.
  measure.mockRejectedValueOnce(new Error('offline')).mockResolvedValue({ width: 40, height: 20 });
  expect(await manuallyFetchDimensions({ uri: picture })).toEqual({ width: 0, height: 0 });
  const [one, other] = await Promise.all([
    manuallyFetchDimensions({ uri: picture }),
    manuallyFetchDimensions({ uri: picture }),
  ]);
  expect([one, other]).toEqual([
    { width: 40, height: 20 },
    { width: 40, height: 20 },
  ]);
  // One call failed and one was shared by the simultaneous requests. Had the failure been
  // remembered there would be 1, and without sharing there would be 3.
  expect(measure).toHaveBeenCalledTimes(2);
});

describe('uploads', () => {
  test.each([
    [
      { width: 4000, height: 3000 },
      { width: 2000, height: 1500 },
    ],
    [
      { width: 1000, height: 3001 },
      { width: 666, height: 2000 },
    ],
    [
      { width: 640, height: 480 },
      { width: 640, height: 480 },
    ],
    [
      { width: 9000, height: 3 },
      { width: 2000, height: 1 },
    ],
  ])('%j is scaled to %j', (size, fitted) => {
    // The longer side is limited to 2000 and smaller images keep their size. 1000×3001 is scaled
    // by 2000 / 3001, which makes the width 666.4 and then 666. For 9000×3 the height of 0.67
    // becomes 1, not 0.
    expect(fitForUpload(size)).toEqual(fitted);
  });

  // Runs the compression against a fake encoder whose file size depends on the quality, and
  // records each quality tried. Base64 takes 4 characters for 3 bytes, hence the factor in the
  // fake's text length.
  const compressWith = async (bytesAt: (quality: number) => number) => {
    const qualities: number[] = [];
    const saveAsync = async ({ compress }: { compress: number }) => {
      qualities.push(compress);
      return {
        uri: 'file:///small.jpg',
        width: 10,
        height: 10,
        base64: 'a'.repeat((bytesAt(compress) * 4) / 3),
      };
    };
    // Resizing returns the same context, so calls can be chained in the way the real manipulator
    // allows.
    const context = { resize: () => context, renderAsync: async () => ({ saveAsync }) };
    jest.mocked(ImageManipulator.manipulate).mockReturnValue(context as never);
    // A rejection becomes its text, so that success and failure can both be compared as an
    // outcome.
    const outcome = await compressImage({ source: { path: 'file:///a.jpg', width: 10, height: 10 } }).catch(
      String,
    );
    return { qualities, outcome };
  };

  test('the quality is lowered until the image is small enough', async () => {
    const { qualities, outcome } = await compressWith(quality => quality * 1_200_000);
    // The sizes are 1,200,000, 1,080,000 and 960,000 bytes. Only the third is accepted, so the
    // limit lies between the last two.
    expect(qualities).toEqual([1, 0.9, 0.8]);
    expect(outcome).toEqual({ uri: 'file:///small.jpg', width: 10, height: 10 });
  });

  test('an image that stays too large is rejected', async () => {
    const { qualities, outcome } = await compressWith(() => 1_200_000);
    // The fake ignores the quality here, so the attempts must end by their number, not by the
    // size.
    expect(qualities).toHaveLength(10);
    expect(outcome).toBe('Error: Unable to transform image');
  });
});

describe('an image that failed to load', () => {
  // Holds the resolver of each pending request by URI, so a test can answer requests late and out
  // of order.
  const responses = new Map<string, (type: string) => void>();
  const head = jest.fn(
    (uri: string) =>
      new Promise<Response>(resolve =>
        responses.set(uri, type => resolve({ headers: new Headers({ 'content-type': type }) } as Response)),
      ),
  );
  const connect = (isDeviceConnected: boolean) =>
    jest.mocked(useConnectionStatus).mockReturnValue({ isDeviceConnected } as never);
  beforeEach(() => {
    connect(true);
    // Clears the recorded calls but keeps the implementation, so each test counts only its own
    // requests.
    head.mockClear();
    globalThis.fetch = head as unknown as typeof fetch;
  });

  test('is not confused by a late response for a previous URI', async () => {
    const { result, rerender } = await renderHook(({ uri }: { uri: string }) => useFailedPicture(uri), {
      initialProps: { uri: 'https://example.com/former' },
    });
    await act(async () => void result.current.onError());
    await rerender({ uri: 'https://example.com/next' });
    await act(async () => void result.current.onError());
    // The newer request is answered first. HTML is no picture, so the failure is final.
    await act(async () => responses.get('https://example.com/next')?.('text/html'));
    expect(result.current.failure).toBe('broken');
    await act(async () => responses.get('https://example.com/former')?.('image/svg+xml; charset=utf-8'));
    expect(result.current.failure).toBe('broken');
    // The late answer was kept under its own URI: it didn't change the result for the next one,
    // but it is found on returning here. The charset after the type doesn't hide that it is an
    // SVG.
    await rerender({ uri: 'https://example.com/former' });
    expect(result.current.failure).toBe('svg');
  });

  test('is not requested again by the next component', async () => {
    // Relies on the previous test, which left this URI recorded as broken.
    const { result } = await renderHook(() => useFailedPicture('https://example.com/next'));
    expect(result.current.failure).toBe('broken');
    expect(head).not.toHaveBeenCalled();
  });

  test('while offline is loaded once the connection returns', async () => {
    connect(false);
    head.mockRejectedValueOnce(new TypeError('Network request failed'));
    const { result, rerender } = await renderHook(() => useFailedPicture('https://example.com/offline'));
    await act(async () => void result.current.onError());
    expect(result.current.failure).toBe('broken');
    connect(true);
    // The mocked status can't notify the hook, so a new render is needed for it to read the
    // restored connection.
    await rerender(undefined);
    expect(result.current.failure).toBeUndefined();
  });
});
