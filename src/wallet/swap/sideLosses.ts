import type { Address, Hex } from 'viem';
import { pad, toEventSelector } from 'viem/utils';
import { withTimeout } from '@/utilities/withTimeout';
import { toQuantity } from '@/wallet/hex';
import type { ReadClient } from '@/wallet/rpc/clients';
import { permit2Address } from './contracts';

type Log = { address: Address; topics: readonly Hex[]; data: Hex };

const transferEvent = 'Transfer(address,address,uint256)';

/** What tokens log when something leaves a wallet, or may leave it from then on. */
const lossEvents = [
  transferEvent,
  'Approval(address,address,uint256)',
  'ApprovalForAll(address,address,bool)',
  'TransferSingle(address,address,address,uint256,uint256)',
  'TransferBatch(address,address,address,uint256[],uint256[])',
];

/** The recipient is the last address, and the wallet the one before. */
const placeOfWallet = (event: string) => event.split('address').length - 2;

/** The most that may leave the wallet of each traded token, by its address in lower case. */
type Limits = Record<string, bigint>;

/**
 * What a wallet loses beyond the limits. That of other tokens is told by the words of each log, without the recipient, and
 * so is an allowance for a traded one, unless it is one of the spenders that the swap needs.
 */
const readSideLosses = (logs: readonly Log[], wallet: Address, limits: Limits, spenders: Address[]) => {
  const places = new Map(lossEvents.map(event => [toEventSelector(event).slice(2), placeOfWallet(event)]));
  const spent: Limits = {};
  const isSpender = (word = '') => spenders.some(spender => word.endsWith(spender.slice(2).toLowerCase()));
  const others = logs.flatMap(({ address, topics, data }) => {
    const token = address.toLowerCase();
    // Tokens differ in what they index.
    const words = [...topics, data].flatMap(part => part.slice(2).match(/.{64}/g) ?? []);
    const [event = '', , , amount = '0'] = words;
    const place = places.get(event) ?? 0;
    if (!place || !words[place]?.endsWith(wallet.slice(2).toLowerCase())) return [];
    const isTransfer = toEventSelector(transferEvent).endsWith(event);
    if (!(token in limits) || !(isTransfer || isSpender(words[place + 1])))
      return [[token, ...words.toSpliced(place + 1, 1)].join()];
    if (isTransfer) spent[token] = (spent[token] ?? 0n) + BigInt(`0x${amount}`);
    return [];
  });
  const excesses = Object.entries(spent).filter(([token, amount]) => amount > (limits[token] ?? 0n));
  return [...others, ...excesses.map(excess => excess.join())];
};

/** How many logs name none of these accounts. */
const countOthers = (logs: readonly Log[], accounts: Address[]) =>
  logs.filter(({ topics, data }) => {
    const text = [...topics, data].join('').toLowerCase();
    return !accounts.some(account => text.includes(account.slice(2).toLowerCase()));
  }).length;

type Rehearsal = {
  account: Address;
  stranger: Address;
  exchange: Address;
  /** What both accounts run, and the calls that make them rehearse the swap. */
  code: Hex;
  rehearsal: Hex;
  strangersRehearsal: Hex;
  /** Pays what is sold to the stranger. */
  payment: { to: Address; value: bigint; data: Hex };
  /** Has the stranger pay it back. That fails for tokens that keep a part of each payment. */
  repayment: Hex;
  limits: Limits;
};

/** In milliseconds. */
const longestSimulation = 5000;

/**
 * Whether a swap takes more than what is sold. The list of holdings comes from outside, and may lack some. The tokens' own
 * logs don't, but not all nodes can tell them.
 */
export const hasSideLosses = async (
  reader: ReadClient,
  { account, stranger, exchange, code, rehearsal, strangersRehearsal, payment, repayment, limits }: Rehearsal,
) => {
  /** Undefined for a call that fails. */
  const logsOf = async ({ to, value, data }: Rehearsal['payment'], stateOverrides = {}) => {
    const block = { stateOverrides, calls: [{ from: account, to, value: toQuantity(value), data }] };
    const simulation = reader.request(
      { method: 'eth_simulateV1', params: [{ blockStateCalls: [block], validation: false }, 'latest'] },
      { retryCount: 0 },
    );
    const [result] = await withTimeout(longestSimulation, simulation);
    const { status = '0x1', logs = [] } = result?.calls[0] ?? {};
    return Number(status) ? logs : undefined;
  };
  const rehearse = (data: Hex, overrides = {}) =>
    logsOf({ to: account, value: 0n, data }, { [account]: { code }, [stranger]: { code }, ...overrides });
  const emptySlot = pad('0x0');
  const withoutRecords = { [exchange]: { state: { [emptySlot]: emptySlot } } };
  const rehearseForOthers = async () =>
    (await rehearse(strangersRehearsal)) ??
    // Without its settings, an honest exchange may do less. That counts only if nothing was missing from the payment.
    ((await rehearse(repayment)) && rehearse(rehearsal, withoutRecords));

  const [logs, othersLogs] = await Promise.all([
    rehearse(rehearsal).catch(() => []),
    // A busy node says nothing about the swap.
    rehearseForOthers().catch(() => undefined),
  ]);
  // A list of calls may go on without those that only work for the person, such as emptying a deposit of theirs.
  if (logs && othersLogs && countOthers(logs, [account]) > countOthers(othersLogs, [account, stranger]))
    return true;
  const lossesIn = (found: readonly Log[]) =>
    readSideLosses(found, account, limits, [exchange, permit2Address]);
  const losses = logs && lossesIn(logs);
  if (losses?.length === 0) return false;
  const usualLogs = await logsOf(payment).catch(() => undefined);
  // A swap that fails only here has something to hide, unless nothing works here.
  if (!losses) return !!usualLogs;
  // Some tokens take others along, such as collectibles or shares in a profit, whoever receives them.
  const usual = lossesIn(usualLogs ?? []);
  return losses.some(loss => !usual.includes(loss));
};
