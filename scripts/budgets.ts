import { readFileSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { bundlePath, platforms } from './exportPhones';

// They show a library that slipped in. Raise them when a feature needs it.
const maxPhoneBundleBytes = 14_000_000;
const maxStartUpScriptBytes = 4_000_000;

type Size = { name: string; bytes: number };

const sizeOf = (name: string, files: string[]): Size => {
  if (!files.length) throw new Error(`Nothing to measure for ${name}: the export's layout has changed`);
  return { name, bytes: files.reduce((total, file) => total + statSync(file).size, 0) };
};

const checkSizes = (sizes: Size[], maxBytes: number) => {
  const text = sizes.map(({ name, bytes }) => `${name} ${(bytes / 1e6).toFixed(3)} MB`).join(', ');
  if (sizes.some(({ bytes }) => bytes > maxBytes))
    throw new Error(`Over the budget of ${maxBytes / 1e6} MB: ${text}`);
  return `Size: ${text}`;
};

export const phoneBundleSizes = (folder: string) =>
  platforms.map(platform => sizeOf(platform, [bundlePath(folder, platform, 'hbc')]));

export const checkPhoneBundles = (folder: string) =>
  checkSizes(phoneBundleSizes(folder), maxPhoneBundleBytes);

/** The scripts that the page names are those that a browser loads before the first quib. */
export const checkStartUpScripts = (folder: string) => {
  const urls = readFileSync(join(folder, 'index.html'), 'utf8').match(/(?<=<script[^>]* src=")[^"]+/g) ?? [];
  const files = urls.map(url => join(folder, url));
  return checkSizes([sizeOf('start-up scripts', files)], maxStartUpScriptBytes);
};
