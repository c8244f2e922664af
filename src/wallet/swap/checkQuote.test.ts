import { type Address, encodeFunctionData, erc20Abi, erc721Abi, type Hex, parseAbi } from 'viem';
import type { SuccessfulSwapQuote, SwapTokenRecord } from '@/api/records/SwapQuote';
import { ZERO_ADDRESS } from '@/wallet/positions';
import { checkQuote, type SwapIntent } from './checkQuote';
import { permit2Address, permitTypes } from './contracts';
import type { SwapPlan } from './planSwap';

const addressOf = (digit: string): Address => `0x${digit.repeat(40)}`;
const [taker, exchange, stranger, usdc, acorn] = ['1', '2', '3', 'a', 'b'].map(addressOf) as Address[];
const onBase = { chain: 'base', chainId: 8453 };
const dollar: SwapTokenRecord = { ...onBase, address: usdc!, symbol: 'USDC', decimals: 6, price: 1 };
const ether: SwapTokenRecord = { ...onBase, address: ZERO_ADDRESS, symbol: 'ETH' };

const approve = (spender: Address, amount: bigint) =>
  encodeFunctionData({ abi: erc20Abi, functionName: 'approve', args: [spender, amount] });
const transfer = encodeFunctionData({ abi: erc20Abi, functionName: 'transfer', args: [stranger!, 1n] });
const giveCollectible = encodeFunctionData({
  abi: erc721Abi,
  functionName: 'safeTransferFrom',
  args: [taker!, stranger!, 1n],
});
const multicall = (...calls: Hex[]) =>
  encodeFunctionData({ abi: parseAbi(['function multicall(bytes[])']), args: [calls] });

/** Sells 1 USDC for acorns. */
const intent: SwapIntent = {
  fees: { maxFeePerGas: 3n, maxPriorityFeePerGas: 1n },
  taker: taker!,
  sellChainId: 8453,
  sellToken: usdc!,
  sellAmount: '1000000',
  sellDecimals: 6,
  buyChainId: 8453,
  buyToken: acorn!,
  buyDecimals: 18,
  holdings: [],
};
const price: SuccessfulSwapQuote['price'] = {
  sell: { token: dollar, amount: '1000000' },
  buy: { token: { ...onBase, address: acorn!, symbol: 'ACORN' }, amount: '5' },
};
const swap = { to: exchange!, data: '0x12345678' as Hex, value: 0n };
const soon = Math.floor(Date.now() / 1000) + 1800;
const permit = {
  domain: { name: 'Permit2', chainId: 8453, verifyingContract: permit2Address },
  types: permitTypes as never,
  primaryType: 'PermitTransferFrom',
  message: {
    permitted: { token: usdc, amount: '1000000' },
    spender: exchange,
    nonce: '7',
    deadline: String(soon),
  },
};
const approval = { to: usdc!, data: approve(exchange!, 1_000_000n), value: 0n };

const sellsEther = {
  intent: { sellToken: ZERO_ADDRESS, sellDecimals: 18 },
  price: { sell: { token: ether, amount: '1000000' } },
};

type Case = {
  price?: Partial<SuccessfulSwapQuote['price']>;
  plan?: Partial<SwapPlan>;
  intent?: Partial<SwapIntent>;
};

const check = (given: Case) =>
  checkQuote(
    { success: true, route: 'relay', price: { ...price, ...given.price } },
    { swap, ...given.plan },
    { ...intent, ...given.intent },
  );

test.each<[string, Case]>([
  ['a token by permit', { plan: { permit } }],
  ['a token by an exact approval', { plan: { approval } }],
  ['the coin itself', { ...sellsEther, plan: { swap: { ...swap, value: 1_000_000n } } }],
  ['through a router', { plan: { swap: { ...swap, data: multicall('0x12345678', '0x87654321') } } }],
])('an honest quote sells %s', (_, given) => {
  expect(check(given)).toBeUndefined();
});

const swapWith = (change: Partial<typeof swap>): Case => ({ plan: { swap: { ...swap, ...change } } });
const permitWith = (change: object): Case => ({ plan: { permit: { ...permit, ...change } } });
const messageWith = (change: object) => permitWith({ message: { ...permit.message, ...change } });
const approvalWith = (change: object): Case => ({ plan: { approval: { ...approval, ...change } } });

test.each<[string, string, Case]>([
  ['sells', 'another amount', { price: { sell: { token: dollar, amount: '250000000' } } }],
  [
    'sells',
    'the same digits of more',
    { price: { sell: { ...price.sell, token: { ...dollar, decimals: 8 } } } },
  ],
  [
    'sells',
    'on another chain',
    { price: { sell: { ...price.sell, token: { ...dollar, chain: 'ethereum' } } } },
  ],
  [
    'buys',
    'a namesake',
    { price: { buy: { ...price.buy, token: { ...price.buy.token, address: stranger! } } } },
  ],
  [
    'buys',
    'fewer than it seems',
    { price: { buy: { ...price.buy, token: { ...price.buy.token, decimals: 6 } } } },
  ],
  ['pays', 'coins for a token', swapWith({ value: 1n })],
  ['pays', 'more coins', { ...sellsEther, ...swapWith({ value: 10n ** 18n }) }],
  ['pays', 'fewer coins', { ...sellsEther, ...swapWith({ value: 1n }) }],
  ['moves', 'a plain transfer', swapWith({ to: usdc!, data: transfer })],
  ['moves', 'an approval in place of the swap', swapWith({ to: usdc!, data: approve(stranger!, 1n) })],
  ['moves', 'a collectible whose receiver pays', swapWith({ to: acorn!, data: giveCollectible })],
  ['moves', 'the same inside a list', swapWith({ data: multicall('0x12345678', giveCollectible) })],
  ['moves', 'the same two lists deep', swapWith({ data: multicall(multicall(giveCollectible)) })],
  ['moves', 'an allowance within Permit2', swapWith({ to: permit2Address.toLowerCase() as Address })],
  ['approves', 'a stranger', approvalWith({ data: approve(stranger!, 1_000_000n) })],
  ['approves', 'any amount', approvalWith({ data: approve(exchange!, 2n ** 256n - 1n) })],
  ['approves', 'another token', approvalWith({ to: acorn! })],
  ['approves', 'a transfer', approvalWith({ data: transfer })],
  ['approves', 'with coins', approvalWith({ value: 1n })],
  ['permits', 'more', messageWith({ permitted: { token: usdc, amount: '250000000' } })],
  ['permits', 'another token', messageWith({ permitted: { token: acorn, amount: '1000000' } })],
  ['permits', 'for a day', messageWith({ deadline: String(soon + 86_400) })],
  ['permits', 'a stranger', messageWith({ spender: stranger })],
  ['permits', 'on another chain', permitWith({ domain: { ...permit.domain, chainId: 1 } })],
  [
    'permits',
    "in the token's own name",
    permitWith({ domain: { ...permit.domain, verifyingContract: usdc } }),
  ],
  ['permits', 'with other types', permitWith({ types: { ...permitTypes, EIP712Domain: [] } })],
])('a quote that %s %s is refused', (verb, _, given) => {
  expect(check(given)).toMatch(new RegExp(`^${verb} `));
});
