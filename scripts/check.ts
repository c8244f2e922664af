/*
 * Runs the project's checks as named stages, mostly in child processes. Without an argument, three
 * lanes run side by side and the browser tests follow; with a stage's name, that stage runs after
 * the build it needs, if any. `runStage` catches a stage's failure and records it in `results`, so
 * the other stages still run. Stages that need a build look there to see whether it passed, and
 * `main` derives the summary and the exit code from it.
 */
import { cpSync, mkdtempSync, readFileSync, rmSync, symlinkSync, writeFileSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { checkPhoneBundles, checkStartUpScripts } from './budgets';
import { platforms } from './exportPhones';
import { findHeadlessChromium } from './findChromium';
import { root, start } from './processes';

/**
 * `selected` is undefined for a full run. The other arguments reach only the two stages that run
 * Jest, `unit` and `e2e`.
 */
const [selected, ...jestArguments] = process.argv.slice(2);

/** Resolves with what the command printed, so that parallel stages don't interleave. A lone stage prints live. */
const run = (command: string, argv: string[], cwd = root, env = {}) =>
  new Promise<string>((resolve, reject) => {
    const child = start(command, argv, {
      cwd,
      env: { ...process.env, CI: '1', ...env },
      stdio: selected ? 'inherit' : ['ignore', 'pipe', 'pipe'],
    });
    // Stays empty for a lone stage: with inherited output the child has no streams to read, hence
    // the `?.` below. Its report then shows no test count or size from the command.
    let output = '';
    // Both streams go into one text, in order of arrival. Setting the encoding keeps a character
    // whole when its bytes arrive in two chunks.
    for (const stream of [child.stdout, child.stderr]) {
      stream?.setEncoding('utf8').on('data', text => {
        output += text;
      });
    }
    // Comes when the command can't be started, for example because it isn't found.
    child.once('error', reject);
    // Unlike `exit`, `close` waits for the streams to end, so the output is complete. After a kill
    // the code is null, and the message names the signal instead.
    child.once('close', (code, signal) =>
      code === 0 ? resolve(output) : reject(new Error(`${output}${command} exited with ${code ?? signal}`)),
    );
  });

/**
 * Environment for generating the native projects. The channel must match the one that
 * `nativeSettings` looks for, and the certificate's entry is also the name of the file written for
 * it.
 */
const updateSettings = {
  BRIMLARK_UPDATES_URL: 'https://updates.example',
  BRIMLARK_UPDATES_CHANNEL: 'early',
  BRIMLARK_UPDATES_CERTIFICATE: 'certificate.pem',
};

/** Settings that nobody would miss before a release, by the generated files that hold them. */
const nativeSettings = {
  'android/app/src/main/AndroidManifest.xml': [
    'EXPO_UPDATES_CHECK_ON_LAUNCH" android:value="ERROR_RECOVERY_ONLY"',
    'CODE_SIGNING_CERTIFICATE" android:value="the certificate"',
    '&quot;expo-channel-name&quot;:&quot;early&quot;',
    'ACCESS_FINE_LOCATION" tools:node="remove"',
  ],
  'android/gradle.properties': ['expo.camera.barcode-scanner-enabled=false'],
  'ios/Brimlark/Info.plist': [
    'wants to use the camera',
    'sends the names, e-mail addresses and phone numbers of your contacts',
    'Your location stays on this phone',
  ],
  'ios/Podfile.properties.json': ['"expo.camera.barcode-scanner-enabled": "false"'],
  'ios/Brimlark/Supporting/Expo.plist': [
    '<string>ERROR_RECOVERY_ONLY</string>',
    '<string>the certificate</string>',
    '<string>early</string>',
  ],
};

/**
 * Looks for literal text, so a change in how the generator formats or escapes a value fails too.
 * It throws at the first setting that is missing from a file.
 */
const checkNativeSettings = (folder: string) => {
  for (const [file, settings] of Object.entries(nativeSettings)) {
    const text = readFileSync(join(folder, file), 'utf8');
    const missing = settings.find(setting => !text.includes(setting));
    if (missing) throw new Error(`${file} lacks: ${missing}`);
  }
};

/** Generates the native projects from the app config, as a release would, but outside the working tree. */
const generateNativeProjects = async () => {
  const folder = mkdtempSync(join(tmpdir(), 'brimlark-'));
  try {
    for (const path of ['app.config.ts', 'package.json', 'tsconfig.json', 'src/assets']) {
      cpSync(join(root, path), join(folder, path), { recursive: true });
    }
    // Lets the config and its plugins find their packages, as `--no-install` puts none in the
    // folder.
    symlinkSync(join(root, 'node_modules'), join(folder, 'node_modules'));
    // `nativeSettings` searches the generated files for this very text, which shows that the
    // file's content got there and not just its name.
    writeFileSync(join(folder, updateSettings.BRIMLARK_UPDATES_CERTIFICATE), 'the certificate');
    const argv = ['prebuild', '--no-install', '--clean', '--platform', 'all'];
    const output = await run('expo', argv, folder, updateSettings);
    checkNativeSettings(folder);
    return output;
  } finally {
    // Runs after a failure as well. It removes the link to `node_modules`, not the folder behind
    // it.
    rmSync(folder, { recursive: true, force: true });
  }
};

/**
 * A stage fails by throwing or rejecting. What it returns is searched for a line with a test count
 * or size. A new entry can be selected by name at once, but a full run includes only the stages
 * that `runAll` lists.
 */
const stages = {
  lint: () => run('biome', ['check', '--error-on-warnings']),
  conventions: () => run('tsx', ['scripts/conventions.ts']),
  // The second pass leaves out tests and other development files, and so finds code that only they
  // use.
  unused: async () => {
    await run('knip', ['--no-config-hints']);
    return run('knip', ['--no-config-hints', '--production']);
  },
  types: () => run('tsc', ['-p', '.']),
  'types-web': () => run('tsc', ['-p', 'tsconfig.web.json']),
  unit: () => run('jest', ['--ci', ...jestArguments]),
  'build-web': async () => {
    // In a process of its own, because the export blocks.
    await run('tsx', ['--eval', "require('./scripts/exportWeb.ts').exportWeb('dist/web')"]);
    // Reads what the export wrote, so it has to wait for it.
    return checkStartUpScripts(join(root, 'dist/web'));
  },
  'build-phones': async () => {
    await run('tsx', ['--eval', "require('./scripts/exportPhones.ts').exportPhones('dist/phone')"]);
    return checkPhoneBundles('dist/phone');
  },
  phones: async () => {
    // The platforms run at the same time, on the bundles that `build-phones` left in this folder.
    // If one fails, the stage fails without waiting for the other runs.
    const runs = platforms.map(platform => run('tsx', ['scripts/phone/run.ts', platform, 'dist/phone']));
    return (await Promise.all(runs)).join('');
  },
  'native-projects': generateNativeProjects,
  e2e: async () => {
    // Installs Chromium if need be, before Jest's workers all try to.
    process.env.CHROMIUM_PATH = findHeadlessChromium();
    // `run` copies `process.env` at the time of the call, so the path has to be set before it.
    return run('jest', ['--ci', '--config', 'e2e/jest.config.js', ...jestArguments]);
  },
};

type Stage = keyof typeof stages;

/**
 * Looks at own keys only; with `in`, an argument such as `toString` would pass for a stage.
 */
const isStage = (name: string): name is Stage => Object.hasOwn(stages, name);

/**
 * Filled in the order in which stages finish, which is also the order of the summary.
 */
const results = new Map<Stage, { hasPassed: boolean; line: string }>();

const report = (name: Stage, hasPassed: boolean, details: string) => {
  const line = `${hasPassed ? 'passed' : 'FAILED'}  ${name} (${details})`;
  results.set(name, { hasPassed, line });
  console.log(line);
};

const runStage = async (name: Stage) => {
  // A build that hasn't run counts as failed. The build therefore has to come earlier in the same
  // run, as `runAll` and `main` arrange.
  if (name === 'e2e' && !results.get('build-web')?.hasPassed) return report(name, false, 'no web build');
  if (name === 'phones' && !results.get('build-phones')?.hasPassed) return report(name, false, 'no bundles');
  console.log(`   ...  ${name}`);
  const startedAt = Date.now();
  // Measured at each call, in whole seconds: 1,400 ms gives `1 s` and 1,600 ms gives `2 s`.
  const duration = () => `${Math.round((Date.now() - startedAt) / 1000)} s`;
  try {
    // Picks the first line that starts with `Tests:` or `Size:`. From `Tests:       3 passed, 3
    // total`, the report takes `3 passed, 3 total`; without such a line it shows only the
    // duration.
    const summary = /^(?:Tests|Size): +(.*)$/m.exec(await stages[name]())?.[1];
    report(name, true, summary ? `${duration()}, ${summary}` : duration());
  } catch (error) {
    // For a failed command, the message holds all the output that was collected.
    console.error(`\n── ${name}\n${error instanceof Error ? error.message : error}\n`);
    report(name, false, duration());
  }
};

/**
 * Goes on after a failure, because `runStage` records it rather than rejecting.
 */
const runInOrder = async (...names: Stage[]) => {
  for (const name of names) await runStage(name);
};

const runAll = async () => {
  // Jest and Metro use several cores each, so three lanes fill a machine.
  await Promise.all([
    runInOrder('lint', 'unused', 'types', 'types-web', 'conventions', 'native-projects'),
    runInOrder('unit'),
    runInOrder('build-web', 'build-phones', 'phones'),
  ]);
  // Alone, because the app's own timeouts fire when the browsers are starved of CPU.
  await runInOrder('e2e');
};

const main = async () => {
  // An interrupted run must not exit with success.
  process.exitCode = 1;
  // `e2e` and `phones` bring their builds along. An unknown name returns early and so leaves the
  // exit code at 1.
  if (selected === undefined) await runAll();
  else if (selected === 'e2e') await runInOrder('build-web', 'e2e');
  else if (selected === 'phones') await runInOrder('build-phones', 'phones');
  else if (isStage(selected)) await runInOrder(selected);
  else return console.error(`Unknown stage "${selected}". The stages: ${Object.keys(stages).join(', ')}`);

  const all = [...results.values()];
  const failed = all.filter(({ hasPassed }) => !hasPassed).length;
  console.log(
    `\n${all.map(({ line }) => line).join('\n')}\n\n${all.length - failed} passed, ${failed} failed`,
  );
  process.exitCode = failed ? 1 : 0;
};

main();
