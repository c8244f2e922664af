/*
 * Compiles small modules given as strings, slims the resulting graph, and runs the code to see
 * what it logs. `buildGraph` makes a graph of the shape that a serializer receives, `slim` sends
 * it through the wrapped serializer, and `run` plays the part of Metro's runtime, starting at
 * `main`. The behaviour table runs the same graph before and after slimming, which works because
 * slimming returns a copy. Module names serve as import specifiers, paths and IDs alike, so the
 * three helpers must agree on them.
 */
import { resolve } from 'node:path';
import { runInNewContext } from 'node:vm';
import { getDefaultConfig } from 'expo/metro-config';
import { withSlimPhoneBundles } from './withSlimPhoneBundles';

/**
 * Source code by module name, which is also the name that the other modules import it by.
 */
type Files = Record<string, string>;
type Module = {
  path: string;
  output: [{ data: { code: string } }];
  /**
   * Keeps the order in which the compiled code numbers its dependencies. An `absolutePath` of
   * undefined stands for a dependency that couldn't be resolved.
   */
  dependencies: Map<string, { absolutePath?: string }>;
};
type Graph = { dependencies: Map<string, Module>; transformOptions: { platform: string; dev: boolean } };

const root = resolve(__dirname, '../..');
const { transformerPath, transformer } = getDefaultConfig(root);
/**
 * Serves both as options for the transformer and as the graph's `transformOptions`, which decide
 * whether a bundle is slimmed at all.
 */
const release = { platform: 'android', dev: false };

/** Uses Metro's real transformer, so that these tests notice when an upgrade changes its output. */
const buildGraph = async (files: Files): Promise<Graph> => {
  const modules = new Map<string, Module>();
  for (const [path, source] of Object.entries(files)) {
    const { output, dependencies } = await require(transformerPath).transform(
      transformer,
      root,
      `node_modules/example/${path}.js`,
      Buffer.from(source),
      {
        ...release,
        type: 'module',
        experimentalImportSupport: true,
        inlineRequires: true,
        unstable_transformProfile: 'hermes-stable',
      },
    );
    // Compiled code asks for a dependency by its position in this list, so the order has to
    // survive into the Map below.
    const names: string[] = dependencies.map(({ name }: { name: string }) => name);
    modules.set(path, {
      path,
      output,
      dependencies: new Map(names.map(name => [name, { absolutePath: name in files ? name : undefined }])),
    });
  }
  return { dependencies: modules, transformOptions: release };
};

/**
 * The inner serializer just returns the graph it gets, so the result is exactly what Metro's own
 * would receive. Most graphs here have no `setup` module; the trace skips entry points that it
 * can't find.
 */
const slim = (graph: Graph, options = {}): Graph =>
  withSlimPhoneBundles((_entry: string, _before: [], result: Graph) => result)('main', [], graph, {
    runBeforeMainModule: ['setup'],
    // With paths as IDs, `load` accepts both an ID written into slimmed code and one that comes
    // from `ids`.
    createModuleId: (path: string) => path,
    ...options,
  });

/** Runs `main`, and returns what the modules logged. */
const run = ({ dependencies: modules }: Graph) => {
  const logged: unknown[] = [];
  // Holds the `module` objects rather than their exports, because CommonJS code may replace
  // `module.exports` while it runs.
  const loaded = new Map<string, { exports: object }>();
  const load = (path: string) => {
    if (!loaded.has(path)) {
      // For an unresolved dependency there is no module, so this destructuring throws. The case
      // with the missing optional dependency relies on that error.
      const { output, dependencies } = modules.get(path)!;
      const module = { exports: {} };
      // Empty for a slimmed module other than `main`, since slimming clears its dependencies. Such
      // code only works if its IDs were written into it.
      const ids = [...dependencies.values()].map(({ absolutePath }) => absolutePath);
      // Has to come before the code runs: in a cycle, the second `load` then returns the exports
      // as far as they are filled, instead of running the module again without end.
      loaded.set(path, module);
      runInNewContext(output[0].data.code, {
        log: (...values: unknown[]) => logged.push(...values),
        // The arguments follow the order of Metro's factory: global, require, two import helpers,
        // module, exports and dependency IDs. The helpers are undefined, so code that called one
        // would throw.
        __d: (factory: (...parameters: unknown[]) => void) =>
          factory({}, load, undefined, undefined, module, module.exports, ids),
      });
    }
    return loaded.get(path)?.exports;
  };
  load('main');
  return logged;
};

/**
 * Gives an empty string for a module that was left out.
 */
const codeOf = ({ dependencies }: Graph, path: string) => dependencies.get(path)?.output[0].data.code ?? '';

test('unused exports, and the modules that only they import, are left out; the rest keeps its lines', async () => {
  const graph = await buildGraph({
    main: `import * as library from 'library'; log(library.used(), library.limit);`,
    library: `export { unused } from 'unused'; export * from 'tools';`,
    tools: `import { unused } from 'unused';
      const helper = () => unused;
      export const spare = () => helper();
      export const limit = 3;
      export const used = () => 'result';`,
    unused: 'export const unused = 1;',
    setup: `log('setup');`,
  });
  const slimmed = slim(graph);

  // There is no 'setup' in the log, because `run` loads only what `main` asks for. The module
  // still has to be in the graph, as the next check shows.
  expect(run(slimmed)).toEqual(['result', 3]);
  // `unused` is imported by `library`, for an export that nobody reads, and by `tools`, for
  // `helper`, which only `spare` calls. With those statements gone, nothing reaches it.
  expect([...slimmed.dependencies.keys()]).toEqual(['main', 'library', 'tools', 'setup']);
  expect(codeOf(slimmed, 'tools')).not.toMatch(/spare|helper|defineProperty/);
  // Counts the lines up to the text 'result'. Comparing the two counts, rather than naming a
  // number, leaves the transformer free to lay out its output as it likes.
  const lineOfResult = (of: Graph) => codeOf(of, 'tools').split("'result'")[0]?.split('\n').length;
  expect(lineOfResult(slimmed)).toBe(lineOfResult(graph));
});

// Each row has a name, the modules, and the values that both forms must log. In the cycle, `main`
// loads `a`, which first loads `b`; the `read()` in `b` logs undefined, as `x` isn't set yet. Then
// `a` sets `x` and logs 1, and `main` logs 1 twice, once through the `export *` in `b`.
test.each<[string, Files, unknown[]]>([
  [
    'an export that changes',
    {
      main: `import { count, last, add } from 'a'; add(); log(count, last);`,
      a: 'export let count = 0; export let last = 0; export function add() { count++; [last] = [7]; }',
    },
    [1, 7],
  ],
  [
    'the effects of unused code, in order',
    {
      main: `import 'a'; import unused from 'b'; log('main'); export const later = () => unused;`,
      a: `export const x = log('x'), y = { [log('y')]: 1 }; export const z = [log('z')];`,
      b: `export default log('b');`,
    },
    ['x', 'y', 'z', 'b', 'main'],
  ],
  [
    'exports that are listed or picked by name, also through `export *`',
    {
      main: `import * as a from 'a'; import * as c from 'c'; const name = 'z'; log(...Object.keys(a), c[name]);`,
      a: `export const x = 1; export * from 'b';`,
      b: 'export const y = 2;',
      c: 'export const z = 3;',
    },
    ['x', 'y', 3],
  ],
  [
    'an own export that hides one from `export *`',
    {
      main: `import { x } from 'a'; log(x);`,
      a: `export * from 'b'; export const x = 'own';`,
      b: `export const x = 'hidden';`,
    },
    ['own'],
  ],
  [
    'a cycle that reads an export before and after it is set',
    {
      main: `import { x } from 'a'; import { x as forwarded } from 'b'; log(x, forwarded);`,
      a: `import 'b'; import { read } from 'c'; export const x = 1; read();`,
      b: `import { read } from 'c'; export * from 'a'; read();`,
      c: `import { x } from 'a'; export const read = () => log(x);`,
    },
    [undefined, 1, 1, 1],
  ],
  [
    'CommonJS on either side',
    {
      main: `import a from 'a'; import * as b from 'b'; log(a.value, b.default.y, b.y);`,
      a: `const c = require('c'); module.exports = { value: c.__esModule ? c.default : c };`,
      b: 'exports.y = 2;',
      c: `export default 'c';`,
    },
    ['c', 2, 2],
  ],
  [
    'an export that stays read-only',
    {
      main: `const a = require('a'); try { a.x = 2; } catch {} log(a.x);`,
      a: 'export const x = 1;',
    },
    [1],
  ],
  [
    'an unused export that reads a missing global',
    { main: `try { require('a'); } catch (error) { log(error.name); }`, a: 'export default absent;' },
    ['ReferenceError'],
  ],
  [
    'a test for an export',
    { main: `import * as a from 'a'; log(a.hasOwnProperty('x'));`, a: 'export const x = 1;' },
    [true],
  ],
  ['a missing optional dependency', { main: `try { require('absent'); } catch { log('none'); }` }, ['none']],
])('behaviour is the same for %s', async (_, files, expected) => {
  const graph = await buildGraph(files);
  // Shows first that the expected values hold for Metro's own output, so a failure on the next
  // line is down to the slimming.
  expect(run(graph)).toEqual(expected);
  expect(run(slim(graph))).toEqual(expected);
});

test('bundles for browsers, for development and in several files stay as they are', async () => {
  const graph = await buildGraph({ main: 'log(1);' });
  // Each row breaks one condition of a phone release and keeps the others, so no condition can go
  // unnoticed.
  for (const [transformOptions, options] of [
    [{ ...release, platform: 'web' }, {}],
    [{ ...release, dev: true }, {}],
    [release, { includeAsyncPaths: true }],
    [release, { serializerOptions: { splitChunks: true } }],
  ] as const) {
    const other = { ...graph, transformOptions };
    // Compares identity, not content: slimming always builds a new graph object, even if it
    // removes nothing.
    expect(slim(other, options)).toBe(other);
  }
});
