import { type Address, concat, type Hex, keccak256, pad, parseEther, size, toHex, zeroAddress } from 'viem';
import { assetsOn, collections } from '../assets';
import bytecode from './bytecode.json';
import type { Chain } from './chain';
import {
  exchange,
  failingContract,
  gasPriceOracle,
  multicall,
  operator,
  permit2,
  revertingCode,
} from './contracts';

const tokenSlots = { name: 0, symbol: 1, decimals: 2, balanceOf: 3 };

const word = (value: number | bigint) => toHex(value, { size: 32 });

/** How Solidity stores a text of up to 31 bytes. */
const shortText = (text: string) =>
  concat([pad(toHex(text), { dir: 'right', size: 31 }), toHex(size(toHex(text)) * 2, { size: 1 })]);

/** Installs the contracts. Their code and storage are written directly, which needs no block. */
export const installContracts = async ({ id, rpc }: Chain) => {
  const setCode = (address: Address, code: string) => rpc('anvil_setCode', [address, code]);
  const setSlot = (address: Address, slot: number, value: Hex) =>
    rpc('anvil_setStorageAt', [address, word(slot), value]);
  const tokens = assetsOn(id).filter(({ address }) => address !== zeroAddress);

  await Promise.all([
    ...[operator, exchange].map(address =>
      rpc('anvil_setBalance', [address, toHex(parseEther('1000000000'))]),
    ),
    setCode(permit2, bytecode.Permit2),
    setCode(multicall, bytecode.Multicall3),
    setCode(exchange, bytecode.Exchange),
    setCode(gasPriceOracle, bytecode.GasPriceOracle),
    setCode(failingContract, revertingCode),
    ...collections
      .filter(({ chainId }) => chainId === id)
      .map(({ address }) => setCode(address, bytecode.Collectible)),
    ...tokens.flatMap(({ address, name, symbol, decimals = 18 }) => [
      setCode(address, bytecode.Token),
      setSlot(address, tokenSlots.name, shortText(name)),
      setSlot(address, tokenSlots.symbol, shortText(symbol)),
      setSlot(address, tokenSlots.decimals, word(decimals)),
    ]),
  ]);
};

/** Adds to a balance without a transaction, so that it also works while blocks are held. */
export const credit = (chain: Chain, holder: Address, token: Address, units: bigint) =>
  chain.inTurn(async () => {
    const total = word((await chain.balanceOf(holder, token)) + units);
    if (token === zeroAddress) return chain.rpc('anvil_setBalance', [holder, total]);
    const slot = keccak256(concat([pad(holder), word(tokenSlots.balanceOf)]));
    return chain.rpc('anvil_setStorageAt', [token, slot, total]);
  });
