/*
 * Gives `checkFile` a path and some source text, and compares the problems it returns. The path
 * matters as much as the code, since the layer, the screen area and the exemption for browser
 * files all follow from it. The table holds code that must be refused; the two tests after it hold
 * similar code that must pass with an empty list.
 */
import { checkFile } from './checkFile';

// The first rows reach a forbidden layer in different ways: a plain import, a type import, a
// re-export, `import()` and `require`. From `src/screens/feed/A`, the path `../../quibs/B/B` leads
// to `src/screens/quibs`, which is another area than `feed`.
test.each([
  [
    'src/components/a/A.ts',
    "import { B } from '@/screens/feed/B';",
    /components may not import src\/screens/,
  ],
  ['src/storage/a.ts', "import type { B } from '../api/b';", /storage may not import src\/api/],
  ['src/account/a.ts', "export { B } from '@/components/B';", /account may not import/],
  ['src/api/a.ts', "export const load = () => import('@/state/B');", /api may not import/],
  ['src/settings.ts', "require('./errors/errors');", /settings may not import/],
  ['src/app/a.ts', "import '../../backend/server';", /app may not import backend/],
  ['src/app/a.ts', "import '@/testing/setup';", /app may not import src\/testing/],
  ['src/app/a.ts', "import '@/unlisted/b';", /app may not import src\/unlisted/],
  ['src/unlisted/a.ts', '', /is in no layer/],
  ['src/screens/feed/A/A.ts', "import '../../quibs/B/B';", /another area/],
  ['src/screens/feed/A.tsx', "buildScreen({ name: 'Feed' }, () => <View />);", /anonymous screen body/],
  ['src/api/a.ts', 'export const useA = () => useB(family.use());', /give the hook a name/],
  [
    'src/components/A.tsx',
    'export const A = () => { const ref = useRef(0); return <Text>{ref.current}</Text>; };',
    /bails out/,
  ],
  ['src/api/a.ts', 'const useA = (onEnd: () => void) => Gesture.Pan().onEnd(onEnd);', /skips this hook/],
  [
    'src/api/a.ts',
    'const useA = () => { const { close } = use(Context); return { leave: close }; };',
    /skips this hook/,
  ],
  ['src/api/a.ts', 'items.toSorted(byTime);', /no toSorted/],
  ['src/api/a.ts', 'formatter?.formatToParts(now);', /no formatToParts/],
  ['src/api/a.ts', 'const swap = (bytes: Uint8Array) => bytes.toReversed();', /no toReversed/],
  ['src/api/a.ts', 'new ArrayBuffer(1).transfer();', /no transfer/],
  ['src/api/a.ts', 'globalThis.crypto.subtle.digest(name, bytes);', /no crypto.subtle/],
  ['src/api/a.ts', "new Intl.PluralRules('en');", /no Intl.PluralRules/],
  ['src/api/a.ts', 'Atomics.load(counts, 0);', /no Atomics/],
  ['src/api/a.ts', 'const letter = /[a-z--q]/v;', /no v flag/],
  ['src/api/a.ts', 'const word = /a(?i:b)/;', /no flags inside/],
  ['src/api/a.ts', "new Date('May 3, 2026');", /no parser for the date/],
])('refuses in %s: %s', (file, code, problem) => {
  // Demands exactly one problem, so a snippet that broke a second rule, or reported the same one
  // twice, would fail.
  expect(checkFile(file, code)).toEqual([expect.stringMatching(problem)]);
});

test('accepts packages, lower layers, the own area and a named screen body', () => {
  // Here `../B/B` leads to `src/screens/feed/B/B`, which stays in the file's own area.
  const code = `
    import { View } from 'react-native';
    import { isDev } from '@/settings';
    import { buildScreen } from '@/components/screen/buildScreen';
    import { B } from '../B/B';
    const Body = () => <View />;
    export const AScreen = buildScreen({ name: 'Feed' }, Body);`;
  expect(checkFile('src/screens/feed/A/AScreen.tsx', code)).toEqual([]);
});

test("accepts what the phones' engine has, and anything of browsers in their twins", () => {
  // Near misses of refused rows: `toReversed` on a plain array rather than a `Uint8Array`, an ISO
  // date rather than `May 3, 2026`, and groups without flags inside.
  const code = `
    const latest = [1, 2].toReversed().with(0, Date.parse('2026-05-03T08:00:00Z'));
    const amount = new Intl.NumberFormat('en').format(latest[0]);
    const word = /(?:a)(?=b)(?<c>d)/iu;`;
  expect(checkFile('src/api/a.ts', code)).toEqual([]);
  // The table refuses both of these calls in `src/api/a.ts`; only the `.web.ts` ending makes the
  // difference.
  expect(checkFile('src/api/a.web.ts', 'crypto.subtle.digest(name, items.toSorted());')).toEqual([]);
});
