/*
 * Supplies the shared building blocks of the settings screens: a scrolling page, a heading with
 * room for a control beside it, a help link and a switch with an explanation. They hold no state,
 * so values and change handlers come from the screen that uses them.
 */
import type { PropsWithChildren } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';

/**
 * With 'handled', a tap on a control works at once while the keyboard is open, instead of only
 * closing it.
 */
export const SettingsPage = ({ children }: PropsWithChildren) => (
  <ScrollView contentContainerStyle={styles.page} keyboardShouldPersistTaps="handled">
    {children}
  </ScrollView>
);

/** The children stand beside the title. */
export const SettingsHeading = ({ title, children }: PropsWithChildren<{ title: string }>) => (
  <View style={styles.heading}>
    <Text2 size="lg" weight="semibold" accessibilityRole="header">
      {title}
    </Text2>
    {children}
  </View>
);

export const HelpButton = ({ url }: { url: string }) => {
  const { colors } = useTheme();
  return (
    <Press
      accessibilityLabel="Learn more"
      accessibilityRole="link"
      style={styles.help}
      onPress={() => openAddress(url).catch(trackError)}
    >
      <Octicons name="info" size={16} color={colors.textMuted} />
    </Press>
  );
};

type SettingSwitchProps = {
  title: string;
  text: string;
  value: boolean;
  /**
   * The return type is unknown so that a setter may return anything, including a promise.
   */
  onChange: (value: boolean) => unknown;
};

export const SettingSwitch = ({ title, text, value, onChange }: SettingSwitchProps) => (
  <SwitchRow label={title} value={value} onChange={onChange}>
    <Text2>{title}</Text2>
    <Text2 size="sm" color="muted">
      {text}
    </Text2>
  </SwitchRow>
);

/**
 * The help button is 44 by 44 for an easy touch, but its vertical margins of -6 reduce the height
 * it takes up to 44 - 12 = 32. That equals the heading's minimum height, so the button doesn't
 * make the heading taller.
 */
const styles = StyleSheet.create({
  page: { padding: sizes.s4, paddingBottom: sizes.s8, gap: sizes.s2 },
  heading: { minHeight: 32, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  help: {
    width: 44,
    height: 44,
    marginVertical: -6,
    marginRight: -10,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
