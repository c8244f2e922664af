// npm run bench                    every scenario, then the size of the phone bundles
// npm run bench -- feed bundles    only these
// npm run bench -- feed --reuse    with the build that is already in dist/web
import { parseArgs } from 'node:util';
import { measureBundles } from './bench/bundles';
import { scenarios } from './bench/scenarios';
import { runScenario, slowdown, webRoot } from './bench/tools/session';
import { exportWeb } from './exportWeb';

const main = async () => {
  const { values, positionals } = parseArgs({
    allowPositionals: true,
    options: { reuse: { type: 'boolean' } },
  });
  const known = [...Object.keys(scenarios), 'bundles'];
  const unknown = positionals.find(name => !known.includes(name));
  if (unknown) throw new Error(`No scenario "${unknown}". Choose from: ${known.join(', ')}`);
  const names = positionals.length ? positionals : known;

  const chosen = Object.entries(scenarios).filter(([name]) => names.includes(name));
  if (chosen.length && !values.reuse) await exportWeb(webRoot);
  for (const [name, scenario] of chosen) {
    console.log(`\n── ${name}, on a phone ${slowdown} times slower than this machine`);
    await runScenario(scenario);
  }
  if (names.includes('bundles')) {
    console.log('\n── bundles');
    await measureBundles();
  }
};

main().catch(error => {
  console.error(error);
  process.exit(1);
});
