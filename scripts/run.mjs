// Runs a script of this folder from Node.js 20 or later: installs missing packages, then switches to the
// project's own Node.js so that everybody uses the same version.
import { spawnSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { delimiter, join, resolve } from 'node:path';
import { fileURLToPath } from 'node:url';

const root = resolve(fileURLToPath(import.meta.url), '../..');
const binaries = join(root, 'node_modules/.bin');
const stamp = join(root, 'node_modules/.installed');
const [task, ...rest] = process.argv.slice(2);

const run = (command, argv, options = {}) => {
  const { status, error } = spawnSync(command, argv, { cwd: root, stdio: 'inherit', ...options });
  if (error) throw error;
  if (status !== 0) process.exit(status ?? 1);
};

const lock = createHash('sha256')
  .update(readFileSync(join(root, 'package-lock.json')))
  .digest('hex');
if (!existsSync(stamp) || readFileSync(stamp, 'utf8') !== lock) {
  console.log('Installing packages …');
  const npm = process.platform === 'win32' ? 'npm.cmd' : 'npm';
  run(npm, ['ci', '--no-audit', '--no-fund', '--loglevel=error'], { shell: process.platform === 'win32' });
  writeFileSync(stamp, lock);
}

run(join(binaries, 'node'), ['--import', 'tsx', join(root, 'scripts', `${task}.ts`), ...rest], {
  env: { ...process.env, PATH: binaries + delimiter + process.env.PATH, EXPO_NO_TELEMETRY: '1' },
});
