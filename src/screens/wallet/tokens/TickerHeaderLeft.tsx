import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { BackButton } from '@/components/screen/BackButton';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';

/** The header doesn't limit the width of its left element. */
const spaceBeside = 72;

export const TickerHeaderLeft = ({ ticker }: { ticker: string }) => {
  const { width } = useWindowDimensions();
  return (
    <View style={[styles.row, { maxWidth: width - spaceBeside }]}>
      <BackButton />
      <Text2 size="lg" weight="semibold" accessibilityRole="header" numberOfLines={1} style={styles.title}>
        ${ticker}
      </Text2>
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  title: { flexShrink: 1, marginLeft: sizes.s1 },
});
