/*
 * Drives the custody key manager against an in-memory secure store and checks what ends up
 * current, stored, deleted and reported. Loads, deletions and cache clears go into one shared log,
 * so a test can compare their order across the manager and the store. Managers made within one
 * test share the same stored items, which lets a second one play the next launch or another
 * browser tab. Time is faked, so retries, the limit on listeners and the delayed clear happen only
 * when a test advances the clock.
 */
import { mnemonicToAccount } from 'viem/accounts';
import { setErrorReporter } from '@/errors/trackError';
import { asyncStore } from '@/platform/asyncStore';
import { secureStore } from '@/platform/secureStore';
import { localQuibstormDraftKey } from '@/storage/accountRecords';
import { getItem, setItem } from '@/storage/items';
import {
  custodyAddressStorageKey,
  mnemonicStorageKey,
  privateKeyV1StorageKey,
  privateKeyV2StorageKey,
  unsavedAccountKey,
} from '@/storage/keys';
import { noteLeftover } from '@/storage/leftovers';
import { storage } from '@/storage/syncStorage';
import { createCustodyKey, custodyKeyFromPrivateKey, walletFromMnemonic } from './custodyKey';
import { createCustodyKeyManager } from './custodyKeyManager';

/**
 * Its last word, "junk", is what the check after each test looks for in the error reports, so a
 * leaked phrase fails whichever test leaked it.
 */
const phrase = 'test test test test test test test test test test test junk';
const knownKey = custodyKeyFromPrivateKey(
  '0xac0974bec39a17e36ba4a6b4d238ff944bacb478cbed5efcae784d7bf4f2ff80',
  { phrase },
);

// Jest hoists this above the imports, so the manager gets these mocks too. They have no behaviour
// until the setup before each test gives them one.
jest.mock('@/platform/secureStore', () => ({
  secureStore: { getItem: jest.fn(), setItem: jest.fn(), removeItem: jest.fn() },
}));
const store = jest.mocked(secureStore);

let items: Map<string, string>;
let calls: string[];
let reports: string[];

beforeEach(() => {
  jest.useFakeTimers();
  items = new Map();
  calls = [];
  reports = [];
  // The reset also drops rejections that an earlier test left in place or queued, which would
  // otherwise lock the store for the next one. An absent key reads as null.
  store.getItem.mockReset().mockImplementation(async key => items.get(key) ?? null);
  store.setItem.mockReset().mockImplementation(async (key, text) => void items.set(key, text));
  store.removeItem.mockReset().mockImplementation(async key => {
    // Logged in the same list as the manager's callbacks, so a test can see that the key is
    // unloaded before its items are deleted.
    calls.push(key);
    items.delete(key);
  });
  setErrorReporter(({ message, stack }) => reports.push(`${message} ${stack}`));
});
afterEach(() => {
  // Covers messages and stacks of every test here. A private key is 0x and 64 hex digits; an
  // address has only 40, so a report may contain one.
  expect(reports.join()).not.toMatch(/junk|0x[0-9a-f]{64}/);
  jest.useRealTimers();
});

/**
 * Each call gives a manager with no key in memory, while the stored items and the log carry over
 * from the ones before it.
 */
const createKeeper = () => {
  const dropAccountData = jest.fn(() => calls.push('clear'));
  const keyManager = createCustodyKeyManager({
    onChange: custodyKey => calls.push(custodyKey ? 'load' : 'unload'),
    dropAccountData,
  });
  return { ...keyManager, dropAccountData };
};

// One phrase of 12 words and one of 24: "abandon" 23 times, then "art".
test.each([phrase, `${'abandon '.repeat(23)}art`])(
  'derives and signs as other wallets do: %s',
  async mnemonic => {
    const expected = mnemonicToAccount(mnemonic);
    const key = await walletFromMnemonic({ mnemonic });
    expect(key.address).toBe(expected.address);
    expect(key.mnemonic?.phrase).toBe(mnemonic);
    expect(await key.signMessage('hello')).toBe(await expected.signMessage({ message: 'hello' }));
    // A signature is 65 bytes: 64 for r and s, which are the 128 digits, then the recovery byte,
    // 27 or 28, written 1b or 1c.
    expect(await key.signDigest(`0x${'12'.repeat(32)}`)).toMatch(/^0x[0-9a-f]{128}(1b|1c)$/);
  },
);

test('events get through while a phrase is derived', async () => {
  // Under the fake timers of the setup the interval below would never fire by itself.
  jest.useRealTimers();
  // A fast machine derives it within a frame.
  let time = 0;
  // Each reading of the clock is one millisecond later than the last, so elapsed time depends on
  // how often it is read and not on the speed of the machine.
  const clock = jest.spyOn(Date, 'now').mockImplementation(() => time++);
  let ticks = 0;
  const timer = setInterval(() => {
    ticks += 1;
  });
  await walletFromMnemonic({ mnemonic: phrase });
  clearInterval(timer);
  clock.mockRestore();
  // Had the derivation held the thread from start to end, the interval would have had no turn and
  // the count would still be 0.
  expect(ticks).toBeGreaterThan(0);
});

/**
 * The tests put items directly into the store, beneath the layer that encodes values, so they must
 * be JSON already: a string with its quotes.
 */
const privateKeyItem = [privateKeyV2StorageKey, JSON.stringify(knownKey.privateKey)] as const;
const phraseItem = [mnemonicStorageKey, JSON.stringify(phrase)] as const;

// The third column tells a key without a phrase (undefined) from no key at all ("no key"). A
// phrase alone restores nothing but is reported, as half a pair is; an empty store is normal and
// is not.
test.each([
  ['both items', [privateKeyItem, phraseItem], phrase, false],
  ['a private key alone', [privateKeyItem], undefined, true],
  ['a phrase alone', [phraseItem], 'no key', true],
  ['nothing', [], 'no key', false],
])('restores from %s', async (_, stored, expected, isReported) => {
  items = new Map(stored);
  const { restore, getCurrent, dropAccountData } = createKeeper();
  await restore();
  const current = getCurrent();
  expect(current ? current.mnemonic?.phrase : 'no key').toBe(expected);
  expect(dropAccountData).toHaveBeenCalledTimes(current ? 0 : 1);
  expect(reports.some(report => report.includes('key or mnemonic missing'))).toBe(isReported);
});

test('restores the stored address on the next launch, never that of another key', async () => {
  items = new Map([privateKeyItem, phraseItem]);
  await createKeeper().restore();
  // The store held no address, so the first restore had to derive it and write it down for the
  // next launch.
  expect(items.get(custodyAddressStorageKey)).toBe(JSON.stringify(knownKey.address));

  const replaced = await createKeeper().generateWallet();
  const { restore, getCurrent } = createKeeper();
  await restore();
  expect(getCurrent()?.address).toBe(replaced.address);
  // A matching address could come from storage alone. Only the signature shows that the private
  // key beside it belongs to the same wallet.
  expect(await getCurrent()?.signMessage('hello')).toBe(await replaced.signMessage('hello'));
});

test('restores on the third attempt', async () => {
  items = new Map([privateKeyItem, phraseItem]);
  store.getItem.mockRejectedValueOnce(new Error('locked')).mockRejectedValueOnce(new Error('locked'));
  const { restore, getCurrent } = createKeeper();
  const restored = restore();
  // The async variant lets promises settle between timers, which a chain of failed reads and waits
  // needs in order to advance.
  await jest.advanceTimersByTimeAsync(1000);
  await restored;
  expect(getCurrent()?.address).toBe(knownKey.address);
  expect(reports).toHaveLength(2);
});

test('a locked store is retried later, and its account is not treated as signed out', async () => {
  items = new Map([privateKeyItem, phraseItem]);
  store.getItem.mockRejectedValue(new Error('locked'));
  const { restore, restoreIfUnreadable, getCurrent, dropAccountData } = createKeeper();
  const restored = restore();
  await jest.advanceTimersByTimeAsync(1000);
  await restored;
  expect(getCurrent()).toBeUndefined();
  // A store that can't be read says nothing about whether an account exists, so its cached data
  // must stay. Only a readable store without a key may lead to a clear.
  expect(dropAccountData).not.toHaveBeenCalled();

  store.getItem.mockImplementation(async key => items.get(key) ?? null);
  await restoreIfUnreadable();
  expect(getCurrent()?.address).toBe(knownKey.address);
});

test('a new account never overwrites a key that was unreadable at launch', async () => {
  items = new Map([privateKeyItem, phraseItem]);
  store.getItem.mockRejectedValue(new Error('locked'));
  const { restore, generateWallet, getCurrent } = createKeeper();
  const restored = restore();
  await jest.advanceTimersByTimeAsync(1000);
  await restored;

  // The expectation is attached before the timers run. Otherwise the promise would reject while
  // nothing handles it.
  const refused = expect(generateWallet()).rejects.toThrow("This device's key can't be read");
  await jest.runAllTimersAsync();
  await refused;
  expect(items.size).toBe(2);

  store.getItem.mockImplementation(async key => items.get(key) ?? null);
  // Now that the store can be read, the call finds the former key, makes it current and still
  // refuses to generate another.
  await expect(generateWallet()).rejects.toThrow('This device has a key already');
  expect(getCurrent()?.address).toBe(knownKey.address);
  expect(items.get(mnemonicStorageKey)).toBe(JSON.stringify(phrase));
});

test('a malformed key is reported without leaking its value', async () => {
  // The two extra characters make the key invalid, yet its first 64 digits still match the pattern
  // of the leak check, so quoting the value in a report would fail the test.
  items = new Map([[privateKeyV2StorageKey, JSON.stringify(`${knownKey.privateKey}zz`)]]);
  const { restore } = createKeeper();
  const restored = restore();
  await jest.advanceTimersByTimeAsync(1000);
  await restored;
  expect(reports[0]).toContain('Failed to restore wallet');
});

test('a new key becomes current only when it is stored', async () => {
  const { generateWallet, getCurrent } = createKeeper();

  await expect(generateWallet({ onGenerated: () => Promise.reject(new Error('refused')) })).rejects.toThrow(
    'refused',
  );
  expect([items.size, getCurrent()]).toEqual([0, undefined]);

  // Whichever of the two writes fails, nothing may remain of the other, or the next launch would
  // find half a key.
  for (const failing of [mnemonicStorageKey, privateKeyV2StorageKey]) {
    store.setItem.mockImplementation(async (key, text) => {
      if (key === failing) throw new Error('full');
      items.set(key, text);
    });
    await expect(generateWallet()).rejects.toThrow('Error writing');
    expect([items.size, getCurrent()]).toEqual([0, undefined]);
  }

  store.setItem.mockImplementation(async (key, text) => void items.set(key, text));
  const wallet = await generateWallet();
  expect(getCurrent()).toBe(wallet);
  expect(items.get(mnemonicStorageKey)).toBe(JSON.stringify(wallet.mnemonic?.phrase));
});

test.each([0, 1, 2, 3])('a crash after %i writes of a key never mixes two keys', async writes => {
  const former = createKeeper();
  await former.importWallet({ walletToImport: knownKey, persist: true });
  let written = 0;
  store.setItem.mockImplementation(async (key, text) => {
    // Plays a process that ends: after the given number of writes the next one throws, and from
    // then on removals fail too, so the manager can't tidy up behind itself.
    if (written === writes) {
      store.removeItem.mockRejectedValue(new Error('ended'));
      throw new Error('ended');
    }
    written += 1;
    items.set(key, text);
  });
  await createKeeper().importWallet({ walletToImport: await createCustodyKey(), persist: true });

  const { restore, getCurrent } = createKeeper();
  await restore();
  const current = getCurrent();
  // Deriving from the restored phrase must give the restored key and address. Ending up with no
  // key passes as well, since both pairs are then undefined; only a mixture fails.
  const derived = current && (await walletFromMnemonic({ mnemonic: current.mnemonic?.phrase ?? '' }));
  expect([current?.privateKey, current?.address]).toEqual([derived?.privateKey, derived?.address]);
});

test('an imported key is usable even if storing it fails', async () => {
  store.setItem.mockRejectedValue(new Error('full'));
  const { importWallet, getCurrent } = createKeeper();
  await importWallet({ walletToImport: knownKey, persist: true });
  // The person already has this phrase, so the failure is reported once and does not reject the
  // import.
  expect(getCurrent()).toBe(knownKey);
  expect(reports).toHaveLength(1);
});

test('an account that another tab has registered since the user was asked is not overwritten', async () => {
  const { generateWallet, importWallet, allowReplacement, getCurrent } = createKeeper();
  const { address, mnemonic } = await generateWallet();
  // Written straight to storage, as another tab would do it, so this manager isn't told that the
  // account it is about to replace is unsaved.
  storage.set(unsavedAccountKey, address);
  const signIn = () => importWallet({ walletToImport: knownKey, persist: true });
  await expect(signIn()).rejects.toThrow('not been offered');
  expect(getCurrent()?.address).toBe(address);
  expect(items.get(mnemonicStorageKey)).toBe(JSON.stringify(mnemonic?.phrase));

  allowReplacement();
  await signIn();
  // The replacement also removes the mark, which named an account that is no longer here.
  expect([getCurrent(), storage.getString(unsavedAccountKey)]).toEqual([knownKey, undefined]);
});

test("an imported key doesn't get the unfinished work of the one that it replaces", async () => {
  const { generateWallet, importWallet } = createKeeper();
  await generateWallet();
  await setItem({ key: localQuibstormDraftKey, value: 'A half-written thought' });
  await importWallet({ walletToImport: knownKey, persist: true });
  expect(await getItem({ key: localQuibstormDraftKey, fallback: 'none' })).toBe('none');
});

test('sign-out runs its listeners in order, completes whatever they do, and clears the cache a second later', async () => {
  const keyManager = createKeeper();
  await keyManager.importWallet({ walletToImport: knownKey, persist: false });
  // Drops the "load" of the import. The callbacks look the variable up at each call, so they write
  // to the new list.
  calls = [];
  keyManager.addOnSignOutListener(async () => calls.push('token'));
  keyManager.addBeforeCleanAuthOnSignOutListener(() => Promise.reject(new Error('offline')));
  keyManager.addBeforeCleanAuthOnSignOutListener(() => new Promise(() => {}));
  keyManager.addBeforeCleanAuthOnSignOutListener(async () => calls.push('device'));
  const removeListener = keyManager.addOnSignOutListener(async () => calls.push('removed'));
  removeListener();

  // Both calls share one sign-out: the log below has every entry once.
  const signedOut = Promise.all([keyManager.signOut(), keyManager.signOut()]);
  await jest.advanceTimersByTimeAsync(0);
  // The hanging listener doesn't hold up the one added after it, but "token", of the second group,
  // waits until the first group is done or given up at ten seconds, although it was added first.
  expect(calls).toEqual(['device']);
  await jest.advanceTimersByTimeAsync(10_000);
  await signedOut;
  expect(calls).toEqual([
    'device',
    'token',
    'unload',
    privateKeyV1StorageKey,
    privateKeyV2StorageKey,
    mnemonicStorageKey,
    custodyAddressStorageKey,
    'auth-token-dev',
  ]);
  // The rejection and the timeout make one report together, with the first failure as its cause.
  expect(reports).toEqual([expect.stringContaining('signout listeners rejected (caused by Error: offline)')]);

  await jest.advanceTimersByTimeAsync(1000);
  expect(calls.at(-1)).toBe('clear');
});

test('other browser tabs leave the account when a sign-out begins, which the next start ends', async () => {
  const keyManager = createKeeper();
  noteLeftover('outside-wallet');
  await keyManager.importWallet({ walletToImport: knownKey, persist: true });
  // Resolves from inside a listener, so the test goes on at a moment when the sign-out has begun
  // but can't finish: the listener hangs and the clock stands still.
  const hasBegun = new Promise<void>(resolve => {
    keyManager.addBeforeCleanAuthOnSignOutListener(async () => {
      resolve();
      await new Promise(() => {});
    });
  });
  void keyManager.signOut();
  await hasBegun;
  expect(await asyncStore.getItem('stored-account')).toBeFalsy();

  const { restore, getCurrent } = createKeeper();
  await restore();
  // One comparison for two facts: no items are left, and no key is current.
  expect([...items, getCurrent()]).toEqual([undefined]);
  expect(storage.getBoolean('former-outside-wallet')).toBe(true);
});

test('an account whose key could not be deleted at sign-out stays signed out until it signs in again', async () => {
  // Kept so that deletion can work again further down, after the rejection has replaced it.
  const removeItem = store.removeItem.getMockImplementation()!;
  const signedIn = createKeeper();
  await signedIn.importWallet({ walletToImport: knownKey, persist: true });
  store.removeItem.mockRejectedValue(new Error('refused'));
  await signedIn.signOut();

  const restoreAfterLaunch = async () => {
    const { restore, getCurrent } = createKeeper();
    await restore();
    return getCurrent()?.address;
  };
  expect(await restoreAfterLaunch()).toBeUndefined();
  // The phrase is still in the store, so staying signed out can't rest on the items being gone.
  expect(items.has(mnemonicStorageKey)).toBe(true);
  store.removeItem.mockImplementation(removeItem);
  expect(await restoreAfterLaunch()).toBeUndefined();
  // This launch could delete again, and finished what the sign-out had left.
  expect([...items]).toEqual([]);

  // Signing in with the very same key must lift the signed-out state, or the next launch would
  // discard the key again.
  await createKeeper().importWallet({ walletToImport: knownKey, persist: true });
  expect(await restoreAfterLaunch()).toBe(knownKey.address);
});

test('a listener that unsubscribes others does not stop them from running', async () => {
  const keyManager = createKeeper();
  const removals: (() => void)[] = [];
  for (const name of ['first', 'second', 'third'])
    removals.push(
      keyManager.addOnSignOutListener(async () => {
        calls.push(name);
        // The first listener to run removes all three, itself included. Running the others
        // therefore needs a copy of the set, made before any of them starts.
        for (const remove of removals) remove();
      }),
    );
  await keyManager.signOut();
  expect(calls.slice(0, 3)).toEqual(['first', 'second', 'third']);
});

test('a key added right after sign-out starts with a cleared cache and can sign out too', async () => {
  const keyManager = createKeeper();
  const keysComing = [
    () => keyManager.generateWallet({ onGenerated: async () => calls.push('new state') }),
    () => keyManager.importWallet({ walletToImport: knownKey, persist: false }),
  ];
  for (const bringKey of keysComing) {
    // Deliberately not awaited: the new key arrives during the sign-out and has to wait for it.
    const signedOut = keyManager.signOut();
    await bringKey();
    await signedOut;
    // Well past the one-second delay, so a clear still pending from the sign-out would show up in
    // the log after "load", having emptied the new account's cache.
    await jest.advanceTimersByTimeAsync(5000);
  }
  await keyManager.signOut();
  expect(calls.filter(call => ['clear', 'new state', 'load', 'unload'].includes(call))).toEqual([
    ...['unload', 'clear', 'new state', 'load'],
    ...['unload', 'clear', 'load'],
    'unload',
  ]);
});

test('after another browser tab has signed somebody else in, this one signs, stores and deletes nothing', async () => {
  const otherTab = createKeeper();
  await otherTab.importWallet({ walletToImport: knownKey, persist: true });
  const { signMessage, signOut, importWallet } = otherTab;
  const next = await createCustodyKey();
  // The store is changed beneath the manager, which still holds the former key in memory. The
  // former phrase stays, so the snapshot below also shows that it isn't deleted.
  items.set(privateKeyV2StorageKey, JSON.stringify(next.privateKey));
  items.set(custodyAddressStorageKey, JSON.stringify(next.address));
  await asyncStore.setItem('stored-account', next.address);
  const stored = [...items];

  // The key in memory could still sign, but the account marked as stored is another one now, so
  // the manager answers as if it had none.
  expect(await signMessage('hello')).toBe('');
  await signOut();
  await expect(importWallet({ walletToImport: knownKey, persist: true })).rejects.toThrow('Another tab');
  expect([...items]).toEqual(stored);

  // Even without the mark, a key is deleted only by its own account.
  await asyncStore.clear();
  // With the mark gone, only the stored items can show that the key belongs to somebody else.
  await signOut();
  expect([...items]).toEqual(stored);
});
