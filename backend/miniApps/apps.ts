/*
 * Holds the fixed catalogue of mini apps, which the rest of the backend searches by domain with
 * findMiniApp. Each entry is made by `app`, which derives the addresses from a short slug and
 * fills in defaults that the entry may override. The entries are shared objects and lookups hand
 * them out uncopied, so a change to one would show everywhere.
 */
import { mediaUrl } from '../pictures/media';

/**
 * An app without an author, such as Steep, hosts no manifest, and its embed names nobody.
 */
export type MiniApp = {
  /**
   * The key of an app: favorites, launches and the site table refer to it by this alone, so no two
   * apps may share one.
   */
  domain: string;
  name: string;
  homeUrl: string;
  iconUrl: string;
  imageUrl: string;
  buttonTitle: string;
  /**
   * Fills the splash screen behind the icon when the app is launched from an embed.
   */
  color: string;
  /** A seeded username. */
  author?: string;
  /**
   * When false, enableFrameNotifications answers with a 400 even for a favorite.
   */
  supportsNotifications: boolean;
  /** Its file in `pages`. */
  page: string;
  /** What the flash card page shows: a front and a back each. */
  cards?: [string, string][];
};

const app = (
  slug: string,
  name: string,
  image: string,
  details: Partial<MiniApp> & { color: string },
): MiniApp => ({
  domain: `${slug}.example`,
  name,
  homeUrl: `https://${slug}.example`,
  iconUrl: mediaUrl(`icon-${slug}.png`),
  imageUrl: mediaUrl(image),
  buttonTitle: 'Open',
  supportsNotifications: true,
  page: 'cards.html',
  ...details,
});

/**
 * Shared by the two bench apps, which differ in nothing but slug, name and image.
 */
const testPage = { author: 'brimlark', color: '#2f3640', page: 'testbench.html' };

/** Every mini app that the backend knows, in the order of the featured list. */
export const miniApps = [
  app('tidepool', 'Tidepool', 'app-tidepool.jpg', {
    author: 'sprocket',
    color: '#0f4c5c',
    buttonTitle: 'Play',
    page: 'tidepool.html',
  }),
  app('crossings', 'Crossings', 'app-crossings.jpg', {
    author: 'priyam',
    color: '#3d348b',
    buttonTitle: 'Solve today’s clues',
    cards: [
      ['It has a bed but never sleeps (5)', 'River'],
      ['Lemon, rearranged into another fruit (5)', 'Melon'],
      ['Two wheels, or a series that repeats (5)', 'Cycle'],
    ],
  }),
  app('fieldnotes', 'Field Notes', 'pines-fog.jpg', {
    author: 'odell',
    color: '#386641',
    buttonTitle: 'Name that bird',
    cards: [
      ['Walks down tree trunks head first', 'Nuthatch'],
      ['Tiny, brown, and louder than everybody', 'Wren'],
      ['Sings every phrase twice, in case you missed it', 'Song thrush'],
    ],
  }),
  app('pantry', 'Pantry', 'soup.jpg', {
    author: 'esko',
    color: '#a8431b',
    buttonTitle: 'What’s for dinner?',
    cards: [
      ['Stale bread, tomatoes, half an onion', 'Panzanella'],
      ['Eggs, three potatoes, patience', 'Tortilla'],
      ['Lentils, a carrot, a lemon', 'Red lentil soup'],
    ],
  }),
  app('moonrise', 'Moonrise', 'night-ridge.jpg', {
    author: 'ilse',
    color: '#1b2a4a',
    cards: [
      ['When does a full moon rise?', 'At sunset'],
      ['Which bright star doesn’t twinkle?', 'A planet'],
    ],
  }),
  app('stretch', 'Stretch', 'snow-trail.jpg', {
    author: 'inez',
    color: '#9d2f5c',
    supportsNotifications: false,
    cards: [
      ['Tight calves', 'Heel off a step, 30 seconds a side'],
      ['Desk shoulders', 'Ten slow circles, backwards'],
    ],
  }),
  app('steep', 'Steep', 'coffee.jpg', {
    color: '#6f4e37',
    cards: [
      ['Sencha', '70 °C, one minute'],
      ['Assam', '100 °C, four minutes'],
    ],
  }),
  app('testbench', 'Test Bench', 'keyboard.jpg', testPage),
  app('sidebench', 'Side Bench', 'synth.jpg', testPage),
  // The app refuses to load it.
  app('attic', 'Attic', 'stool.jpg', { author: 'bram', color: '#5c5470', homeUrl: 'http://attic.example' }),
];

export const findMiniApp = (domain: string) => miniApps.find(known => known.domain === domain);
