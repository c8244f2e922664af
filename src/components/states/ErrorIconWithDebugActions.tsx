/*
 * Shows an icon for a lost connection or for another error, with a reset behind a long press.
 * After a confirmation, the reset signs out if there is a wallet address, and otherwise clears the
 * query cache and calls `onReset`.
 */
import { useQueryClient } from '@tanstack/react-query';
import { useWallet } from '@/account/Wallet';
import { Press } from '@/components/buttons/Press';
import { NoConnectionIcon } from '@/components/glyphs/drawings';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { offerUnseenPhrase } from '@/components/onboarding/storedPhrase';
import { useTheme } from '@/components/theme/ThemeProvider';
import { askToConfirm } from '@/platform/askToConfirm';

const useManualReset = (onReset: () => unknown) => {
  const { address, signOut } = useWallet();
  const queryClient = useQueryClient();
  return async () => {
    const isConfirmed = await askToConfirm({
      title: 'Reset Brimlark?',
      message: address ? 'This signs you out and removes your recovery phrase from this device.' : undefined,
      confirm: 'Reset',
      isDestructive: true,
    });
    if (!isConfirmed) return;
    if (address) {
      // This has to come before the sign-out, which removes the phrase from the device. A falsy
      // result ends the reset with the account still signed in.
      if (!(await offerUnseenPhrase(address, 'currentAccount'))) return;
      await signOut();
    } else {
      // The cache is emptied a second before `onReset` runs, so whatever that remounts finds no
      // old results.
      queryClient.clear();
      setTimeout(onReset, 1000);
    }
  };
};

/** The icon of an error screen. A long press offers a reset, for when retrying never helps. */
export const ErrorIconWithDebugActions = ({
  connectionError,
  onReset,
}: {
  connectionError: boolean;
  onReset: () => unknown;
}) => {
  const { colors } = useTheme();
  const reset = useManualReset(onReset);
  return (
    <Press accessibilityLabel={connectionError ? 'No connection' : 'Error'} onLongPress={reset}>
      {connectionError ? (
        <NoConnectionIcon size={48} />
      ) : (
        <Ionicons name="alert-circle-outline" size={48} color={colors.textMuted} />
      )}
    </Press>
  );
};
