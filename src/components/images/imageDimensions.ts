/*
 * Measures images and keeps their sizes in memory by URI. A lookup goes from finished sizes to
 * measurements still running and then starts a new one, so simultaneous callers share one promise.
 * A size stored from outside spares the measurement.
 */
import { measurePicture } from '@/platform/measurePicture';
import { imageRequestHeaders } from './imageRequestHeaders';

type ImageDimensions = { width: number; height: number };

const measured = new Map<string, ImageDimensions>();
const running = new Map<string, Promise<ImageDimensions>>();

const measure = async (uri: string) => {
  try {
    const dimensions = await measurePicture(uri, imageRequestHeaders);
    measured.set(uri, dimensions);
    return dimensions;
  } catch {
    return { width: 0, height: 0 };
  } finally {
    // Nothing was stored after a failure, so with this entry gone the next call measures again.
    running.delete(uri);
  }
};

/** The size if it is known already. */
export const getMeasuredDimensions = ({ uri }: { uri: string }) => measured.get(uri);

/** An image's size in pixels, measured once per URI; 0×0 on failure. */
export const manuallyFetchDimensions = async ({ uri }: { uri: string }): Promise<ImageDimensions> => {
  const known = measured.get(uri) ?? running.get(uri);
  if (known) return known;
  const measurement = measure(uri);
  running.set(uri, measurement);
  return measurement;
};

export const optimisticallySetFetchedDimension = ({
  uri,
  dimensions,
}: {
  uri: string;
  dimensions: ImageDimensions;
}) => {
  measured.set(uri, dimensions);
};
