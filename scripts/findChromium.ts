import { execFileSync, spawnSync } from 'node:child_process';
import { existsSync } from 'node:fs';
import { delimiter, join } from 'node:path';

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable'];
const usualPlaces = [
  '/Applications/Chromium.app/Contents/MacOS/Chromium',
  '/Applications/Google Chrome.app/Contents/MacOS/Google Chrome',
];

const onPath = (programs: string[]) =>
  (process.env.PATH ?? '').split(delimiter).flatMap(folder => programs.map(name => join(folder, name)));

/** The first program that exists. As root on a system with apt, installs the package when there is none. */
const findOrInstall = (programs: string[], packageName: string) => {
  const found = process.env.CHROMIUM_PATH || programs.find(existsSync);
  if (found) return found;
  if (process.getuid?.() !== 0 || spawnSync('apt-get', ['--version']).status !== 0) return undefined;

  console.log(`Installing ${packageName} …`);
  execFileSync('apt-get', ['update', '-qq'], { stdio: 'inherit' });
  spawnSync('apt-get', ['install', '-y', '-qq', packageName], {
    stdio: ['ignore', 'ignore', 'inherit'],
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  });
  return programs.find(existsSync);
};

/** The full browser: named in a setting, on PATH, or installed from the system's packages. */
export const findChromium = () => {
  const found = findOrInstall([...onPath(names), ...usualPlaces], 'chromium');
  if (found) return found;
  throw new Error('Chromium is needed: install it, or name its program in CHROMIUM_PATH.');
};

/** For tests: Chromium without its window, which opens a page with a third of the CPU time. Else the full one. */
export const findHeadlessChromium = () =>
  findOrInstall(onPath(['chromium-headless-shell']), 'chromium-headless-shell') ?? findChromium();
