/*
 * Exports the web app, starts the local backend on a free port with that export as its web root,
 * and prints the address once the backend answers.
 */
import { exportWeb } from './exportWeb';
import { banner } from './localBuild';
import { fetchWhenUp, findPort, start } from './processes';

const main = async () => {
  console.log('Building …');
  exportWeb('dist/web');
  const port = await findPort(Number(process.env.PORT) || 4000);
  const url = `http://localhost:${port}`;
  const backend = start('tsx', ['backend/server.ts'], {
    env: { ...process.env, PORT: String(port), WEB_ROOT: 'dist/web' },
  });
  backend.once('exit', code => process.exit(code ?? 0));
  await fetchWhenUp(url);
  console.log(banner(url));
};

main();
