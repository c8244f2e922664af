import { checkFile } from './checkFile';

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
])('refuses in %s: %s', (file, code, problem) => {
  expect(checkFile(file, code)).toEqual([expect.stringMatching(problem)]);
});

test('accepts packages, lower layers, the own area and a named screen body', () => {
  const code = `
    import { View } from 'react-native';
    import { isDev } from '@/settings';
    import { buildScreen } from '@/components/screen/buildScreen';
    import { B } from '../B/B';
    const Body = () => <View />;
    export const AScreen = buildScreen({ name: 'Feed' }, Body);`;
  expect(checkFile('src/screens/feed/A/AScreen.tsx', code)).toEqual([]);
});
