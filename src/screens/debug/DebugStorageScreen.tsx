/*
 * Shows what AsyncStorage holds, together with the storage timings recorded so far, and offers to
 * clear it. Mounting the screen reads all keys, then their values, and puts the result in state in
 * one step. Clearing runs the same load again, so the list shows what is left. Development builds
 * also get buttons for the keys and mnemonic in secure storage.
 */
import { Fragment, useState } from 'react';
import { Pressable } from 'react-native';
import { Divider } from '@/components/glyphs/Divider';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { useToast } from '@/components/toasts/useToast';
import { logErrorInDevOnly } from '@/errors/devLog';
import { asyncStore } from '@/platform/asyncStore';
import { showAlert } from '@/platform/showAlert';
import { isDev } from '@/settings';
import { deleteSecureItem, getSecureItem, storageBenchmarks } from '@/storage/items';
import {
  mnemonicStorageKey,
  privateKeyV1StorageKey,
  privateKeyV2StorageKey,
  storageKey,
} from '@/storage/keys';
import { useOnMount } from '@/utilities/hooks';
import { DebugButton, DebugPage, Mono, useCopy } from './debugLayout';
import { mask } from './debugText';

/**
 * The shape multiGet returns: a key without a stored value comes with null.
 */
type Pair = readonly [key: string, value: string | null];

/**
 * Three items times two environments give six entries. Mnemonic with production, for example,
 * becomes the label "Mnemonic Prod" and the message "Cleared mnemonic for production."
 */
const secureItems = (
  [
    [privateKeyV1StorageKey, 'Private Key V1'],
    [privateKeyV2StorageKey, 'Private Key V2'],
    [mnemonicStorageKey, 'Mnemonic'],
  ] as const
).flatMap(([item, name]) =>
  (['development', 'production'] as const).map(env => ({
    key: storageKey(item, env),
    label: `${name} ${env === 'development' ? 'Dev' : 'Prod'}`,
    cleared: `Cleared ${name.toLowerCase()} for ${env}.`,
  })),
);

/**
 * Show puts one bullet per character in the alert, which tells whether something is stored and how
 * long it is, but not what it is.
 */
const SecureItems = () => (
  <>
    <Divider marginVertical="slim" />
    <Heading>Secure Storage</Heading>
    {secureItems.map(({ key, label, cleared }) => (
      <Fragment key={key}>
        <DebugButton
          title={`Show ${label}`}
          onPress={async () => showAlert(mask(String(await getSecureItem({ key, fallback: '' }))))}
        />
        <DebugButton
          title={`Clear ${label}`}
          isDanger
          onPress={() => deleteSecureItem({ key }).then(() => showAlert(cleared))}
        />
      </Fragment>
    ))}
  </>
);

const Heading = ({ children }: { children: string }) => (
  <Text2 size="lg" weight="semibold" align="center" accessibilityRole="header">
    {children}
  </Text2>
);

/** Three lines show no more; cache pages are far longer. */
const maxShownLength = 400;

/**
 * Only the drawn text is cut. A long press copies the whole value, or an empty text when the value
 * is null.
 */
const StoredPair = ({ pair: [key, value] }: { pair: Pair }) => {
  const copy = useCopy();
  return (
    <Pressable onLongPress={() => copy(value ?? '', 'Copied value to clipboard')}>
      <Mono weight="bold" align="center">
        {key}
      </Mono>
      <Mono align="center" numberOfLines={3}>
        {value?.slice(0, maxShownLength)}
      </Mono>
    </Pressable>
  );
};

const DebugStorageScreenContent = () => {
  const toast = useToast();
  const [stored, setStored] = useState<{ pairs: readonly Pair[]; timings: typeof storageBenchmarks }>();

  // The handler returns nothing, so a failed read resolves to undefined, and that is what load
  // tests for.
  const failing = (what: string) => (error: unknown) => {
    logErrorInDevOnly(error);
    toast.show(`Failed to retrieve AsyncStorage ${what}`, { type: 'danger' });
  };
  const load = async () => {
    const keys = await asyncStore.getAllKeys().catch(failing('keys'));
    // Skipped when reading the keys failed. An empty key list is still truthy, so it goes on and
    // ends in the "[no keys found]" message.
    const pairs = keys && (await asyncStore.multiGet(keys).catch(failing('values')));
    // A failed load leaves the previous list in place. The timings are copied because
    // storageBenchmarks is a shared array, and the screen should keep the list as it was at this
    // load.
    if (pairs) setStored({ pairs, timings: [...storageBenchmarks] });
  };
  const clear = async () => {
    // If clearing fails, the rejection skips the toast and the reload and reaches DebugButton.
    await asyncStore.clear();
    toast.show('Cleared AsyncStorage keys', { placement: 'top' });
    await load();
  };
  useOnMount(() => void load());

  // Nothing is drawn until a first load has succeeded.
  if (!stored) return null;
  return (
    <DebugPage>
      <Heading>AsyncStorage Keys</Heading>
      {stored.pairs.map(pair => (
        <StoredPair key={pair[0]} pair={pair} />
      ))}
      {stored.pairs.length === 0 && <Text2 align="center">[no keys found]</Text2>}
      <DebugButton title="Clear AsyncStorage" isDanger onPress={clear} />
      {isDev && <SecureItems />}
      <Divider marginVertical="slim" />
      <Heading>Benchmarks</Heading>
      {stored.timings.map(({ type, key, keys, duration }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: timings have no identity
        <Text2 key={index} size="sm">
          <Text2 size="sm" weight="bold">{`${type} ${key ?? keys?.join() ?? ''}:`}</Text2>
          {` ${Math.round(duration)}ms`}
        </Text2>
      ))}
    </DebugPage>
  );
};

export const DebugStorageScreen = buildScreen({ name: 'DebugStorage' }, DebugStorageScreenContent);
