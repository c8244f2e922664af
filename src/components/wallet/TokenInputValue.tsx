/*
 * Shows one amount, right-aligned, with an optional blinking cursor. The value is either a typed
 * text or an integer quantity, and convert picks the formatter to match. The formatted text, or
 * the placeholder when there is no value, then decides the font size by its length.
 */
import { StyleSheet } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { BlinkingView } from '@/platform/BlinkingView';
import { Box } from '@/platform/Box';
import { formatNumPadValue } from '@/wallet/amountText';
import { ETHER_DECIMALS, formatTokenFloat, tokenQuantityToFloat } from '@/wallet/tokenAmounts';

const BlinkingCursor = () => {
  const { colors } = useTheme();
  return <BlinkingView style={[styles.cursor, { backgroundColor: colors.textFaint }]} />;
};

/**
 * Rounds to a whole number from 1000 up. With 6 decimals, '1234567890' is 1234.56789 and goes to
 * the formatter as 1235, while '999990000' stays 999.99.
 */
const formatConverted = (quantity: string, decimals = ETHER_DECIMALS) => {
  const amount = tokenQuantityToFloat({ quantity, decimals });
  return formatTokenFloat(amount >= 1000 ? Math.round(amount) : amount);
};

/** Fits beside a token on a narrow phone. */
const sizeFor = ({ length }: string) => {
  // Counts every character of the shown text, separators included: '12345.6789' has 10 and gets
  // 2xl, and one more digit drops it to xl.
  if (length <= 8) return '3xl';
  if (length <= 10) return '2xl';
  return length <= 13 ? 'xl' : 'base';
};

type Props = {
  value?: string;
  placeholder: string;
  token?: { decimals?: number };
  /** `value` is an integer in the token's smallest unit rather than a typed amount. */
  convert?: boolean;
  /**
   * Puts the cursor before the placeholder while there is no value, and after the text once there
   * is one.
   */
  cursor?: boolean;
  disabled?: boolean;
};

/** Shrinks, then wraps: an amount of money is never cut off. */
export const TokenInputValue = ({ value, placeholder, token, convert, cursor, disabled }: Props) => {
  const shown = convert ? formatConverted : formatNumPadValue;
  // An empty string counts as no value and gives the placeholder, but '0' is a non-empty string
  // and is formatted as an amount.
  const text = value ? shown(value, token?.decimals) : placeholder;
  return (
    <Box style={styles.line}>
      {cursor && !value && <BlinkingCursor />}
      <Text2
        size={sizeFor(text)}
        weight="semibold"
        align="right"
        color={value && !disabled ? 'default' : 'faint'}
        style={styles.text}
      >
        {text}
      </Text2>
      {cursor && !!value && <BlinkingCursor />}
    </Box>
  );
};

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', flexShrink: 1, gap: 2 },
  text: { maxWidth: 200, flexShrink: 1 },
  cursor: { width: 2, height: 32 },
});
