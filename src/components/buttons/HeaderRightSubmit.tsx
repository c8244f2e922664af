import { Platform, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Press } from './Press';

type HeaderRightSubmitProps = {
  onPress: () => unknown;
  disabled?: boolean;
  loading?: boolean;
  actionTextOverload?: string;
  style?: StyleProp<ViewStyle>;
};

/** An editor's submit button, for the right slot of its header. */
export const HeaderRightSubmit = ({
  actionTextOverload = 'Done',
  style,
  ...props
}: HeaderRightSubmitProps) => {
  const { atoms } = useTheme();
  return (
    <Press
      {...props}
      accessibilityLabel={actionTextOverload}
      style={[styles.button, props.disabled && !props.loading && styles.disabled, style]}
    >
      {props.loading ? (
        <LoadingIndicator />
      ) : (
        <Text2 weight="semibold" style={atoms.colorLink}>
          {actionTextOverload}
        </Text2>
      )}
    </Press>
  );
};

const styles = StyleSheet.create({
  button: {
    minWidth: 44,
    minHeight: 44,
    alignItems: 'center',
    justifyContent: 'center',
    // Native headers add this margin themselves.
    marginRight: Platform.OS === 'web' ? sizes.s3 : 0,
  },
  disabled: { opacity: 0.3 },
});
