import { mkdirSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { runInNewContext } from 'node:vm';
import { addCompileHint } from './addCompileHint';

const folder = mkdtempSync(join(tmpdir(), 'brimlark-'));
const read = (file: string) => readFileSync(join(folder, file), 'utf8');
afterAll(() => rmSync(folder, { recursive: true }));

test('only start-up code gets the hint, and the app runs once every module is defined', () => {
  const section = (line: number, source: string) => ({
    offset: { line, column: 0 },
    map: { sources: [source] },
  });
  const sections = [
    section(1, '/node_modules/expo/require.js'),
    section(2, '/node_modules/viem/index.js'),
    section(4, '/src/app/App.tsx'),
    section(5, '/src/screens/wallet/Send.tsx'),
  ];
  mkdirSync(join(folder, 'js'));
  writeFileSync(join(folder, 'index.html'), '<script src="/js/index.js" defer></script>');
  writeFileSync(
    join(folder, 'js/index.js'),
    'note("prelude");\nnote("runtime");\n__d(`two\nlines`);\n__d("app");\n__d("send");\n__r("run");\n//# debugId=1',
  );
  writeFileSync(join(folder, 'js/index.js.map'), JSON.stringify({ sections }));

  addCompileHint(folder);

  const urls = [...read('index.html').matchAll(/src="([^"]+)"/g)].map(([, url = '']) => url);
  const calls: string[] = [];
  const note = (name: string) => calls.push(name);
  for (const url of urls) runInNewContext(read(url), { note, __d: note, __r: note });
  expect(calls).toEqual(['prelude', 'runtime', 'two\nlines', 'send', 'app', 'run']);
  expect(urls.map(url => read(url).startsWith('//# allFunctionsCalledOnLoad\n'))).toEqual([false, true]);
  expect(urls.map(url => JSON.parse(read(`${url}.map`)).sections)).toEqual([
    [sections[0], sections[1], section(4, '/src/screens/wallet/Send.tsx')],
    [section(1, '/src/app/App.tsx')],
  ]);
});
