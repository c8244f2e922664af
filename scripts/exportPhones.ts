import { execFile } from 'node:child_process';
import { globSync } from 'node:fs';
import { dirname, join } from 'node:path';
import { promisify } from 'node:util';
import { root } from './processes';

export const platforms = ['android', 'ios'];

const folderNames: Partial<Record<NodeJS.Platform, string>> = { darwin: 'osx-bin', win32: 'win64-bin' };

/** The compiler of the phones' JavaScript engine, in the version that React Native wants. */
const findCompiler = () => {
  const reactNative = dirname(require.resolve('react-native/package.json'));
  const compiler = dirname(require.resolve('hermes-compiler/package.json', { paths: [reactNative] }));
  return join(compiler, 'hermesc', folderNames[process.platform] ?? 'linux64-bin', 'hermesc');
};

/** The file that holds the platform's code, as JavaScript or as bytecode. */
export const bundlePath = (folder: string, platform: string, extension: 'js' | 'hbc') => {
  const [path] = globSync(join(root, folder, '_expo/static/js', platform, `*.${extension}`));
  if (!path) throw new Error(`No ${extension} bundle for ${platform} in ${folder}`);
  return path;
};

/**
 * Builds the phone bundles as a native release build does: plain JavaScript first, which the fake phone runs, then
 * bytecode, whose debug data goes into a map.
 */
export const exportPhones = async (folder: string) => {
  const run = promisify(execFile);
  const platformArguments = platforms.flatMap(platform => ['--platform', platform]);
  const options = ['--source-maps', '--no-bytecode', '--no-minify', '--output-dir', folder];
  await run('expo', ['export', ...platformArguments, ...options], {
    cwd: root,
    env: { ...process.env, CI: '1' },
    maxBuffer: Number.POSITIVE_INFINITY,
  });
  const compile = (source: string) =>
    run(findCompiler(), [
      '-w',
      '-emit-binary',
      '-O',
      '-output-source-map',
      '-out',
      source.replace(/js$/, 'hbc'),
      source,
    ]);
  await Promise.all(platforms.map(platform => compile(bundlePath(folder, platform, 'js'))));
};
