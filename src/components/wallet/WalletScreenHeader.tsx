import { Platform, StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useGoBack } from '@/routing/useNavigationMethods';

/** On iOS a modal is swiped away, so the chevron shows only for a step back inside it. */
export const WalletScreenHeader = ({
  title,
  onBackCallback,
}: {
  title: string;
  onBackCallback?: () => void;
}) => {
  const goBack = useGoBack();
  return (
    <View style={styles.row}>
      <View style={styles.slot}>
        {(Platform.OS !== 'ios' || onBackCallback) && (
          <Press
            accessibilityLabel="Back"
            hitSlop={hitSlop}
            style={styles.back}
            onPress={onBackCallback ?? goBack}
          >
            <Octicons name="chevron-left" size={24} />
          </Press>
        )}
      </View>
      <View style={styles.middle}>
        <Text2 size="lg" weight="semibold" numberOfLines={1} accessibilityRole="header" style={styles.title}>
          {title}
        </Text2>
      </View>
      <View style={styles.slot} />
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 56, paddingHorizontal: sizes.s2 },
  slot: { width: 40 },
  back: { alignItems: 'center' },
  middle: { flex: 1, alignItems: 'center' },
  title: { maxWidth: '90%' },
});
