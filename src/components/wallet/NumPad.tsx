/*
 * Draws a twelve-key pad for typing an amount and turns each press into a proposed next text. It
 * keeps no amount of its own: a press reads the caller's current text from a shared ref, has the
 * next text worked out by nextAmountText and hands it to onChange. The caller must store that text
 * and pass it back as value, or the next press starts from the old one.
 */
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { Press } from '@/components/buttons/Press';
import { useHaptics } from '@/components/buttons/useHaptics';
import { usePressScale } from '@/components/buttons/usePressScale';
import { Text2 } from '@/components/text/Text2';
import { ClearOfToasts } from '@/components/toasts/ClearOfToasts';
import { quickTap } from '@/platform/quickTap';
import { useLatest } from '@/utilities/hooks';
import { type NumPadKey, nextAmountText } from '@/wallet/amountText';
import { BackspaceIcon } from './icons';
import { useIsShortScreen } from './useIsShortScreen';

/**
 * The order is the layout. Each key is a third of the pad wide, so the wrapping row breaks into
 * four lines of three, with del at the bottom right.
 */
const keys: NumPadKey[] = ['1', '2', '3', '4', '5', '6', '7', '8', '9', '.', '0', 'del'];

/**
 * Spoken names for the keys whose symbol reads badly aloud. A digit has no entry and is announced
 * as itself.
 */
const labels: Partial<Record<NumPadKey, string>> = { '.': 'Decimal point', del: 'Delete' };

type KeyProps = { symbol: NumPadKey; onPress: (symbol: NumPadKey) => void; onLongPress?: () => void };

const NumPadButton = ({ symbol, onPress, onLongPress }: KeyProps) => {
  const { scaled, pressProps } = usePressScale(0.9);
  return (
    <Press
      {...pressProps}
      {...quickTap(pressProps)}
      withHaptic
      accessibilityLabel={labels[symbol] ?? symbol}
      style={styles.key}
      onPress={() => onPress(symbol)}
      onLongPress={onLongPress}
    >
      <Animated.View style={scaled}>
        {symbol === 'del' ? (
          <BackspaceIcon />
        ) : (
          <Text2 size="2xl" weight="semibold" selectable={false}>
            {symbol}
          </Text2>
        )}
      </Animated.View>
    </Press>
  );
};

type NumPadProps = { value: string; maxDecimals?: number; onChange: (next: string) => void };

const Keys = ({ latest }: { latest: { current: NumPadProps } }) => {
  const { triggerImpactAsync } = useHaptics();
  const isShort = useIsShortScreen();
  // Reads the ref at press time, not at render, because these keys may have been rendered with an
  // older amount. An undefined result means that the key changes nothing, so the caller isn't
  // told.
  const press = (key: NumPadKey) => {
    const { value, maxDecimals, onChange } = latest.current;
    const next = nextAmountText(value, key, maxDecimals);
    if (next !== undefined) onChange(next);
  };
  // Runs on a long press of del. It skips nextAmountText and proposes '0', not an empty text.
  const clear = () => {
    void triggerImpactAsync();
    latest.current.onChange('0');
  };
  return (
    <View style={[styles.pad, !isShort && styles.spaced]}>
      <ClearOfToasts />
      {keys.map(key => (
        <NumPadButton
          key={key}
          symbol={key}
          onPress={press}
          onLongPress={key === 'del' ? clear : undefined}
        />
      ))}
    </View>
  );
};

/** Proposes the next amount text; the caller owns it. The keys read it through a ref, so typing renders none. */
export const NumPad = (props: NumPadProps) => {
  const latest = useLatest(props);
  return <Keys latest={latest} />;
};

const styles = StyleSheet.create({
  pad: { flexDirection: 'row', flexWrap: 'wrap' },
  spaced: { rowGap: 6 },
  key: { width: '33.33%', height: 44, alignItems: 'center', justifyContent: 'center' },
});
