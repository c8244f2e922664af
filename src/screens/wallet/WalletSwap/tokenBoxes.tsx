import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import type { SwapTokenRecord } from '@/api/records/SwapQuote';
import type { WalletPosition } from '@/api/records/Wallet';
import { Press } from '@/components/buttons/Press';
import { type GlyphProps, Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { CircleIconBadge } from '@/components/wallet/CircleIconBadge';
import { FungibleTokenIcon } from '@/components/wallet/FungibleTokenIcon';
import { RepeatIcon } from '@/components/wallet/icons';
import { WholeAddress } from '@/components/wallet/review/reviewParts';
import { TokenInputValue } from '@/components/wallet/TokenInputValue';
import { useIsShortScreen } from '@/components/wallet/useIsShortScreen';
import { Box } from '@/platform/Box';
import { formatDecimal } from '@/utilities/dollars';
import { ZERO_ADDRESS } from '@/wallet/positions';
import { formatTokenQuantity } from '@/wallet/tokenAmounts';
import { parseTokenAmount } from './swapFigures';
import { decimalsOf, findPosition, type Token } from './tokens';

const toggleSize = 36;

const PlusIcon = (props: GlyphProps) => <Octicons name="plus" {...props} />;

const TokenPill = ({ token }: { token?: Token }) => {
  const { colors } = useTheme();
  return (
    <Box style={[styles.pill, { backgroundColor: colors.bgDefault }]}>
      {token ? (
        <FungibleTokenIcon
          iconUrl={token.iconUrl}
          chain={token.chain}
          symbol={token.symbol}
          diameter={26}
          chainImageSize={11}
        />
      ) : (
        <CircleIconBadge Icon={PlusIcon} size="28" variant="lightPurple" />
      )}
      <Text2 weight="semibold" numberOfLines={1} style={styles.symbol}>
        {token ? token.symbol : 'Select'}
      </Text2>
    </Box>
  );
};

const SelectTokenPill = ({ side, token, onPress }: { side: string; token?: Token; onPress: () => void }) => (
  <Press
    withHaptic
    accessibilityLabel={`${side}: ${token ? (token.symbol ?? '?') : 'Select'}`}
    onPress={onPress}
  >
    <TokenPill token={token} />
  </Press>
);

type BoxProps = PropsWithChildren<{
  label: string;
  amount: ReactNode;
  pill: ReactNode;
  note?: ReactNode;
  balance?: string;
}>;

/** The last row keeps its height while empty, so that choosing a token moves nothing. */
const TokenBox = ({ label, amount, pill, note, balance, children }: BoxProps) => {
  const { colors } = useTheme();
  const isShort = useIsShortScreen();
  return (
    <Box style={[styles.box, isShort && styles.tight, { backgroundColor: colors.bgElevated }]}>
      <Text2 size="sm" weight="semibold" color="muted">
        {label}
      </Text2>
      <Box style={styles.row}>
        {amount}
        <Box style={styles.token}>{pill}</Box>
      </Box>
      <Box style={styles.row}>
        {note}
        <Text2 size="sm" color="muted" numberOfLines={1} style={styles.balance}>
          {balance}
        </Text2>
      </Box>
      {children}
    </Box>
  );
};

const Note = ({ text, color = 'muted' }: { text: string; color?: 'muted' | 'danger' }) => (
  <Text2 size="sm" color={color} numberOfLines={1} style={styles.note}>
    {text}
  </Text2>
);

const formatBalance = (token: Token, position: WalletPosition | undefined) =>
  `${formatTokenQuantity({ quantity: position?.quantity.int ?? 0n, decimals: decimalsOf(token) })} ${token.symbol ?? ''}`;

type SellProps = {
  value: string;
  token?: WalletPosition;
  insufficientBalance: boolean;
  onPressSelectToken: () => void;
};

export const SellTokenInput = ({ value, token, insufficientBalance, onPressSelectToken }: SellProps) => (
  <TokenBox
    label="You Pay"
    amount={
      <TokenInputValue value={value} placeholder="0" token={token} cursor disabled={insufficientBalance} />
    }
    pill={<SelectTokenPill side="You Pay" token={token} onPress={onPressSelectToken} />}
    note={
      token &&
      (insufficientBalance ? (
        <Note color="danger" text={`Not enough ${token.symbol ?? ''}`} />
      ) : (
        !!value && <Note text={formatDecimal(Number(value) * (token.price ?? 0))} />
      ))
    }
    balance={token && formatBalance(token, token)}
  />
);

type BuyProps = {
  /** In the token's smallest unit. */
  value?: string;
  price?: number;
  token?: SwapTokenRecord;
  positions: WalletPosition[];
  onPressSelectToken: () => void;
};

export const BuyTokenInput = ({ value, price, token, positions, onPressSelectToken }: BuyProps) => {
  const dollars = token ? parseTokenAmount(token, value) * (price ?? 0) : 0;
  return (
    <TokenBox
      label="You Receive"
      amount={<TokenInputValue value={value} placeholder="0" token={token} convert />}
      pill={<SelectTokenPill side="You Receive" token={token} onPress={onPressSelectToken} />}
      note={dollars > 0 && <Note text={formatDecimal(dollars)} />}
      balance={token && formatBalance(token, findPosition(positions, token))}
    />
  );
};

type PositionProps = {
  label: string;
  token: SwapTokenRecord;
  amount: string;
  value: number;
  /** Of the token's contract. Anybody can give a token the name and the picture of another, and look-alike ends. */
  address?: string;
};

/** One side of a swap under review. */
export const SwapTokenPosition = ({ label, token, amount, value, address }: PositionProps) => {
  const contract = address === ZERO_ADDRESS ? undefined : address;
  return (
    <TokenBox
      label={label}
      amount={<TokenInputValue value={amount} placeholder="0" token={token} />}
      pill={<TokenPill token={token} />}
      note={<Note text={formatDecimal(value)} />}
      balance={contract && 'Contract'}
    >
      {contract && (
        <Box style={styles.contract}>
          <WholeAddress address={contract} />
        </Box>
      )}
    </TokenBox>
  );
};

/** The gap between the two boxes, with the round control that lies over both. Only a picture without `onPress`. */
export const OrderToggle = ({ onPress }: { onPress?: () => void }) => {
  const { colors } = useTheme();
  const disc = (
    <Box style={[styles.toggle, { backgroundColor: colors.actionSecondary, borderColor: colors.bgAppStart }]}>
      <RepeatIcon size={16} color={colors.textLink} />
    </Box>
  );
  return (
    <Box style={styles.seam}>
      {onPress ? (
        <Press withHaptic accessibilityLabel="Reverse tokens" onPress={onPress}>
          {disc}
        </Press>
      ) : (
        disc
      )}
    </Box>
  );
};

const styles = StyleSheet.create({
  box: { paddingHorizontal: sizes.s4, paddingVertical: sizes.s3, borderRadius: 16 },
  tight: { paddingVertical: 6 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: sizes.s2,
    minHeight: 20,
    marginTop: 2,
  },
  note: { flexShrink: 1 },
  balance: { flexShrink: 1, marginLeft: 'auto' },
  contract: { alignItems: 'flex-end' },
  // On a narrow phone, a long symbol is cut off before an amount wraps.
  token: { flexShrink: 1000, minWidth: 76 },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s2,
    height: 40,
    paddingLeft: 6,
    paddingRight: sizes.s3,
    borderRadius: 20,
  },
  symbol: { maxWidth: 120, flexShrink: 1 },
  seam: { alignSelf: 'center', marginVertical: (sizes.s1 - toggleSize) / 2, zIndex: 1 },
  toggle: {
    width: toggleSize,
    height: toggleSize,
    borderRadius: toggleSize / 2,
    borderWidth: 3,
    alignItems: 'center',
    justifyContent: 'center',
    transform: [{ rotate: '-90deg' }],
  },
});
