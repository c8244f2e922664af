import { execFileSync } from 'node:child_process';
import { join } from 'node:path';
import { exportPhonesArguments, phoneBundleSizes } from '../budgets';
import { root } from '../processes';
import { megabytes, report } from './tools/report';

const output = 'dist/phone';

export const measureBundles = () => {
  execFileSync('expo', exportPhonesArguments(output), {
    cwd: root,
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, CI: '1' },
  });
  for (const { name, bytes } of phoneBundleSizes(join(root, output))) {
    report(`Hermes bundle for ${name}`, megabytes(bytes));
  }
};
