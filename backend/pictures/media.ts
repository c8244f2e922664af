/*
 * Describes the pictures served under /_media/ and turns a file name into an image embed. The size
 * table also defines which names are accepted, so a new picture needs its dimensions before it can
 * be used.
 */
import type { ImageEmbed } from '@/api/records/QuibEmbeds';

/**
 * Width, then height. The const assertion makes the values fixed pairs instead of number arrays,
 * so both dimensions are known to be present.
 */
const sizes = {
  'bike.jpg': [1200, 900],
  'bouncing-dot.gif': [320, 320],
  'bread.jpg': [1200, 900],
  'city-evening.jpg': [1200, 900],
  'coffee.jpg': [1200, 900],
  'contours.jpg': [1200, 900],
  'film-frame.jpg': [1280, 720],
  'hills-green.jpg': [1200, 800],
  'horizon.jpg': [1600, 400],
  'keyboard.jpg': [1200, 800],
  'lake-blue.jpg': [1200, 800],
  'lighthouse.jpg': [1200, 800],
  'moss.jpg': [1200, 900],
  'night-ridge.jpg': [900, 1200],
  'one-pine.jpg': [510, 1800],
  'oranges.jpg': [1200, 900],
  'pines-fog.jpg': [900, 1200],
  'rain-window.jpg': [900, 1200],
  'ridge-dawn.jpg': [1200, 900],
  'sea-evening.jpg': [1200, 800],
  'sea-grey.jpg': [1200, 900],
  'snow-trail.jpg': [1200, 900],
  'soup.jpg': [1200, 1200],
  'stool.jpg': [900, 1200],
  'synth.jpg': [1200, 800],
  'tiles.jpg': [1200, 1200],
  'tomatoes.jpg': [1200, 1200],
  'trail-profile.svg': [1200, 600],
  'window-plants.jpg': [900, 1200],
} as const;

export type Picture = keyof typeof sizes;

/** A path on this server; `serialize` adds the origin when it is sent. */
export const mediaUrl = (file: string) => `/_media/${file}`;

/**
 * For bike.jpg the three address fields are all /_media/bike.jpg, with width 1200 and height 900.
 */
export const pictureEmbed = (file: Picture): ImageEmbed => {
  const url = mediaUrl(file);
  const [width, height] = sizes[file];
  return { url, sourceUrl: url, media: { version: '3', staticRaster: url, width, height } };
};
