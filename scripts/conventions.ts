// Checks what the linter can't: the import order, and that the React Compiler compiles every component and hook.
// Takes the files to check; by default all of `src`.
import { globSync, readFileSync } from 'node:fs';
import { checkFile } from './conventions/checkFile';

const named = process.argv.slice(2);
const files = (named.length ? named : globSync('src/**/*.{ts,tsx}'))
  .map(file => file.replaceAll('\\', '/'))
  .filter(file => /^src\/.*(?<!\.test)\.tsx?$/.test(file));
const problems = files.flatMap(file => checkFile(file, readFileSync(file, 'utf8')));

for (const problem of problems) console.error(problem);
console.log(`Checked ${files.length} files: ${problems.length} problems.`);
process.exitCode = problems.length ? 1 : 0;
