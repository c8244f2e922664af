/*
 * Lets the user enter how much of a token to send, in tokens or in dollars. A single state entry
 * holds the typed text, the quantity it stands for and the denomination. The number pad, the Max
 * button and the denomination toggle each replace that entry as a whole, so its parts change
 * together. Only the quantity leaves the screen, and the button that hands it over works for an
 * amount above zero and within the balance.
 */
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { WalletPosition } from '@/api/records/Wallet';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { SteadyScrollView } from '@/components/layout/SteadyScrollView';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { CircleIconBadge } from '@/components/wallet/CircleIconBadge';
import { FungibleTokenIcon } from '@/components/wallet/FungibleTokenIcon';
import { RepeatIcon } from '@/components/wallet/icons';
import { NumPad } from '@/components/wallet/NumPad';
import { Box } from '@/platform/Box';
import { formatDecimal } from '@/utilities/dollars';
import { useStableHandler } from '@/utilities/hooks';
import { formatNumPadValue } from '@/wallet/amountText';
import { formatTokenQuantity } from '@/wallet/tokenAmounts';
import { dollarsOf, emptyEntry, entryOf, switchDenomination, unitsOf, withText } from './amountEntry';
import { LargeAmount } from './LargeAmount';

/**
 * The balance is described in the denomination being typed, and the toggle in the opposite one.
 * While dollars are entered, the toggle therefore shows the matching number of tokens.
 */
const describe = (position: WalletPosition, quantity: bigint, inDollars: boolean, label: string) => {
  const units = unitsOf(position);
  return inDollars
    ? formatDecimal(dollarsOf(quantity, units))
    : `${formatTokenQuantity({ quantity, ...units })} ${label}`;
};

type HoldingProps = {
  position: WalletPosition;
  inDollars: boolean;
  clear: () => void;
  selectMax: () => void;
};

/**
 * A balance that is too long is cut at its head, so the unit and the word after it stay visible.
 * Pressing the icon or the texts gives up this token, while the Max button beside them is a press
 * target of its own.
 */
const Holding = ({ position, inDollars, clear, selectMax }: HoldingProps) => {
  const { atoms } = useTheme();
  const { iconUrl, chain, symbol, name, quantity } = position;
  return (
    <Box style={[styles.holding, atoms.borderT, atoms.borderB]}>
      <Press withHaptic accessibilityHint="Choose another token" onPress={clear} style={styles.token}>
        <FungibleTokenIcon iconUrl={iconUrl} chain={chain} symbol={symbol} diameter={48} />
        <Box style={atoms.flex1}>
          <Text2 weight="medium" numberOfLines={1}>
            {name ?? '?'}
          </Text2>
          <Text2 size="sm" color="muted" numberOfLines={1} ellipsizeMode="head">
            {`${describe(position, BigInt(quantity.int), inDollars, symbol ?? 'tokens')} available`}
          </Text2>
        </Box>
      </Press>
      <ButtonV2 title="Max" variant="secondary" height="sm" onPress={selectMax} />
    </Box>
  );
};

const DenominationToggleIcon = () => (
  <CircleIconBadge Icon={RepeatIcon} size="20" variant="secondary" style={styles.turned} />
);

type Props = { position: WalletPosition; selectQuantity: (quantity: bigint) => void; clear: () => void };

export const WalletSendEnterAmount = ({ position, selectQuantity, clear }: Props) => {
  const { trackEvent } = useAnalytics();
  const units = unitsOf(position);
  // The initializer runs on mount only, so a refreshed position doesn't wipe what has been typed.
  const [entry, setEntry] = useState(() => emptyEntry(units));
  const { text, quantity } = entry;
  const inDollars = entry.denomination === 'usd';
  const label = position.symbol ?? position.name ?? 'tokens';
  // Both sides are bigints in the token's smallest unit, so the comparison is exact: a balance of
  // 1000000 admits 1000000 but not 1000001.
  const isOverBalance = quantity > BigInt(position.quantity.int);
  // A quantity of 0n is falsy, which covers both an untouched entry and a typed zero.
  const nextStep = quantity ? 'Review' : 'Enter amount';

  // Follows each commit, so it always reviews the amount that is shown.
  const review = useStableHandler(() => selectQuantity(quantity));
  // Starts from the exact balance, not from a displayed figure that may be rounded, and keeps the
  // current denomination.
  const selectMax = () => {
    trackEvent(SharedAmpEvent.PressQuickSwapSelectorPct, { pct: 100 });
    setEntry(({ denomination }) => entryOf(BigInt(position.quantity.int), denomination, units));
  };

  // Without a price there is no dollar value to switch to, so the toggle is disabled and loses its
  // icon. The non-breaking space holds the height of the warning line, which keeps the layout from
  // jumping when the warning appears. The number pad allows two decimals for dollars and as many
  // as the token has otherwise, so with 6 decimals a seventh can't be meant.
  return (
    <>
      <SteadyScrollView contentContainerStyle={styles.page} bounces={false}>
        <Box style={styles.amount}>
          <LargeAmount
            prefix={inDollars ? '$' : ''}
            amount={formatNumPadValue(text)}
            unit={inDollars ? undefined : label}
          />
          <Press
            withHaptic
            accessibilityLabel={`${describe(position, quantity, !inDollars, label)}, enter in ${inDollars ? label : 'dollars'}`}
            hitSlop={hitSlop}
            disabled={!units.price}
            onPress={() => setEntry(current => switchDenomination(current, units))}
            style={styles.other}
          >
            <Text2 color="muted">{describe(position, quantity, !inDollars, label)}</Text2>
            {!!units.price && <DenominationToggleIcon />}
          </Press>
          <Text2 size="sm" color="danger" aria-live="polite">
            {isOverBalance ? 'Insufficient balance' : '\u00a0'}
          </Text2>
        </Box>
        <Holding position={position} inDollars={inDollars} clear={clear} selectMax={selectMax} />
      </SteadyScrollView>
      <Box style={styles.controls}>
        <NumPad
          value={text}
          maxDecimals={inDollars ? 2 : units.decimals}
          onChange={next => setEntry(current => withText(current, next, units))}
        />
        <ButtonV2
          title={isOverBalance ? 'Insufficient balance' : nextStep}
          variant={isOverBalance ? 'destructive' : 'primary'}
          textSize="lg"
          disabled={isOverBalance || !quantity}
          onPress={review}
        />
      </Box>
    </>
  );
};

/**
 * The page and the amount both grow, so spare height goes to the amount and the holding sits at
 * the bottom. On a short screen the page scrolls, while the number pad and button stay outside the
 * scroll view.
 */
const styles = StyleSheet.create({
  page: { flexGrow: 1, paddingHorizontal: sizes.s4 },
  controls: { padding: sizes.s4, paddingTop: sizes.s1, gap: sizes.s1 },
  amount: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: sizes.s1 },
  other: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
  turned: { transform: [{ rotate: '90deg' }] },
  holding: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3 },
  token: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: sizes.s3, minHeight: 68 },
});
