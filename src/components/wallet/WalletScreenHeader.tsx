/*
 * Draws the top bar of a wallet screen: an optional back chevron and a centred title that is cut
 * to one line. The caller's callback decides both whether iOS shows the chevron and what a press
 * does.
 */
import { Platform, StyleSheet, View } from 'react-native';
import { HeaderIcon } from '@/components/screen/HeaderIcon';
import { topBarHeight } from '@/components/screen/useTopBar';
import { Text2 } from '@/components/text/Text2';
import { useGoBack } from '@/routing/useNavigationMethods';

/** On iOS a modal is swiped away, so the chevron shows only for a step back inside it. */
export const WalletScreenHeader = ({
  title,
  onBackCallback,
}: {
  title: string;
  /**
   * Replaces the normal way back instead of running before it. Without it the chevron leaves the
   * screen through goBack.
   */
  onBackCallback?: () => void;
}) => {
  const goBack = useGoBack();
  return (
    <View style={styles.row}>
      <View style={styles.slot}>
        {(Platform.OS !== 'ios' || onBackCallback) && (
          <HeaderIcon name="chevron-back" label="Back" onPress={onBackCallback ?? goBack} />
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

/**
 * Both slots keep their width of 40 even when empty, so the title stays centred with or without
 * the chevron.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: topBarHeight },
  slot: { width: 40 },
  middle: { flex: 1, alignItems: 'center' },
  title: { maxWidth: '90%' },
});
