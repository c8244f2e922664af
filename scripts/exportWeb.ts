import { execFileSync } from 'node:child_process';
import { resolve } from 'node:path';
import { addCompileHint } from './addCompileHint';
import { localBuildEnv } from './localBuild';
import { root } from './processes';

/** The production web build; app and API share one origin, that of whoever serves it. */
export const exportWeb = (folder: string) => {
  execFileSync('expo', ['export', '--platform', 'web', '--source-maps', '--output-dir', folder], {
    cwd: root,
    stdio: ['ignore', 'ignore', 'inherit'],
    env: {
      ...process.env,
      CI: '1',
      ...localBuildEnv(),
    },
  });
  addCompileHint(resolve(root, folder));
};
