import type { Address, Hex } from 'viem';
import { toEventSelector } from 'viem/utils';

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
export const readSideLosses = (logs: readonly Log[], wallet: Address, traded: string[]) => {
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
