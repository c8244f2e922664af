import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { type OcticonName, Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Press } from './Press';

type RenderIcon = (props: { size: number; color: string }) => ReactNode;

export type ButtonGroupOption = {
  /** For a group whose labels may repeat. */
  id?: string;
  label: string;
  subLabel?: string;
  icon?: OcticonName | RenderIcon;
  /** The icon contains words, which must be part of the row's accessible name. */
  iconHasText?: boolean;
  iconLeft?: RenderIcon;
  onPress?: () => unknown;
  destructive?: boolean;
  enableHaptics?: boolean;
  disabled?: boolean;
  /** Makes the row a switch to screen readers. */
  checked?: boolean;
};

type ButtonGroupProps = {
  options: ButtonGroupOption[];
  size?: 'base' | 'sm';
};

/** Calls the render function in its own component, so that it can use hooks and its output stays mounted. */
const IconSlot = ({ render, color }: { render: RenderIcon; color: string }) => {
  'use no memo';
  return render({ size: 20, color });
};

const OptionRow = ({
  option: {
    label,
    subLabel,
    icon,
    iconHasText,
    iconLeft,
    onPress,
    destructive,
    enableHaptics,
    disabled,
    checked,
  },
  size,
  isFirst,
  isLast,
}: Required<Omit<ButtonGroupProps, 'options'>> & {
  option: ButtonGroupOption;
  isFirst: boolean;
  isLast: boolean;
}) => {
  const { colors, atoms } = useTheme();
  const color = destructive ? colors.textDanger : colors.textDefault;
  const name = subLabel ? `${label}, ${subLabel}` : label;
  return (
    <Press
      accessibilityLabel={iconHasText ? undefined : name}
      accessibilityRole={checked === undefined ? 'button' : 'switch'}
      aria-checked={checked}
      onPress={onPress}
      disabled={disabled}
      withHaptic={enableHaptics}
      style={[
        atoms.border,
        styles.row,
        { paddingVertical: size === 'sm' ? 8 : 13 },
        isFirst ? styles.first : styles.following,
        isLast && styles.last,
      ]}
      pressedStyle={{ backgroundColor: destructive ? colors.bgLightRed : colors.bgHover }}
    >
      {iconLeft && (
        <View style={[styles.icon, disabled && styles.dimmed]}>
          <IconSlot render={iconLeft} color={color} />
        </View>
      )}
      <View style={[atoms.flex1, disabled && styles.dimmed]}>
        <Text2 weight="medium" style={{ color }}>
          {label}
        </Text2>
        {subLabel && (
          <Text2 size="sm" color="muted">
            {subLabel}
          </Text2>
        )}
      </View>
      {icon && (
        <View style={[styles.icon, disabled && styles.dimmed]}>
          {typeof icon === 'string' ? (
            <Octicons name={icon} size={20} color={color} />
          ) : (
            <IconSlot render={icon} color={color} />
          )}
        </View>
      )}
    </Press>
  );
};

/** A group of option rows, used in sheets and settings. */
export const ButtonGroup = ({ options, size = 'base' }: ButtonGroupProps) => (
  <View>
    {options.map((option, index) => (
      <OptionRow
        key={option.id ?? option.label}
        option={option}
        size={size}
        isFirst={index === 0}
        isLast={index === options.length - 1}
      />
    ))}
  </View>
);

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    minHeight: 44,
    paddingHorizontal: sizes.s4,
    // The page's highlight would round a row inside the group's frame.
    borderRadius: 0,
  },
  first: { borderTopLeftRadius: 12, borderTopRightRadius: 12 },
  following: { borderTopWidth: 0 },
  last: { borderBottomLeftRadius: 12, borderBottomRightRadius: 12 },
  icon: { minWidth: 24, alignItems: 'center' },
  dimmed: { opacity: 0.5 },
});
