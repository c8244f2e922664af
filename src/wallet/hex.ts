/*
 * Checks and writes the hex strings that wallets and nodes exchange.
 */
import type { Address, Hex } from 'viem';

/**
 * Accepts a bare "0x" and an odd number of digits.
 */
export const isHex = (value: unknown): value is Hex =>
  typeof value === 'string' && /^0x[\da-fA-F]*$/.test(value);

/**
 * Checks the length, not the checksum.
 */
export const isAddress = (value: unknown): value is Address => isHex(value) && value.length === 42;

export const assertHex = (value: unknown): Hex => {
  if (!isHex(value)) throw new Error(`Expected hex string: ${String(value)}`);
  return value;
};

/** Writes an integer as JSON-RPC does. Throws for anything that isn't one. */
export const toQuantity = (value: bigint | number | string): Hex => `0x${BigInt(value).toString(16)}`;

/**
 * Two missing addresses don't count as the same.
 */
export const isSameAddress = (a: string | undefined, b: string | undefined) =>
  !!a && a.toLowerCase() === b?.toLowerCase();
