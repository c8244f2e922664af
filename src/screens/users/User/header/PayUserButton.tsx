import { StyleSheet } from 'react-native';
import type { UserRecord } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { DollarCircleIcon } from '@/components/glyphs/DollarCircleIcon';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePayButton } from '@/components/wallet/pay/usePayButton';

export const PayUserButton = ({ user }: { user: UserRecord }) => {
  const { atoms } = useTheme();
  const { run, isBusy } = usePayButton({ user, via: 'profile' });
  return (
    <Press
      accessibilityLabel="Pay"
      loading={isBusy}
      onPress={run}
      style={[styles.button, atoms.border, atoms.roundedLg]}
      pressedStyle={atoms.opacity75}
    >
      {isBusy ? <LoadingIndicator /> : <DollarCircleIcon size={18} />}
      <Text2 weight="semibold" style={styles.title}>
        Pay
      </Text2>
    </Press>
  );
};

const styles = StyleSheet.create({
  button: {
    flex: 1,
    minHeight: 40,
    // The follow button's padding, or the two would differ in width.
    paddingHorizontal: 10,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
  },
  title: { fontSize: 16 },
});
