/** Pixels, and the duration in milliseconds. */
export type Measurements = { width: number; height: number; duration: number };

/** The contents of the boxes of one type, among those that follow each other in `bytes`. */
const boxes = (bytes: Buffer, type: string) => {
  const found: Buffer[] = [];
  for (let start = 0; start + 8 <= bytes.length; ) {
    const shortSize = bytes.readUInt32BE(start);
    const size = shortSize === 1 ? Number(bytes.readBigUInt64BE(start + 8)) : shortSize;
    if (size < 8) break;
    if (bytes.toString('latin1', start + 4, start + 8) === type)
      found.push(bytes.subarray(start + 8, start + size));
    start += size;
  }
  return found;
};

const sizeOfTrack = (header: Buffer) => {
  const [width, height] = [header.readUInt16BE(header.length - 8), header.readUInt16BE(header.length - 4)];
  // Phones record upright video sideways, with a quarter turn in the track's matrix.
  const isTurned = header.readInt32BE(header.length - 44) === 0;
  return isTurned ? { width: height, height: width } : { width, height };
};

const durationOf = (header: Buffer) =>
  header[0] === 1
    ? Number(header.readBigUInt64BE(24)) / header.readUInt32BE(20)
    : header.readUInt32BE(16) / header.readUInt32BE(12);

/** Reads the headers of an MP4 or QuickTime file. Undefined for anything else. */
export const measureVideo = (file: Buffer): Measurements | undefined => {
  try {
    const [movie] = boxes(file, 'moov');
    if (!movie) return undefined;
    const [header] = boxes(movie, 'mvhd');
    const size = boxes(movie, 'trak')
      .flatMap(track => boxes(track, 'tkhd'))
      .map(sizeOfTrack)
      .find(({ width, height }) => width && height);
    return header && size && { ...size, duration: Math.round(durationOf(header) * 1000) };
  } catch {
    // A truncated header.
    return undefined;
  }
};
