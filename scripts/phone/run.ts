// Runs a phone bundle on a fake phone, against a backend of its own: `tsx scripts/phone/run.ts ios dist/phone`.
import { startBackend } from '../../backend/startBackend';
import { signedIn } from '../../backend/testing/backendClient';
import { bundlePath } from '../exportPhones';
import type { Platform } from './native/reactNative';
import { takeProblems } from './problems';
import { playScenario } from './scenario';
import { startPhone } from './startPhone';

/**
 * A missing argument becomes an empty string, and nothing here rejects it.
 */
const [platform = '', folder = ''] = process.argv.slice(2);
const bundle = bundlePath(folder, platform, 'js');
let steps = 0;

/**
 * `takeProblems` empties the list, so a step answers only for what was noted since the check
 * before. It throws before counting, so `steps` holds only those that passed.
 */
const check = (step: string) => {
  const problems = takeProblems(`${bundle}.map`);
  if (problems.length) throw new Error(`In "${step}":\n${problems.join('\n')}`);
  steps += 1;
};

/** What some of the routes show. */
const createRecords = async (backendUrl: string) => {
  const { call } = await signedIn(backendUrl);
  const { quib } = (await call('createQuib', { text: 'A quib to open' })).result;
  const group = await call('putDirectQuibGroupV3', { name: 'Choir', participantZuns: [1045] });
  const pack = { name: 'Singers', description: '', labels: [], zuns: [1045] };
  const { starterPack } = (await call('createStarterPack', pack)).result;
  const { notifications } = (await call('getNotificationsForTab', { tab: 'all' })).result;
  const { signers } = (await call('getSigners', {})).result;
  // The ids of a notification and a signer are undefined if the backend lists none.
  return {
    quibHash: quib.hash,
    conversationId: group.result.conversationId,
    starterPackId: starterPack.id,
    groupId: notifications[0]?.id,
    publicKey: signers[0]?.publicKey,
  };
};

const main = async () => {
  const { url } = await startBackend();
  // The records are created before the phone starts, so they exist by the time the app makes its
  // first request.
  const records = await createRecords(url);
  startPhone(platform as Platform, bundle, url);
  await playScenario(records, check);
};

main().then(
  () => {
    console.log(`${platform}: ${steps} steps`);
    // The interval in the phone's runtime would keep the process alive, so it has to be ended
    // here.
    process.exit(0);
  },
  error => {
    // When a wait stops because of a problem, its message names only the goal, and the problem is
    // still in the list. Those that `check` took are part of its error already, so they aren't
    // printed twice.
    const problems = takeProblems(`${bundle}.map`);
    console.error([`The ${platform} bundle failed. ${error.message}`, ...problems].join('\n'));
    process.exit(1);
  },
);
