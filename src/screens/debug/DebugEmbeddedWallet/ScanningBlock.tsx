/*
 * Sends a hand-written JSON-RPC request through the embedded wallet in dry run mode, on a chosen
 * chain and, if given, a chosen block. ScanningBlock holds the text of the three fields, and
 * `useScanRequest` parses them when the scan starts. The order matters: switch the chain, turn the
 * mode on, set the block, send, turn the mode off.
 */
import { useState } from 'react';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Textarea } from '@/components/fields/Textarea';
import { Text2 } from '@/components/text/Text2';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useEmbeddedWallet } from '@/wallet/embedded/EmbeddedWallet';
import { Block } from '../walletParts';
import { useTopToasts } from './useTopToasts';

/**
 * The keys serve as labels, as accessibility labels and as state keys, so renaming one changes the
 * visible text too.
 */
const emptyFields = { 'Chain ID': '', 'Block Number': '', Request: '' };

type Fields = typeof emptyFields;

/** Reads the decimal or "0x" digits that a text begins with. */
const readInteger = (text: string) => Number(text.trim().match(/^(0x[\da-f]+|\d+)/i)?.[0]);

const useScanRequest = (fields: Fields) => {
  const { provider, setDryRunMode, setDebugBlockNumber } = useEmbeddedWallet();
  const { showSuccess, showProblem, failsAs } = useTopToasts();

  // Parsing happens inside the async function, so malformed JSON becomes a rejection that the
  // caller's `catch` reports like a failed request.
  const send = async () => showSuccess(`Request sent: ${await provider.request(JSON.parse(fields.Request))}`);

  return useAsyncAction(async () => {
    // Without a dry run setter the scan stops here, before anything reaches the provider.
    if (!setDryRunMode) return void showProblem('Wallet does not support dry run mode');
    // Both "8453" and "0x2105" give "0x2105", the hexadecimal form that the switch method takes.
    const chainId = `0x${readInteger(fields['Chain ID']).toString(16)}`;
    // A failed switch is shown but not thrown again, so the scan goes on.
    await provider
      .request({ method: 'wallet_switchEthereumChain', params: [{ chainId }] })
      .catch(error => showProblem(`Failed to switch chain: ${error}`));

    setDryRunMode(true);
    const blockNumber = readInteger(fields['Block Number']);
    // An empty field reads as NaN and sets no block number.
    if (!Number.isNaN(blockNumber)) setDebugBlockNumber?.(blockNumber);
    // The error is caught here so that the next line still runs; otherwise a failed request would
    // leave dry run mode on.
    await send().catch(failsAs('Send request error'));
    setDryRunMode(false);
  });
};

export const ScanningBlock = () => {
  const [fields, setFields] = useState(emptyFields);
  const { run: scan, isBusy } = useScanRequest(fields);

  // The updater form merges one field into the latest state, so the other two keep their text.
  const renderField = (name: keyof Fields, size: { numberOfLines: 1 } | { height: number }) => (
    <>
      <Text2 color="muted">{name}</Text2>
      <Textarea
        {...size}
        accessibilityLabel={name}
        autoCapitalize="none"
        spellCheck={false}
        value={fields[name]}
        onChangeText={text => setFields(current => ({ ...current, [name]: text }))}
      />
    </>
  );

  return (
    <Block title="Transaction Scanning">
      {renderField('Chain ID', { numberOfLines: 1 })}
      {renderField('Block Number', { numberOfLines: 1 })}
      {renderField('Request', { height: 100 })}
      <ButtonV2 title="Scan Request" loading={isBusy} onPress={scan} />
      <ButtonV2 title="Clear" variant="secondary" onPress={() => setFields(emptyFields)} />
    </Block>
  );
};
