/*
 * Lays out one advanced setting as a padded block with a heading, muted text and optional
 * children. With a toggle the heading and text move inside a switch row, and without one they
 * stand alone.
 */
import type { ComponentProps, PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { SwitchRow } from '@/components/fields/SwitchRow';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { SettingsHeading } from '../settingsLayout';

type AdvancedSectionProps = PropsWithChildren<{
  title: string;
  text: string;
  /**
   * The switch takes its label from the title, so callers supply just its state and handler.
   */
  toggle?: Pick<ComponentProps<typeof SwitchRow>, 'value' | 'disabled' | 'onChange'>;
  /**
   * Drops the bottom border, which separates a section from the one after it.
   */
  isLast?: boolean;
}>;

/** A setting with its explanation. `toggle` makes it a switch; the children stand below the text. */
export const AdvancedSection = ({ title, text, toggle, isLast, children }: AdvancedSectionProps) => {
  const { atoms } = useTheme();
  // Shared by both layouts below, so the wording is the same with or without a switch.
  const texts = (
    <>
      <SettingsHeading title={title} />
      <Text2 color="muted">{text}</Text2>
    </>
  );
  return (
    <View style={[styles.section, !isLast && atoms.borderB]}>
      {toggle ? (
        <SwitchRow label={title} {...toggle}>
          {texts}
        </SwitchRow>
      ) : (
        texts
      )}
      {children}
    </View>
  );
};

const styles = StyleSheet.create({ section: { gap: sizes.s3, padding: sizes.s4 } });
