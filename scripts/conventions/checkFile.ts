import { type NodePath, type PluginObj, transformSync, type types } from '@babel/core';
import type { LoggerEvent } from 'babel-plugin-react-compiler';
import { enginePlugin } from './engine';
import { checkImport, checkLocation } from './imports';

export type Report = (line: number | undefined, problem: string | undefined) => void;

const isComponentName = (node: types.Node | undefined) =>
  node?.type === 'Identifier' && /^[A-Z]/.test(node.name);

const conventionsPlugin = (file: string, report: Report): PluginObj => {
  const checkSource = (source: types.Node | null | undefined) => {
    if (source?.type === 'StringLiteral') report(source.loc?.start.line, checkImport(file, source.value));
  };
  const checkCall = ({ node: { callee, arguments: args, loc } }: NodePath<types.CallExpression>) => {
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
      }),
    visitor: {},
  };
};

/** The compiler leaves a function that it can't handle unmemoised, and says so only to its logger. */
const compilerLogger = (report: Report) => ({
  logEvent: (_: string | null, event: LoggerEvent) => {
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
  report(1, checkLocation(file));
  transformSync(code, {
    filename: file,
    configFile: false,
    babelrc: false,
    code: false,
    parserOpts: { plugins: file.endsWith('x') ? ['typescript', 'jsx'] : ['typescript'] },
    plugins: [
      conventionsPlugin(file, report),
      ...(/\.web\.tsx?$/.test(file) ? [] : [enginePlugin(report)]),
      ['babel-plugin-react-compiler', { logger: compilerLogger(report), panicThreshold: 'none' }],
    ],
  });
  return [...problems];
};
