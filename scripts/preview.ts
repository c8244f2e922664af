import { exportWeb } from './exportWeb';
import { banner } from './localBuild';
import { start } from './processes';

const port = process.env.PORT || '4000';

console.log('Building …');
exportWeb('dist/web');
const backend = start('tsx', ['backend/server.ts'], {
  env: { ...process.env, PORT: port, WEB_ROOT: 'dist/web' },
});
backend.once('exit', code => process.exit(code ?? 0));
console.log(banner(`http://localhost:${port}`));
