import { seededPhrase } from '../backend/seededPhrase';
import { findPort, start } from './processes';

/** The local backend and the app with live reload; on a phone's simulator when a platform is named. */
const main = async () => {
  const platform = process.argv[2];
  const backendPort = await findPort(Number(process.env.PORT) || 4000);
  const appPort = await findPort(8081);
  // Android's emulator reaches this machine under an address of its own.
  const host = platform === 'android' ? '10.0.2.2' : 'localhost';

  start('tsx', ['watch', '--clear-screen=false', 'backend/server.ts'], {
    env: { ...process.env, PORT: String(backendPort) },
  });
  const command = platform ? [`run:${platform}`] : ['start'];
  const app = start('expo', [...command, '--port', String(appPort)], {
    env: {
      ...process.env,
      EXPO_PUBLIC_API_URL: `http://${host}:${backendPort}`,
      EXPO_PUBLIC_PICTURE_ORIGIN: `http://${host}:${backendPort}`,
      EXPO_PUBLIC_STREAM_URL: `ws://${host}:${backendPort}/stream`,
      EXPO_PUBLIC_USERNAME_REGISTRY_URL: `http://${host}:${backendPort}`,
    },
  });
  app.once('exit', code => process.exit(code ?? 0));

  console.log(`
  Brimlark      http://localhost:${appPort}
  Backend       http://localhost:${backendPort}
  Sign in with  ${seededPhrase}
`);
};

main();
