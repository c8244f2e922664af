import { readFileSync } from 'node:fs';
import { Script } from 'node:vm';
import { phone } from './engine';
import { installExpo } from './native/expoCore';
import { expoModules } from './native/expoModules';
import { moduleRegistry } from './native/module';
import { connectTo, networkModules } from './native/network';
import { type Platform, reactNativeModules } from './native/reactNative';
import { installRuntime } from './native/runtime';
import { storageModules } from './native/storage';
import { workletModules } from './native/worklets';
import { noteProblem } from './problems';

/** This build has no keys for the service that holds the embedded wallet. */
const isExpected = ({ message }: Error) => message.startsWith('[EmbeddedWallet] failed to connect');

/** Notes what a release would report to monitoring. */
const watchReports = (code: string) => {
  const [, id] = /exports, "setErrorReporter"[\s\S]*?\n\},(\d+),/.exec(code) ?? [];
  phone.__r(Number(id)).setErrorReporter((report: Error) => {
    if (!isExpected(report)) noteProblem('Reported error', report);
  });
};

let rootTag = 1;

const launch = () => phone.RN$AppRegistry.runApplication('main', { rootTag, initialProps: {}, fabric: true });

/** Android may close the app's only screen, and later open it again, while the JavaScript lives on. */
export const relaunch = () => {
  phone.RN$stopSurface(rootTag);
  rootTag += 10;
  launch();
};

/** Starts the app from its bundle, as a phone does. */
export const startPhone = (platform: Platform, bundle: string, backendUrl: string) => {
  process.on('uncaughtException', error => noteProblem('Uncaught error', error));
  process.on('unhandledRejection', error => noteProblem('Unhandled rejection', error));
  connectTo(backendUrl);
  installRuntime();
  const getModule = moduleRegistry({
    ...reactNativeModules(platform),
    ...networkModules,
    ...storageModules,
    ...workletModules,
    ...expoModules(platform),
  });
  const modules = new Proxy({}, { get: (_, name) => getModule(String(name)) });
  Object.assign(phone, { __turboModuleProxy: getModule, nativeModuleProxy: modules });
  installExpo(modules);

  const code = readFileSync(bundle, 'utf8');
  new Script(code, { filename: 'app.js' }).runInContext(phone);
  watchReports(code);
  launch();
};
