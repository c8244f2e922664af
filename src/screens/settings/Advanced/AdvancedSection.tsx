import type { PropsWithChildren, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { SettingsHeading } from '../settingsLayout';

/** A setting with its explanation. `control` stands beside the title, the children below the text. */
export const AdvancedSection = ({
  title,
  text,
  control,
  isLast,
  children,
}: PropsWithChildren<{ title: string; text: string; control?: ReactNode; isLast?: boolean }>) => {
  const { styles: atoms } = useTheme();
  return (
    <View style={[styles.section, !isLast && atoms.borderB]}>
      <SettingsHeading title={title}>{control}</SettingsHeading>
      <Text2 color="muted">{text}</Text2>
      {children}
    </View>
  );
};

const styles = StyleSheet.create({ section: { gap: sizes.s3, padding: sizes.s4 } });
