/*
 * Lays out a centred message with an optional heading and one button that leaves the whole stack
 * of screens above the first.
 */
import { StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { usePopToTop } from '@/routing/useNavigationMethods';

/** Explains why a link failed, with a button back to the first screen. */
export const Notice = ({ title, message }: { title?: string; message: string }) => {
  const popToTop = usePopToTop();
  return (
    <View style={styles.page}>
      {title && (
        <Text2 size="lg" weight="bold" align="center">
          {title}
        </Text2>
      )}
      <Text2 color={title ? 'muted' : 'default'} align="center">
        {message}
      </Text2>
      <View style={styles.button}>
        <ButtonV2 title="Go back" onPress={popToTop} />
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  page: { flex: 1, justifyContent: 'center', gap: sizes.s2, padding: sizes.s6 },
  button: { marginTop: sizes.s4 },
});
