/*
 * Runs `checkQuote` on one valid sale and on variations of it. The fixtures agree with each other,
 * and a case replaces only the parts it is about, so a refusal comes from that change. The first
 * table expects no complaint, and the second expects a reason that begins with a given verb.
 */
import type { Address, Hex } from 'viem';
import type { SuccessfulSwapQuote, SwapTokenRecord } from '@/api/records/SwapQuote';
import { ZERO_ADDRESS } from '@/wallet/positions';
import { checkQuote, type SwapIntent } from './checkQuote';
import { permit2Address, permitTypes } from './contracts';
import type { SwapPlan } from './planSwap';

const addressOf = (digit: string): Address => `0x${digit.repeat(40)}`;
const [taker, exchange, stranger, usdc, acorn] = ['1', '2', '3', 'a', 'b'].map(addressOf) as Address[];
const onBase = { chain: 'base', chainId: 8453 };
const dollar: SwapTokenRecord = { ...onBase, address: usdc!, symbol: 'USDC', decimals: 6, price: 1 };
/**
 * It has no decimals, so `checkQuote` falls back to the coin's 18, which `sellsEther` also puts in
 * the intent.
 */
const ether: SwapTokenRecord = { ...onBase, address: ZERO_ADDRESS, symbol: 'ETH' };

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
};
/**
 * The acorn's missing decimals count as 18, as in the intent. The bought amount of 5 is free to
 * vary, because `checkQuote` compares only the sold amount.
 */
const price: SuccessfulSwapQuote['price'] = {
  sell: { token: dollar, amount: '1000000' },
  buy: { token: { ...onBase, address: acorn!, symbol: 'ACORN' }, amount: '5' },
};
const swap = { to: exchange!, data: '0x12345678' as Hex, value: 0n };
/**
 * In seconds, 30 minutes ahead. With its tolerance of 5 minutes `checkQuote` accepts up to 2100
 * seconds, so this 1800 passes and a day more doesn't.
 */
const soon = Math.floor(Date.now() / 1000) + 1800;
/**
 * The spender has to be the swap's target. The nonce and deadline are copied into the permit that
 * `checkQuote` expects, so their values can't cause a mismatch there.
 */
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
/**
 * Only its token is compared with the sale, so another spender and twice the sold units still make
 * a valid case.
 */
const allowance = { token: usdc!, spender: stranger!, units: 2_000_000n };

const sellsEther = {
  intent: { sellToken: ZERO_ADDRESS, sellDecimals: 18 },
  price: { sell: { token: ether, amount: '1000000' } },
};

type Case = {
  price?: Partial<SuccessfulSwapQuote['price']>;
  plan?: Partial<SwapPlan>;
  intent?: Partial<SwapIntent>;
};

/**
 * The merge is shallow: a case that gives `swap`, `permit` or `sell` replaces all of it, which is
 * why the cases spread the original first.
 */
const check = (given: Case) =>
  checkQuote(
    { success: true, route: 'relay', price: { ...price, ...given.price } },
    { swap, ...given.plan },
    { ...intent, ...given.intent },
  );

test.each<[string, Case]>([
  ['a token by permit', { plan: { permit } }],
  ['a token by an approval', { plan: { allowance } }],
  ['the coin itself', { ...sellsEther, plan: { swap: { ...swap, value: 1_000_000n } } }],
])('an honest quote sells %s', (_, given) => {
  expect(check(given)).toBeUndefined();
});

const swapWith = (change: Partial<typeof swap>): Case => ({ plan: { swap: { ...swap, ...change } } });
const permitWith = (change: object): Case => ({ plan: { permit: { ...permit, ...change } } });
const messageWith = (change: object) => permitWith({ message: { ...permit.message, ...change } });

// The checks run in order and the first failure is returned, so each case must pass those before
// its own. A value of 1 fails for USDC, where 0 is due, and for ether, where 1000000 is due. The
// day-long permit has a matching hash and fails only on its deadline. An empty `EIP712Domain`
// replaces the one the library derives from the domain, which changes the hash.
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
  ['approves', 'another token', { plan: { allowance: { ...allowance, token: acorn! } } }],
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
  // An accepted quote gives undefined, which `toMatch` rejects too.
  expect(check(given)).toMatch(new RegExp(`^${verb} `));
});
