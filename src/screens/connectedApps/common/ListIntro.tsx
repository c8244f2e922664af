/*
 * Shows a list's introduction as muted text with padding; it accepts a single string as its
 * children.
 */
import { StyleSheet } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';

export const ListIntro = ({ children }: { children: string }) => (
  <Text2 color="muted" style={styles.intro}>
    {children}
  </Text2>
);

const styles = StyleSheet.create({ intro: { padding: sizes.s4 } });
