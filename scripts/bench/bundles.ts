import { execFileSync } from 'node:child_process';
import { readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { root } from '../processes';
import { megabytes, report, sum } from './tools/report';

const platforms = ['android', 'ios'];
const output = 'dist/phone';

/** With source maps, Hermes moves its debug data out of the bytecode and into the map, as in a release build. */
export const measureBundles = () => {
  execFileSync(
    'expo',
    [
      'export',
      ...platforms.flatMap(platform => ['--platform', platform]),
      '--source-maps',
      '--output-dir',
      output,
    ],
    { cwd: root, stdio: ['ignore', 'ignore', 'inherit'], env: { ...process.env, CI: '1' } },
  );
  for (const platform of platforms) {
    const folder = join(root, output, '_expo/static/js', platform);
    const bytecode = readdirSync(folder).filter(file => file.endsWith('.hbc'));
    report(
      `Hermes bundle for ${platform}`,
      megabytes(sum(bytecode.map(file => statSync(join(folder, file)).size))),
    );
  }
};
