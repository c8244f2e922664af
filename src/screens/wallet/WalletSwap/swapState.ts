import type { SuccessfulSwapQuote, SwapTokenRecord } from '@/api/records/SwapQuote';
import type { WalletPosition } from '@/api/records/Wallet';
import { chainIdOf, findPosition, isEther, swapAddressOf } from './tokens';

export type SwapFormState = {
  step: 'Landing' | 'Review';
  positions: WalletPosition[];
  sell?: WalletPosition;
  /** In whole tokens, as typed. */
  sellAmount: string;
  buy?: SwapTokenRecord;
  /** The indicative price with which the form was left. */
  price?: SuccessfulSwapQuote;
};

export type SwapAction =
  | { type: 'SetStep'; step: SwapFormState['step'] }
  | { type: 'SetSell'; sell: WalletPosition }
  | { type: 'SetBuy'; buy: SwapTokenRecord }
  | { type: 'SetPrice'; price: SuccessfulSwapQuote }
  | { type: 'SetSellAmount'; sellAmount: string }
  | { type: 'SetPositions'; positions: WalletPosition[] }
  | { type: 'Reverse' };

const defaultSell = (positions: WalletPosition[]) => positions.find(isEther) ?? positions[0];

export const initialSwapState = (positions: WalletPosition[]): SwapFormState => ({
  step: 'Landing',
  positions,
  sell: defaultSell(positions),
  sellAmount: '',
});

/** The wallet's holding of a token, which is empty if it has none. */
const holdingOf = (
  positions: WalletPosition[],
  token: Omit<WalletPosition, 'id' | 'quantity'>,
): WalletPosition =>
  findPosition(positions, token) ?? { ...token, id: 'sell-token', quantity: { float: 0, int: '0' } };

const reverseSides = (state: SwapFormState): SwapFormState => {
  const { positions, sell, buy } = state;
  const chainId = sell && chainIdOf(sell);
  if (!sell || !buy || !chainId) return state;
  return {
    ...state,
    price: undefined,
    sell: holdingOf(positions, buy),
    buy: { ...sell, symbol: sell.symbol ?? '', chainId, address: swapAddressOf(sell) },
    sellAmount: '',
  };
};

export const swapReducer = (state: SwapFormState, action: SwapAction): SwapFormState => {
  switch (action.type) {
    case 'SetStep':
      return { ...state, step: action.step };
    case 'SetSell':
      return { ...state, sell: action.sell };
    case 'SetBuy':
      return { ...state, buy: action.buy };
    case 'SetPrice':
      return { ...state, price: action.price };
    case 'SetSellAmount':
      return { ...state, sellAmount: action.sellAmount };
    case 'SetPositions': {
      const { positions } = action;
      return {
        ...state,
        positions,
        sell: state.sell ? holdingOf(positions, state.sell) : defaultSell(positions),
      };
    }
    case 'Reverse':
      return reverseSides(state);
  }
};
