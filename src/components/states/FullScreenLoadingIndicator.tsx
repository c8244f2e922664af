/*
 * Fills its parent with the app's background and a large spinner, below a message if there is one.
 */
import { useEffect } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { logInDevOnly } from '@/errors/devLog';
import { debugLoadingIndicatorsEnabled } from '@/settings';
import { LoadingIndicator } from './LoadingIndicator';

export const FullScreenLoadingIndicator = ({
  justify = 'center',
  headerHeight = 0,
  message,
  style,
  debugName,
}: {
  /**
   * `start` leaves the message and the spinner at the top.
   */
  justify?: 'center' | 'start';
  /** What the screen has above this view. With it, the spinner stands where it does on a screen without a header. */
  headerHeight?: number;
  message?: string;
  /**
   * Applied last, so it can override the background and the padding.
   */
  style?: StyleProp<ViewStyle>;
  /**
   * Names this spinner in the development log. Without a name nothing is logged, even with the
   * setting on.
   */
  debugName?: string;
}) => {
  const { colors } = useTheme();
  // There is no dependency array, so this logs after every render and not just the first.
  useEffect(() => {
    if (debugName && debugLoadingIndicatorsEnabled) logInDevOnly(`Showing loading spinner: ${debugName}`);
  });
  // The bottom padding makes up for the header. On an 800 point screen with a 100 point header,
  // this view is 700 tall, and centring in the upper 600 puts the middle at 100 + 300 = 400, half
  // the screen.
  return (
    <View style={[styles.screen, { backgroundColor: colors.bgAppStart }, style]}>
      <View
        style={[styles.content, justify === 'center' && styles.centered, { paddingBottom: headerHeight }]}
      >
        {message && (
          <Text2 color="muted" align="center">
            {message}
          </Text2>
        )}
        <LoadingIndicator size="large" />
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  screen: { flex: 1, padding: sizes.s6 },
  content: { flex: 1, alignItems: 'center', gap: sizes.s4 },
  centered: { justifyContent: 'center' },
});
