import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';

/** A setting with its explanation; the children are its controls. */
export const AdvancedSection = ({
  title,
  text,
  children,
}: PropsWithChildren<{ title: string; text: string }>) => {
  const { styles: atoms } = useTheme();
  return (
    <View style={[styles.section, atoms.borderB]}>
      <Text2 size="lg" weight="semibold" accessibilityRole="header">
        {title}
      </Text2>
      <Text2 color="muted">{text}</Text2>
      {children}
    </View>
  );
};

const styles = StyleSheet.create({ section: { gap: sizes.s3, padding: sizes.s4 } });
