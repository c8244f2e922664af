import type { Address, Hex } from 'viem';
import { toEventSelector } from 'viem/utils';
import { withTimeout } from '@/utilities/withTimeout';
import { toQuantity } from '@/wallet/hex';
import type { ReadClient } from '@/wallet/rpc/clients';

type Log = { address: Address; topics: readonly Hex[]; data: Hex };

/** What tokens log when something leaves a wallet, or may leave it from then on. */
const lossEvents = [
  'Transfer(address,address,uint256)',
  'Approval(address,address,uint256)',
  'ApprovalForAll(address,address,bool)',
  'TransferSingle(address,address,address,uint256,uint256)',
  'TransferBatch(address,address,address,uint256[],uint256[])',
];

/** The recipient is the last address, and the wallet the one before. */
const placeOfWallet = (event: string) => event.split('address').length - 2;

/** What a wallet lost besides the tokens that it trades: the token and the words of each log, without the recipient. */
const readSideLosses = (logs: readonly Log[], wallet: Address, traded: string[]) => {
  const places = new Map(lossEvents.map(event => [toEventSelector(event).slice(2), placeOfWallet(event)]));
  return logs.flatMap(({ address, topics, data }) => {
    const token = address.toLowerCase();
    // Tokens differ in what they index.
    const words = [...topics, data].flatMap(part => part.slice(2).match(/.{64}/g) ?? []);
    const place = places.get(words[0] ?? '') ?? 0;
    const isLoss = place && words[place]?.endsWith(wallet.slice(2).toLowerCase()) && !traded.includes(token);
    return isLoss ? [[token, ...words.toSpliced(place + 1, 1)].join()] : [];
  });
};

type Rehearsal = {
  account: Address;
  /** What the account runs, and the call that makes it rehearse the swap. */
  code: Hex;
  rehearsal: Hex;
  /** Pays what is sold to somebody else. */
  payment: { to: Address; value: bigint; data: Hex };
  traded: string[];
};

/** In milliseconds. */
const longestSimulation = 5000;

/**
 * Whether a swap takes more than what is sold. The list of holdings comes from outside, and may lack some. The tokens' own
 * logs don't, but not all nodes can tell them.
 */
export const hasSideLosses = async (
  reader: ReadClient,
  { account, code, rehearsal, payment, traded }: Rehearsal,
) => {
  /** Undefined for a call that fails. */
  const lossesOf = async ({ to, value, data }: Rehearsal['payment'], stateOverrides = {}) => {
    const block = { stateOverrides, calls: [{ from: account, to, value: toQuantity(value), data }] };
    const simulation = reader.request(
      { method: 'eth_simulateV1', params: [{ blockStateCalls: [block], validation: false }, 'latest'] },
      { retryCount: 0 },
    );
    const [result] = await withTimeout(longestSimulation, simulation);
    const { status = '0x1', logs = [] } = result?.calls[0] ?? {};
    return Number(status) ? readSideLosses(logs, account, traded) : undefined;
  };

  const swap = { to: account, value: 0n, data: rehearsal };
  const losses = await lossesOf(swap, { [account]: { code } }).catch(() => []);
  if (losses?.length === 0) return false;
  const usual = await lossesOf(payment).catch(() => undefined);
  // A swap that fails only here has something to hide, unless nothing works here.
  if (!losses) return !!usual;
  // Some tokens take others along, such as collectibles or shares in a profit, whoever receives them.
  return losses.some(loss => !usual?.includes(loss));
};
