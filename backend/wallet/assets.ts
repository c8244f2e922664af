import { type Address, formatUnits, keccak256, toHex, zeroAddress } from 'viem';
import { EIP7528_NATIVE_ASSET_ADDRESS } from '@/api/records/TokenInfo';
import { findChainById } from '@/wallet/chains';
import { mediaUrl } from '../pictures/media';
import { lower } from './chains/contracts';

/** A coin or token, with what a market data service knows about it. Balances are on the chains. */
export type Asset = {
  chainId: number;
  /** The zero address for a chain's own coin. */
  address: Address;
  symbol: string;
  name: string;
  /** The contract has 18 when the data service doesn't know. */
  decimals?: number;
  /** In dollars. */
  price?: number;
  iconUrl?: string;
  market?: { supply: number; circulating: number; liquidity: number; h6: number; h24: number };
  /** A username. */
  creator?: string;
};

export const base = 8453;
export const ethereum = 1;

/** An address that nobody has the key of. */
export const addressNamed = (name: string) => keccak256(toHex(name)).slice(0, 42) as Address;

export const ether: Asset = {
  chainId: ethereum,
  address: zeroAddress,
  symbol: 'ETH',
  name: 'Ether',
  decimals: 18,
  price: 3200,
  iconUrl: mediaUrl('token-eth.svg'),
};

const etherChains = [base, ethereum, 10, 42161, 7777777, 2741, 11155111, 11155420, 84532, 421614];

const coins: Asset[] = [
  ...etherChains.map(chainId => ({ ...ether, chainId })),
  { chainId: 100, symbol: 'xDAI', name: 'xDAI', price: 1 },
  { chainId: 137, symbol: 'POL', name: 'POL', price: 0.45 },
  { chainId: 666666666, symbol: 'DEGEN', name: 'Degen', price: 0.008 },
].map(coin => ({ ...coin, address: zeroAddress, decimals: 18 }));

const dollarOn = (chainId: number, address: Address, supply: number): Asset => ({
  chainId,
  address,
  symbol: 'USDC',
  name: 'USD Coin',
  decimals: 6,
  price: 1,
  iconUrl: mediaUrl('token-usdc.svg'),
  market: { supply, circulating: supply, liquidity: supply / 50, h6: 0, h24: 0.01 },
});

export const usdc = dollarOn(base, '0x833589fcd6edb6e08f4c7c32d4f71b54bda02913', 3_400_000_000);

export const acorn: Asset = {
  chainId: base,
  address: '0x5eed0ac0125eed0ac0125eed0ac0125eed0ac012',
  symbol: 'ACORN',
  name: 'Tree House Acorn',
  decimals: 18,
  price: 0.042,
  iconUrl: mediaUrl('channel-growers.jpg'),
  market: { supply: 10_000_000, circulating: 6_500_000, liquidity: 48_200, h6: 12.4, h24: -3.2 },
  creator: 'tove',
};

/** Tickers aren't unique, and a popular one attracts copies. */
const acornCopy = (chainId: number, name: string, price?: number): Asset => ({
  chainId,
  address: addressNamed(name),
  symbol: 'ACORN',
  name,
  decimals: 18,
  price,
  market: price
    ? { supply: 1_000_000, circulating: 800_000, liquidity: 2_100, h6: -8.1, h24: -21 }
    : undefined,
});

export const unpricedToken: Asset = {
  chainId: base,
  address: addressNamed('Moss'),
  symbol: 'MOSS',
  name: 'Moss',
  decimals: 18,
  iconUrl: mediaUrl('moss.jpg'),
};

export const tokenWithoutDecimals: Asset = {
  chainId: base,
  address: addressNamed('Tidepool'),
  symbol: 'TIDE',
  name: 'Tidepool',
  price: 1.85,
  iconUrl: mediaUrl('app-tidepool.jpg'),
  market: { supply: 21_000_000, circulating: 9_200_000, liquidity: 1_240_000, h6: -1.7, h24: 4.6 },
};

export const assets: Asset[] = [
  ...coins,
  usdc,
  dollarOn(ethereum, '0xa0b86991c6218b36c1d19d4a2e9eb0ce3606eb48', 34_000_000_000),
  dollarOn(10, '0x0b2c639c533813f4aa9d7837caf62653d097ff85', 210_000_000),
  dollarOn(42161, '0xaf88d065e77c8cc2239327c5edb3a432268e5831', 1_900_000_000),
  dollarOn(137, '0x3c499c542cef5e3811e1192ce70d8cc03d5c3359', 640_000_000),
  acornCopy(base, 'Acorn Classic'),
  acornCopy(7777777, 'Golden Acorn', 0.011),
  acorn,
  acornCopy(base, 'Baby Acorn', 0.0009),
  acornCopy(10, 'Acorn Finance', 0.035),
  unpricedToken,
  tokenWithoutDecimals,
];

export const collections = [
  { name: 'Field Notes', floor: 14.5, pictures: ['ridge-dawn', 'lighthouse', 'pines-fog', 'lake-blue'] },
  { name: 'Hundred Tiles', floor: 0.8, pictures: ['tiles', 'contours', 'oranges', 'tomatoes', 'moss'] },
].map(({ pictures, ...collection }) => ({
  ...collection,
  chainId: base,
  address: addressNamed(collection.name),
  pictures: pictures.map(name => mediaUrl(`${name}.jpg`)),
}));

export const chainIds = coins.map(({ chainId }) => chainId);

export const chainKeyOf = (chainId: number) => findChainById(chainId)?.key ?? String(chainId);

export const assetsOn = (chainId: number) => assets.filter(asset => asset.chainId === chainId);

export const isCoin = ({ address }: Asset) => address === zeroAddress;

/** A chain's own coin answers to both of its conventional addresses. */
export const findAsset = (chainId: number, address: string) => {
  const wanted = lower(address) === lower(EIP7528_NATIVE_ASSET_ADDRESS) ? zeroAddress : lower(address);
  return assetsOn(chainId).find(asset => asset.address === wanted);
};

export const coinOf = (chainId: number) => findAsset(chainId, zeroAddress);

/** In whole tokens, as decimal text. */
export const amountOf = ({ decimals = 18 }: Asset, units: bigint) => formatUnits(units, decimals);

export const dollarsOf = (asset: Asset, units: bigint) =>
  asset.price === undefined ? undefined : Number(amountOf(asset, units)) * asset.price;
