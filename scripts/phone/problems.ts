import { readFileSync } from 'node:fs';
import { SourceMap } from 'node:module';

type Problem = { kind: string; message: string; stack: string };

const problems: Problem[] = [];

/** Notes an error. The run fails in its current step. */
export const noteProblem = (kind: string, error: unknown) => {
  const { message = String(error), stack = '' } = Object(error) as Partial<Error>;
  problems.push({ kind, message, stack });
};

export const hasProblems = () => problems.length > 0;

/** Replaces the bundle's positions by those in the sources. */
const readableStack = (stack: string, map: SourceMap) => {
  const frames = [...stack.matchAll(/^ *at (?:(.*?) \()?app\.js:(\d+):(\d+)\)?$/gm)].map(
    ([, name, line, column]) => {
      const entry = map.findEntry(Number(line) - 1, Number(column) - 1);
      return 'originalSource' in entry
        ? `    at ${name ?? 'anonymous'} (${entry.originalSource}:${entry.originalLine + 1})`
        : `    at ${name}`;
    },
  );
  return frames.slice(0, 12).join('\n');
};

/** Returns the problems since the last call, readably. */
export const takeProblems = (mapPath: string) => {
  if (!hasProblems()) return [];
  const map = new SourceMap(JSON.parse(readFileSync(mapPath, 'utf8')));
  return problems
    .splice(0)
    .map(({ kind, message, stack }) => `${kind}: ${message}\n${readableStack(stack, map)}`.trimEnd());
};
