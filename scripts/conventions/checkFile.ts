/*
 * Runs Babel over one source file only to collect problems; the transformed code is thrown away.
 * The plugins share one `report`, which turns each finding into a line of text. The conventions
 * and engine plugins walk the tree in their `pre` step, so they see the source as written, before
 * the React Compiler rewrites it. A set of hook locations links two of them: the conventions
 * plugin adds hooks that ought to be compiled, the compiler's logger takes out those it says
 * something about, and what remains is reported as skipped.
 */
import { type NodePath, type PluginObj, transformSync, type types } from '@babel/core';
import type { LoggerEvent } from 'babel-plugin-react-compiler';
import { enginePlugin } from './engine';
import { checkImport, checkLocation } from './imports';

export type Report = (line: number | undefined, problem: string | undefined) => void;

/** Where the hooks begin that return something new each time, unless they are compiled. */
type Hooks = Set<types.Node['loc']>;

/**
 * Only a plain identifier passes, so an inline function is refused even if it has a name of its
 * own, and so is a missing argument.
 */
const isComponentName = (node: types.Node | undefined) =>
  node?.type === 'Identifier' && /^[A-Z]/.test(node.name);

/** Whether a function ends with a value that is new each time, unlike what other hooks and lookups return. */
const returnsNew = ({ body }: types.ArrowFunctionExpression) => {
  // Only the last statement counts: early returns are not looked at, and an empty body gives
  // `undefined`, which ends as `false`.
  const last = body.type === 'BlockStatement' ? body.body.at(-1) : body;
  const result = last?.type === 'ReturnStatement' ? last.argument : last;
  if (result?.type !== 'CallExpression') return /^(Object|Array|ArrowFunction)Ex/.test(result?.type ?? '');
  const { callee } = result;
  const called = callee.type === 'MemberExpression' ? callee.property : callee;
  // For `items.map(…)` the name is `map`, so the result counts as new; `useMemo(…)` and
  // `store.getState()` don't, because of their prefixes.
  return called.type === 'Identifier' && !/^(use|get)/.test(called.name);
};

const conventionsPlugin = (file: string, report: Report, hooks: Hooks): PluginObj => {
  const checkSource = (source: types.Node | null | undefined) => {
    if (source?.type === 'StringLiteral') report(source.loc?.start.line, checkImport(file, source.value));
  };
  const checkCall = ({ node: { callee, arguments: args, loc } }: NodePath<types.CallExpression>) => {
    // The callee of `import('x')` is a node of type `Import`, so falling back to the type lets one
    // test cover it and `require('x')`.
    const name = callee.type === 'Identifier' ? callee.name : callee.type;
    if (name === 'Import' || name === 'require') checkSource(args[0]);
    if (
      callee.type === 'MemberExpression' &&
      callee.property.type === 'Identifier' &&
      callee.property.name === 'use'
    ) {
      report(loc?.start.line, 'the React Compiler memoises `.use()` like a plain call: give the hook a name');
    }
    if (name === 'buildScreen' && !isComponentName(args[1])) {
      report(loc?.start.line, 'the React Compiler skips an anonymous screen body: pass a named component');
    }
  };
  return {
    // Before the compiler adds imports of its own.
    pre: ({ path }) =>
      path.traverse({
        ImportDeclaration: ({ node }) => checkSource(node.source),
        ExportNamedDeclaration: ({ node }) => checkSource(node.source),
        ExportAllDeclaration: ({ node }) => checkSource(node.source),
        TSImportType: ({ node }) => checkSource(node.argument),
        CallExpression: checkCall,
        VariableDeclarator: ({ node: { id, init } }) => {
          const isHook = id.type === 'Identifier' && /^use[A-Z]/.test(id.name);
          if (isHook && init?.type === 'ArrowFunctionExpression' && returnsNew(init)) hooks.add(init.loc);
        },
      }),
    visitor: {},
  };
};

/** The compiler leaves a function that it can't handle unmemoised, and says so only to its logger. */
const compilerLogger = (report: Report, hooks: Hooks) => ({
  logEvent: (_: string | null, event: LoggerEvent) => {
    // The set compares locations by identity, so this relies on the compiler handing back the
    // node's own `loc` object. Failures take the hook out too, which spares it a second message at
    // the end.
    if ('fnLoc' in event) hooks.delete(event.fnLoc);
    if (event.kind === 'PipelineError')
      report(event.fnLoc?.start.line, `the React Compiler failed: ${event.data}`);
    if (event.kind === 'CompileError') {
      report(event.fnLoc?.start.line, `the React Compiler bails out: ${event.detail.reason}`);
    }
  },
});

/** The conventions that one file of `src` breaks, a line each. */
export const checkFile = (file: string, code: string) => {
  const problems = new Set<string>();
  const report: Report = (line, problem) => {
    if (problem) problems.add(`${file}:${line ?? 1}: ${problem}`);
  };
  const hooks: Hooks = new Set();
  report(1, checkLocation(file));
  transformSync(code, {
    filename: file,
    configFile: false,
    babelrc: false,
    code: false,
    parserOpts: { plugins: file.endsWith('x') ? ['typescript', 'jsx'] : ['typescript'] },
    plugins: [
      conventionsPlugin(file, report, hooks),
      ...(/\.web\.tsx?$/.test(file) ? [] : [enginePlugin(report)]),
      ['babel-plugin-react-compiler', { logger: compilerLogger(report, hooks), panicThreshold: 'none' }],
    ],
  });
  // Has to come after the transform, since the logger empties the set while that runs.
  for (const loc of hooks) report(loc?.start.line, "the React Compiler skips this hook: add 'use memo'");
  return [...problems];
};
