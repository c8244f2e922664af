import type { BrowserContextOptions, Page } from 'playwright-core';
import { toHex } from 'viem';
import type { InputOf, OperationName, ResponseOf } from '@/api/operations/operations';
import {
  authTokenStorageKey,
  custodyAddressStorageKey,
  mnemonicStorageKey,
  privateKeyV2StorageKey,
} from '@/storage/keys';
import { keyOf, phraseOf } from '../backend/signIn/seededKeys';
import { type BackendOptions, startBackend } from '../backend/startBackend';
import type { Rule, SeenRequest } from '../backend/switchboard';
import { backendClient, signedIn } from '../backend/testing/backendClient';
import { chainControls } from '../backend/testing/chainControls';
import { seededUsername, seedPeople } from '../backend/users/people';
import { afterTest, newPage } from './browser';
import { writeSecureItems } from './storage';

type OpenOptions = BrowserContextOptions & {
  /** A seeded username, Juniper's by default; `null` opens the app signed out. */
  as?: string | null;
};

export type App = Awaited<ReturnType<typeof startApp>>;

/** Serves the web build from a fresh backend. The backend and its pages are closed after the current test. */
export const startApp = async (options: BackendOptions = {}) => {
  const log: string[] = [];
  const webRoot = process.env.WEB_ROOT || 'dist/web';
  const backend = await startBackend({ webRoot, log: line => log.push(line), ...options });
  afterTest(backend.close);
  const { url } = backend;
  const switchboard = backendClient(url);

  const signInAs = (username: string) => {
    if (!seedPeople.some(person => person.username === username))
      throw new Error(`${username} is not seeded`);
    return signedIn(url, keyOf(username));
  };

  const clients = new Map<string, ReturnType<typeof signInAs>>();
  const call = async <Name extends OperationName>(username: string, name: Name, input?: InputOf<Name>) => {
    const client = clients.get(username) ?? signInAs(username);
    clients.set(username, client);
    const response = await (await client).call(name, input);
    if (response.status >= 400) throw new Error(`${name} as ${username} failed: ${JSON.stringify(response)}`);
    return response as ResponseOf<Name>;
  };

  /** Stores what a sign-in would, with a token of its own so that signing out doesn't break `call`. */
  const storeSession = async (page: Page, username: string) => {
    const key = keyOf(username);
    const { bearer } = await signInAs(username);
    await page.route(`${url}/blank`, route => route.fulfill({ contentType: 'text/html' }));
    await page.goto(`${url}/blank`);
    await writeSecureItems(page, {
      [privateKeyV2StorageKey]: toHex(key.getHdKey().privateKey!),
      [mnemonicStorageKey]: phraseOf(username),
      [custodyAddressStorageKey]: key.address,
      [authTokenStorageKey]: { secret: bearer, address: key.address },
    });
    await page.unrouteAll();
  };

  return {
    url,
    /** The e-mails and text messages that the backend "sent", and its errors. */
    log,

    /** Reads balances, and holds, releases and reverts transactions. */
    chains: chainControls(url),

    /** Opens a path on a new device. */
    open: async (path = '/', { as = seededUsername, ...contextOptions }: OpenOptions = {}) => {
      const page = await newPage(contextOptions);
      if (as) await storeSession(page, as);
      await page.goto(url + path);
      return page;
    },

    /** Calls the backend as a seeded person. Throws on an error response. */
    call,

    /** Publishes a quib and returns it. */
    post: async (username: string, text: string, details: Partial<InputOf<'createQuib'>> = {}) =>
      (await call(username, 'createQuib', { text, ...details })).result.quib,

    /** Publishes quibs and tells the open apps over the stream that their feeds have new items. */
    say: backend.say,

    /** Sends a message over the stream, and returns how many open apps were connected. */
    push: async (message: { messageType: string; data?: string; payload?: unknown }): Promise<number> =>
      (await switchboard.send('POST', '/__test/push', message)).body.streams,

    /** Makes operations fail, hang or return something else. Replaces the previous rules. */
    setRules: (rules: Rule[]) => switchboard.send('POST', '/__test/rules', rules),

    /** The requests so far, `call`'s included; optionally only those like "PUT /v2/follows". */
    requests: async (operation?: string) => {
      const requests: SeenRequest[] = (await switchboard.send('GET', '/__test/requests')).body;
      return requests.filter(request => !operation || request.operation === operation);
    },
  };
};
