import { banner, localBuildEnv } from './localBuild';
import { fetchWhenUp, findPort, start } from './processes';

/** The page names its script, and that names the script of the screens. */
const scriptsInOrder = [/<script src="([^"]+)"/, /"(\/src\/navigation\/screens\.bundle[^"]+)"/];

/** Requests the scripts of the first page, so that they are built by the time a browser asks for them. */
const buildFirstPage = async (appUrl: string) => {
  let text = await fetchWhenUp(appUrl);
  for (const script of scriptsInOrder) {
    const [, path = ''] = script.exec(text) ?? [];
    text = await fetchWhenUp(new URL(path.replaceAll('&amp;', '&'), appUrl).href);
  }
};

/** The local backend and the app with live reload; on a phone's simulator when a platform is named. */
const main = async () => {
  const platform = process.argv[2];
  const backendPort = await findPort(Number(process.env.PORT) || 4000);
  const appPort = await findPort(8081);
  const appUrl = `http://localhost:${appPort}`;
  // The Android emulator reaches this machine at an address of its own.
  const host = platform === 'android' ? '10.0.2.2' : 'localhost';

  start('tsx', ['watch', '--clear-screen=false', 'backend/server.ts'], {
    env: { ...process.env, PORT: String(backendPort) },
    // Only Expo may read the terminal: `tsx watch` restarts on any input, even Ctrl+C.
    stdio: ['ignore', 'inherit', 'inherit'],
  });
  const command = platform ? [`run:${platform}`] : ['start'];
  const app = start('expo', [...command, '--port', String(appPort)], {
    env: {
      ...localBuildEnv(`http://${host}:${backendPort}`),
      // The code opens Expo Go, which lacks the app's native libraries.
      EXPO_NO_QR_CODE: '1',
      ...process.env,
    },
  });
  app.once('exit', code => process.exit(code ?? 0));

  // The banner comes last, so that Expo's output doesn't scroll it away.
  await fetchWhenUp(`${appUrl}/status`);
  if (!platform) {
    console.log('\nBuilding the app. The first time takes a minute or two …');
    await buildFirstPage(appUrl);
  }
  console.log(banner(appUrl, `http://localhost:${backendPort}`));
};

main();
