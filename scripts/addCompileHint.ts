import { createHash } from 'node:crypto';
import { readFileSync, rmSync, writeFileSync } from 'node:fs';
import { join, posix } from 'node:path';

// Chromium compiles a function on the main thread when it is first called, at every start. A script that begins with
// this hint is compiled in full in the background, and all of it goes into the code cache. That is wasted on code that
// start-up never runs, and makes the first two visits slower, so only the start-up code gets the hint.
const hint = '//# allFunctionsCalledOnLoad';

/** What runs before the home feed shows. Code that is missing here still works: it is compiled on first call. */
const startUpCode = [
  /^\/src\/(account|analytics|app|navigation|platform|routing|state|storage|utilities)\//,
  /^\/src\/api\/(app|cache|channels|client|feed|onboarding|operations|quibs)\//,
  /^\/src\/components\/(buttons|feed|glyphs|images|lists|quibs|screen|states|text|theme|toasts)\//,
  /^\/src\/screens\/feed\/Home\//,
  /\/node_modules\/(react|react-dom|scheduler|@babel\/runtime|@react-navigation|@tanstack|@shopify\/flash-list)\//,
  /\/node_modules\/react-native-(drawer-layout|mmkv|reanimated|safe-area-context|screens|svg|web|worklets)\//,
  /\/node_modules\/(styleq|inline-style-prefixer|css-in-js-utils|@react-native\/normalize-colors|color(-\w+)?)\//,
  /\/node_modules\/(expo|expo-font|expo-modules-core|dayjs|idb-keyval|linkify-it)\//,
];

/** One module's part of an indexed source map. */
type Section = { offset: { line: number; column: number }; map: { sources: string[] } };
type Module = { lines: string[]; map: Section['map'] };

/** What isn't a module definition (the runtime, polyfills) has to run first, so it stays in the first script. */
const isStartUpCode = ({ lines, map }: Module) =>
  lines[0]?.startsWith('__d(') && startUpCode.some(pattern => pattern.test(map.sources[0] ?? ''));

/** A bundle is a list of module definitions, followed by the calls that run its entry points. */
const readBundle = (file: string) => {
  const lines = readFileSync(file, 'utf8').split('\n');
  const { sections }: { sections: Section[] } = JSON.parse(readFileSync(`${file}.map`, 'utf8'));
  const end = lines.findLastIndex(line => !/^(__r\(|\/\/#|$)/.test(line)) + 1;
  const modules = sections.map(({ offset, map }, index) => ({
    lines: lines.slice(offset.line, sections[index + 1]?.offset.line ?? end),
    map,
  }));
  const runCalls = lines.slice(end).filter(line => line.startsWith('__r('));
  if (!runCalls.length) throw new Error(`Can't split ${file}: the bundle format has changed`);
  return { prelude: lines.slice(0, sections[0]?.offset.line), modules, runCalls };
};

type Script = { name: string; header?: string[]; modules: Module[]; footer?: string[] };

/** Writes a script and its source map under a name with a content hash, and returns its URL. */
const writeScript = (
  folder: string,
  baseUrl: string,
  { name, header = [], modules, footer = [] }: Script,
) => {
  const lines = [...header];
  const sections: Section[] = [];
  for (const module of modules) {
    sections.push({ offset: { line: lines.length, column: 0 }, map: module.map });
    lines.push(...module.lines);
  }
  const code = [...lines, ...footer].join('\n');
  const url = `${baseUrl}/${name}-${createHash('sha256').update(code).digest('hex').slice(0, 32)}.js`;
  writeFileSync(join(folder, url), `${code}\n//# sourceMappingURL=${url}.map\n`);
  writeFileSync(join(folder, `${url}.map`), JSON.stringify({ version: 3, sections }));
  return url;
};

/** Splits the entry script of a web export in two: the start-up code, with the compile hint, and the rest. */
export const addCompileHint = (folder: string) => {
  const page = join(folder, 'index.html');
  const html = readFileSync(page, 'utf8');
  const [tag, entry] = [...html.matchAll(/<script src="([^"]+)" defer><\/script>/g)].at(-1) ?? [];
  if (!tag || !entry) throw new Error(`No entry script in ${page}`);

  const { prelude, modules, runCalls } = readBundle(join(folder, entry));
  // Deferred scripts run in order, so every module is defined by the time the second one starts the app.
  const scripts: Script[] = [
    { name: 'rest', header: prelude, modules: modules.filter(module => !isStartUpCode(module)) },
    { name: 'start', header: [hint], modules: modules.filter(isStartUpCode), footer: runCalls },
  ];
  const tags = scripts.map(script => tag.replace(entry, writeScript(folder, posix.dirname(entry), script)));
  writeFileSync(page, html.replace(tag, tags.join('')));
  for (const file of [entry, `${entry}.map`]) rmSync(join(folder, file));
};
