/*
 * Pairs a label area with a switch, both of which report the wanted state through onChange. The
 * state lives with the caller: a press on the label asks for the opposite of the current value,
 * and the switch passes on the value it was turned to.
 */
import type { PropsWithChildren } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { Switch } from './Switch';

type SwitchRowProps = PropsWithChildren<{
  /**
   * Names the switch for screen readers even when children replace the visible text.
   */
  label: string;
  value: boolean;
  disabled?: boolean;
  /**
   * The result is discarded, so a callback that returns a promise must handle its own failures.
   */
  onChange: (value: boolean) => unknown;
}>;

/** A switch that a press anywhere on its row turns. `children` replace the label's text. */
export const SwitchRow = ({ label, value, disabled, onChange, children }: SwitchRowProps) => (
  <View style={styles.row}>
    {/* Keyboards and screen readers have the switch itself. */}
    <Pressable
      accessible={false}
      tabIndex={-1}
      disabled={disabled}
      onPress={() => void onChange(!value)}
      style={styles.label}
    >
      {children ?? <Text2>{label}</Text2>}
    </Pressable>
    <Switch
      accessibilityLabel={label}
      value={value}
      disabled={disabled}
      onValueChange={next => void onChange(next)}
    />
  </View>
);

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', minHeight: 44 },
  label: {
    flex: 1,
    alignSelf: 'stretch',
    justifyContent: 'center',
    gap: 2,
    paddingVertical: sizes.s1,
    paddingRight: sizes.s4,
  },
});
