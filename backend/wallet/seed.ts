/*
 * Sets up the wallets and the past of the base chain that a new backend begins with. seedWallets
 * marks the wallets and registers seedBase, which runs during the launch of base, once the
 * contracts are installed. seedBase first credits balances and then mines the first person's
 * transactions in backdated blocks that spend from them.
 */
import {
  type Address,
  encodeFunctionData,
  erc20Abi,
  maxUint256,
  parseEther,
  parseUnits,
  zeroAddress,
} from 'viem';
import type { Context } from '../core/backend';
import { seeded } from '../core/seeding';
import type { State } from '../core/state';
import { preferencesOf } from '../settings/state';
import { seededUsername, seedPeople, usernameWithoutWallet } from '../users/people';
import { seededPerson } from '../users/seed';
import type { Person } from '../users/state';
import {
  type Asset,
  acorn,
  addressNamed,
  base,
  collections,
  tokenWithoutDecimals,
  unpricedToken,
  usdc,
} from './assets';
import { type Call, type Chain, nowInSeconds } from './chains/chain';
import { collectibleAbi, exchange, exchangeAbi } from './chains/contracts';
import { credit } from './chains/genesis';
import { applyGrants, networkOf } from './chains/network';
import { walletAddressOf, walletOf } from './wallets';

/** Whole tokens, by username. */
const holdings: [Asset, Record<string, string>][] = [
  [acorn, { tove: '2400000', marsh: '612500', yara: '88000', okon: '1500', inez: '2.5', bram: '0.4' }],
  [tokenWithoutDecimals, { [seededUsername]: '32.5', sunniva: '4100' }],
  [unpricedToken, { [seededUsername]: '1200' }],
];

/** Holders of acorns who have no account. */
export const squirrels = ['Red squirrel', 'Grey squirrel'].map(addressNamed);

const customer = addressNamed('A customer');
const printShop = addressNamed('The print shop');

/** The first person's transactions, each with its age in days. */
const historyOf = (me: Address): [days: number, call: Call][] => {
  const pay = (from: Address, to: Address, dollars: string): Call => ({
    from,
    to: usdc.address,
    data: encodeFunctionData({ abi: erc20Abi, functionName: 'transfer', args: [to, parseUnits(dollars, 6)] }),
  });
  const mint = (index: number, count: bigint): Call => ({
    from: me,
    to: collections[index]?.address,
    data: encodeFunctionData({ abi: collectibleAbi, functionName: 'mint', args: [me, count] }),
  });
  const price = parseEther('0.02');
  // The swap buys on base itself, so relay has nothing to deliver on another chain.
  const swap = encodeFunctionData({
    abi: exchangeAbi,
    functionName: 'swap',
    args: [zeroAddress, price, BigInt(base), acorn.address, parseEther('1510'), 0n, maxUint256],
  });
  // Oldest first, because a block cannot be dated before its parent. Later entries also spend what
  // earlier ones brought in: the 18.5 dollars come out of the 120 received before.
  return [
    [70, { from: customer, to: me, value: parseEther('0.25') }],
    [41, mint(1, 100n)],
    [19, pay(customer, me, '120')],
    [12, mint(0, 3n)],
    [4, { from: me, to: exchange, value: price, data: swap }],
    [1, pay(me, printShop, '18.5')],
  ];
};

const seedBase = async (state: State, people: Map<string, Person>, chain: Chain) => {
  const addressOf = (username: string) =>
    seeded(walletAddressOf(state, seeded(people.get(username), username)), `${username}'s wallet`);

  for (const [token, holders] of holdings) {
    // Amounts are scaled to 18 decimals, so "2.5" becomes 2.5 × 10^18 units.
    for (const [username, amount] of Object.entries(holders))
      await credit(chain, addressOf(username), token.address, parseEther(amount));
  }
  for (const squirrel of squirrels) await credit(chain, squirrel, acorn.address, parseEther('1690000'));

  // The customer sends 0.25 of this in the history, and the rest leaves room for gas. The dollars
  // below cover the payment of 120 exactly.
  await credit(chain, customer, zeroAddress, parseEther('1'));
  await credit(chain, customer, usdc.address, parseUnits('120', 6));
  // Waiting grants are paid before the history runs, so its transactions can draw on them. This
  // uses the chain at hand: asking chainOf for it would wait for the very launch that is waiting
  // for this function.
  await applyGrants(state, chain);
  // Each transaction gets a block of its own, dated back by whole days: 4 days are 345,600
  // seconds.
  for (const [days, call] of historyOf(addressOf(seededUsername)))
    await chain.mineWith([call], nowInSeconds() - days * 86_400);
};

/** Derives no key and starts no node: that waits until a wallet is used. */
export const seedWallets = ({ state }: Context) => {
  const people = new Map(seedPeople.map(({ username }) => [username, seededPerson(state, username)]));
  for (const [username, person] of people)
    walletOf(state, person).isSeeded = username !== usernameWithoutWallet;
  preferencesOf(state, seededPerson(state, usernameWithoutWallet)).showWalletIntro = true;
  // Only base is given a past. Other chains start with their contracts and whatever was granted.
  networkOf(state).pasts.set(base, chain => seedBase(state, people, chain));
};
