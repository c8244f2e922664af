import type { SwapTokenRecord } from '@/api/records/SwapQuote';
import type { WalletPosition } from '@/api/records/Wallet';
import { findChainByKey } from '@/wallet/chains';
import { isSameAddress } from '@/wallet/hex';
import { isNative, ZERO_ADDRESS } from '@/wallet/positions';
import { ETHER_DECIMALS } from '@/wallet/tokenAmounts';

/** What a position and a token of the swap catalogue have in common. */
export type Token = Pick<WalletPosition, 'chain' | 'address' | 'symbol' | 'decimals' | 'price' | 'iconUrl'>;

export const decimalsOf = ({ decimals }: Pick<Token, 'decimals'>) => decimals ?? ETHER_DECIMALS;

/** Undefined on a chain that the wallet can't use. */
export const chainIdOf = ({ chain }: Token) => findChainByKey(chain)?.id;

/** Swap requests name a chain's own coin by the zero address. */
export const swapAddressOf = (token: Token) =>
  token.address && !isNative(token) ? token.address : ZERO_ADDRESS;

export const isEther = ({ symbol }: Token) => symbol?.toUpperCase() === 'ETH';

const isSameToken = (a: Token, b: Token) =>
  a.chain === b.chain && isSameAddress(swapAddressOf(a), swapAddressOf(b));

export const findPosition = (positions: WalletPosition[], token: Token) =>
  positions.find(position => isSameToken(position, token));

export const withoutSellToken = (tokens: SwapTokenRecord[], sold: Token | undefined) =>
  sold
    ? tokens.filter(
        token =>
          !isSameToken(token, sold) && !(token.chain === sold.chain && isEther(token) && isEther(sold)),
      )
    : tokens;

export const searchPositions = (positions: WalletPosition[], search: string) => {
  const wanted = search.toLowerCase();
  return positions.filter(({ symbol, name, address }) =>
    [symbol, name, address].some(field => (field ?? '').toLowerCase().includes(wanted)),
  );
};
