import { cpSync, mkdtempSync, rmSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { exportWeb } from './exportWeb';
import { findChromium } from './findChromium';
import { root, start } from './processes';

const run = (command: string, argv: string[], options: { cwd?: string; env?: Record<string, string> } = {}) =>
  new Promise<void>((done, fail) => {
    const child = start(command, argv, {
      cwd: options.cwd ?? root,
      env: { ...process.env, CI: '1', ...options.env },
    });
    child.once('error', fail);
    child.once('exit', code => (code === 0 ? done() : fail(new Error(`${command} ended with ${code}`))));
  });

/** The phone projects are generated from the configuration, beside the tree, as a release would. */
const generatePhoneProjects = async () => {
  const folder = mkdtempSync(join(tmpdir(), 'brimlark-'));
  try {
    for (const path of ['app.config.ts', 'package.json', 'tsconfig.json', 'src/assets']) {
      cpSync(join(root, path), join(folder, path), { recursive: true });
    }
    symlinkSync(join(root, 'node_modules'), join(folder, 'node_modules'));
    await run('expo', ['prebuild', '--no-install', '--clean', '--platform', 'all'], { cwd: folder });
  } finally {
    rmSync(folder, { recursive: true, force: true });
  }
};

const checks: [name: string, check: () => Promise<void> | void][] = [
  ['format and lint', () => run('biome', ['check', '--error-on-warnings'])],
  ['conventions', () => run('tsx', ['scripts/conventions.ts'])],
  ['types for phones', () => run('tsc', ['-p', '.'])],
  ['types for the browser', () => run('tsc', ['-p', 'tsconfig.web.json'])],
  ['unit tests', () => run('jest', ['--ci'])],
  [
    'bundles for Android and iOS',
    () => run('expo', ['export', '--platform', 'android', '--platform', 'ios', '--output-dir', 'dist/phone']),
  ],
  ['projects for Android and iOS', generatePhoneProjects],
  ['web build', () => void exportWeb('dist/web')],
  [
    'the app in a browser',
    () => run('jest', ['--ci', '--config', 'e2e/jest.config.js'], { env: { CHROMIUM_PATH: findChromium() } }),
  ],
];

const main = async () => {
  // Whoever breaks the run off must not find it passed.
  process.exitCode = 1;
  const results: string[] = [];
  let failed = 0;
  for (const [name, check] of checks) {
    console.log(`\n── ${name}`);
    const startedAt = Date.now();
    let outcome = 'passed';
    try {
      await check();
    } catch (error) {
      outcome = 'FAILED';
      failed += 1;
      console.error(error instanceof Error ? error.message : error);
    }
    results.push(`${outcome}  ${name} (${Math.round((Date.now() - startedAt) / 1000)} s)`);
  }
  console.log(`\n${results.join('\n')}\n\n${checks.length - failed} passed, ${failed} failed`);
  process.exit(failed ? 1 : 0);
};

main();
