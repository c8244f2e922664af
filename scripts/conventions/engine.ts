/*
 * Reports uses of language features that the phones' JavaScript engine lacks, by walking the
 * source before the compiler changes it. Names come from the `missingInEngine` lists; dates and
 * regular expressions are judged by their literal text. Each finding ends the sentence "has no …",
 * so the helpers return just the missing thing, or `undefined` when all is well.
 */
import type { NodePath, PluginObj, types } from '@babel/core';
import { missingInEngine } from './missingInEngine';

type Report = (line: number | undefined, problem: string | undefined) => void;

const { globals, statics, methods, bufferMethods } = missingInEngine;
/**
 * Matches `Uint8ClampedArray` and `BigInt64Array`, but not plain `Array`, whose `with` and
 * `toReversed` are allowed.
 */
const bufferType = /^(ArrayBuffer|(Big)?(Int|Uint|Float)\d+(Clamped)?Array)$/;
/**
 * Accepts `2024-05`, `2024-05-01` and `2024-05-01T10:00Z`; a bare `2024` fails, as the month is
 * required.
 */
const isoDate = /^\d{4}-\d\d(-\d\d)?(T\d\d:\d\d.*)?$/;

/** The type that a declaration in the same file gives the value, if any. */
const typeNameOf = (path: NodePath) => {
  const type = path.getTypeAnnotation() as types.Node;
  const name = type.type === 'TSTypeReference' ? type.typeName : 'id' in type ? type.id : undefined;
  return name?.type === 'Identifier' ? name.name : '';
};

const findMissing = (path: NodePath<types.MemberExpression | types.OptionalMemberExpression>) => {
  const { property } = path.node;
  const name = property.type === 'Identifier' ? property.name : '';
  // These names are refused on any object, without a look at its type; `bufferMethods` need a
  // known buffer type.
  if (methods.includes(name)) return name;
  if (bufferMethods.includes(name) && bufferType.test(typeNameOf(path.get('object')))) return name;
  return statics.find(
    pattern => path.matchesPattern(pattern) || path.matchesPattern(`globalThis.${pattern}`),
  );
};

/** Refuses what works in tests and browsers but not on phones. */
export const enginePlugin = (reportAt: Report): PluginObj => {
  const report = (node: types.Node, what: string | undefined) => {
    if (what) reportAt(node.loc?.start.line, `the phones' JavaScript engine has no ${what}`);
  };
  const checkDate = ({ node }: NodePath<types.NewExpression | types.CallExpression>, isParsed: boolean) => {
    const [text] = node.arguments;
    if (isParsed && text?.type === 'StringLiteral' && !isoDate.test(text.value)) {
      report(node, `parser for the date "${text.value}": use ISO texts or numbers`);
    }
  };
  return {
    // Before the compiler changes the code.
    pre: ({ path }) =>
      path.traverse({
        MemberExpression: path => report(path.node, findMissing(path)),
        OptionalMemberExpression: path => report(path.node, findMissing(path)),
        ReferencedIdentifier: ({ node, scope }) => {
          // Without `true`, Babel counts built-in globals as bound, and `Atomics` would go
          // unreported.
          if (globals.includes(node.name) && !scope.hasBinding(node.name, true)) report(node, node.name);
        },
        RegExpLiteral: ({ node }) => {
          if (node.flags.includes('v')) report(node, 'v flag');
          // Needs at least one flag or a minus before the colon, so `(?i:a)` is caught and the
          // ordinary group `(?:a)` is not.
          if (/\(\?[ims-]+:/.test(node.pattern)) report(node, 'flags inside a pattern');
        },
        NewExpression: path => checkDate(path, path.get('callee').isIdentifier({ name: 'Date' })),
        CallExpression: path => checkDate(path, path.get('callee').matchesPattern('Date.parse')),
      }),
    visitor: {},
  };
};
