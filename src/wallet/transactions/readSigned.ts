// Load this module with `await import`: the transaction parser is large.
import type { Hex } from 'viem';
import { parseTransaction } from 'viem/utils';

export const readSigned = (serialized: Hex) => parseTransaction(serialized);
