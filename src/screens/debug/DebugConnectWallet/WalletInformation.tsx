/*
 * Shows the facts of a wallet adapter and sends test requests through it. Both request buttons
 * pass their promise to `show`, which brings answers and rejections into one result form and
 * writes the outcome to local state for display.
 */
import { useState } from 'react';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Text2 } from '@/components/text/Text2';
import { logInDevOnly } from '@/errors/devLog';
import { trackError } from '@/errors/trackError';
import { formatEthAddress } from '@/utilities/text';
import type { WalletAdapter, WalletResult } from '@/wallet/adapter';
import { WALLET_CONFIGS } from '@/wallet/configs';
import { toWalletFailure } from '@/wallet/providerErrors';
import { LabeledRow } from '../walletParts';
import { testTransaction, testTypedData } from './testRequests';

/**
 * Compares the saved choice with the adapter in use. If the saved type's configured name is A and
 * the running adapter is called B, the line reads "A (restart required)"; if both are A, it reads
 * just "A".
 */
const preferenceLine = ({ type, name }: WalletAdapter) => {
  if (!type) return 'No preference saved';
  const preferred = WALLET_CONFIGS[type].name;
  return preferred === name ? preferred : `${preferred} (restart required)`;
};

const Fact = ({ label, value }: { label: string; value?: string }) => (
  <LabeledRow label={label}>
    <Text2 weight="medium">{value}</Text2>
  </LabeledRow>
);

export const WalletInformation = ({ wallet }: { wallet: WalletAdapter }) => {
  const { name, address, chainId } = wallet;
  const [success, setSuccess] = useState('');
  const [error, setError] = useState('');

  // Takes a promise that has already started, so one function serves both transactions and
  // signatures.
  const show = async (answer: Promise<WalletResult<{ transactionHash: string } | { signature: string }>>) => {
    // A rejection is turned into a failure result here, so the code below has one form to handle
    // and the `void` calls leave no unhandled rejection.
    const result = await answer.catch(failure => {
      logInDevOnly(failure);
      return toWalletFailure(failure);
    });
    logInDevOnly(result);
    // This outcome is a bare string without a `success` field, so it has to be ruled out before
    // the next line.
    if (result === 'wallet-not-installed') return;
    // A successful result holds either a signature or a transaction hash, and the `in` test tells
    // which.
    if (!result.success) setError(result.errorReason);
    else setSuccess('signature' in result ? `sig ${result.signature}` : `tx hash ${result.transactionHash}`);
  };

  // The chain ID is shown in decimal, so "0x2105" becomes "8453", while a missing one stays empty
  // instead of turning into "NaN".
  return (
    <>
      <Fact label="Preferred Wallet" value={preferenceLine(wallet)} />
      <Fact label="Configured Wallet" value={name} />
      <Fact label="Address" value={formatEthAddress(address ?? '')} />
      <Fact label="Chain ID" value={chainId && String(Number(chainId))} />
      <ButtonV2
        title="Send transaction"
        variant="secondary"
        onPress={() => void show(wallet.sendTransaction(testTransaction))}
      />
      <ButtonV2
        title="Sign typed data"
        variant="secondary"
        onPress={() => void show(wallet.signTypedDataV4(1, testTypedData))}
      />
      {!!error && <Text2 color="danger">Error: {error}</Text2>}
      {!!success && (
        <Text2 color="success" selectable>
          Success: {success}
        </Text2>
      )}
      {!!address && (
        <ButtonV2
          title="Disconnect"
          variant="destructive"
          onPress={() => wallet.disconnect().catch(trackError)}
        />
      )}
    </>
  );
};
