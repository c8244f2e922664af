/*
 * Prepares a transaction for the user's approval: scans it for their account, puts the outcome
 * into words and issues a correlation id. `actionOf` shapes what goes into the scan and `inWords`
 * what comes out. The id is stored for the viewer with the URL of the app that asked, which is how
 * a later report finds that app.
 */
import { randomUUID } from 'node:crypto';
import { toHex } from 'viem';
import type {
  FrameTransaction,
  FrameTransactionScan,
  ResolvedTransaction,
} from '@/api/records/FrameTransaction';
import type { ScanAction, TransactionScanResult } from '@/api/records/Wallet';
import { chainIdOf } from '@/miniapps/olderFrames/transactionView';
import type { ViewerContext } from '../../core/backend';
import { definePersonState } from '../../core/state';
import { scanAction } from '../../wallet/scan';
import { requireAddress } from '../../wallet/wallets';

/** The transactions resolved for a person: the frame or form that asked, by correlation id. */
export const resolutionsOf = definePersonState(() => new Map<string, string>());

const actionOf = (transaction: FrameTransaction, from: string): ScanAction => {
  // Requests for a signature are scanned unchanged; only a transaction to be sent needs its sender
  // added and its value converted.
  if (transaction.method !== 'eth_sendTransaction') return transaction;
  const { chainId, to, data = '0x', value = '0' } = transaction.params;
  // The value arrives as a decimal string and is scanned as hex: "1000000000000000" becomes
  // "0x38d7ea4c68000", and a missing value "0x0".
  return { method: transaction.method, params: { chainId, from, to, data, value: toHex(BigInt(value)) } };
};

/**
 * Any other verdict, or none at all, becomes 'NONE' in `inWords`.
 */
const actionsByVerdict: Record<string, FrameTransactionScan['action']> = {
  WARNING: 'WARN',
  MALICIOUS: 'BLOCK',
};

const inWords = ({
  validation = {},
  error,
  stateChanges = [],
}: TransactionScanResult): FrameTransactionScan => {
  const cause = error?.type === 'INSUFFICIENT_FUNDS' ? 'Insufficient funds' : error?.message;
  return {
    action: actionsByVerdict[validation.type ?? ''] ?? 'NONE',
    warnings: validation.description ? [{ message: validation.description }] : [],
    errors: error ? [{ humanReadableError: `Will fail (${cause})` }] : [],
    stateChanges: stateChanges.map(({ direction, value, assetMetadata: { symbol, name } }) => ({
      humanReadableDiff: `${direction === 'OUT' ? 'Send' : 'Receive'} ${value} ${symbol ?? name}`,
    })),
  };
};

/** Simulates a frame's or a form's request on the chain. */
export const resolveTransaction = async (
  context: ViewerContext,
  { transaction, address, appUrl }: { transaction: FrameTransaction; address: string; appUrl: string },
): Promise<ResolvedTransaction> => {
  const account = requireAddress(address);
  const chainId = Number(chainIdOf(transaction));
  const scan = await scanAction(context, { account, chainId, action: actionOf(transaction, account) });
  const correlationId = randomUUID();
  // Comes after the scan, so a scan that throws leaves no id behind.
  resolutionsOf(context.state, context.viewer).set(correlationId, appUrl);
  return { transaction, transactionScan: inWords(scan), correlationId };
};
