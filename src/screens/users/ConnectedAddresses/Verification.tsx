/*
 * Draws one verified address as a row with a link to a block explorer and a button that removes
 * the verification. The record's protocol picks both the way the address is shortened and the
 * explorer that the link opens. An address equal to that of the embedded wallet gets an extra
 * label. Removal goes through a confirmation dialog and then an async action, which tracks the
 * event, sends the request and shows a toast on failure. The row doesn't take itself off the
 * screen; it depends on its parent's list for that.
 */
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { VerificationRecord } from '@/api/records/AccountDetails';
import { useDeleteVerification } from '@/api/users/verifications';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { ChainImage } from '@/components/wallet/ChainImage';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { askToConfirm } from '@/platform/askToConfirm';
import { openAddress } from '@/platform/openAddress';
import { solanaExplorerOrigin } from '@/settings';
import { formatEthAddress } from '@/utilities/text';
import { findChainByKey } from '@/wallet/chains';
import { useEmbeddedWallet } from '@/wallet/embedded/EmbeddedWallet';
import { isSameAddress } from '@/wallet/hex';

/**
 * Keeps six characters at each end: 'ABCDEFGHJKLMNPQR' becomes 'ABCDEF...LMNPQR'. Below twelve
 * characters the two parts would overlap and repeat some of them.
 */
const truncateAddress = (address: string) => `${address.slice(0, 6)}...${address.slice(-6)}`;

/**
 * Looked up by a record's protocol. A new protocol needs an entry here before its addresses are
 * shown, and its explorer has to serve them under /address/, since the link is built that way for
 * each entry.
 */
const protocols: Record<string, { shorten: (address: string) => string; explorer?: string }> = {
  ethereum: { shorten: formatEthAddress, explorer: findChainByKey('ethereum')?.explorer },
  solana: { shorten: truncateAddress, explorer: solanaExplorerOrigin },
};

const AddressLink = ({ address, protocol }: VerificationRecord) => {
  const { colors } = useTheme();
  const known = protocols[protocol];
  // With an unknown protocol only the link is left out. The row around it still has its Remove
  // button, so the verification can be removed although its address isn't shown.
  if (!known) return null;
  return (
    <Press
      accessibilityRole="link"
      onPress={() => openAddress(`${known.explorer}/address/${encodeURIComponent(address)}`)}
      style={styles.link}
    >
      <ChainImage chain={protocol} />
      <Text2 color="muted">{known.shorten(address)}</Text2>
      <Octicons name="link-external" size={12} color={colors.textMuted} />
    </Press>
  );
};

export const Verification = ({ verification }: { verification: VerificationRecord }) => {
  const { address, protocol } = verification;
  const { atoms } = useTheme();
  const { zun } = useCurrentUser_UNSAFE();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  const isEmbeddedWallet = isSameAddress(address, useEmbeddedWallet().address);
  const deleteVerification = useDeleteVerification();
  // The record comes in as an argument, so the tracked address, the signer address and the
  // protocol of the request belong together even if the row has been given another record in the
  // meantime.
  const { run: remove, isBusy } = useAsyncAction(
    (removed: VerificationRecord) => {
      trackEvent(AmpEvent.RemoveAddressVerification, { 'profile address': removed.address });
      return deleteVerification({ zun, signerAddress: removed.address, protocol: removed.protocol });
    },
    { key: address, onError: () => toast.show('Failed to remove address', { type: 'danger' }) },
  );
  // This closure holds the record of the render in which the button was pressed, and keeps it
  // while the dialog is open. Anything but a confirmation ends here, with nothing tracked or sent.
  const askToRemove = async () => {
    const title = 'Are you sure you want to remove this address?';
    // The row may show another address by the time the user answers.
    if (await askToConfirm({ title, confirm: 'Remove', isDestructive: true })) await remove(verification);
  };
  return (
    <View style={[styles.row, atoms.borderB]}>
      <View style={styles.address}>
        <AddressLink address={address} protocol={protocol} />
        {isEmbeddedWallet && (
          <Text2 size="sm" color="primary" weight="medium">
            Brimlark Wallet
          </Text2>
        )}
      </View>
      <ButtonV2
        title="Remove"
        variant="destructive-outline"
        height="xs"
        loading={isBusy}
        onPress={askToRemove}
      />
    </View>
  );
};

/**
 * The address part takes the free width and wraps, so on a narrow screen the wallet label moves
 * below the link instead of squeezing the Remove button.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s2,
    marginHorizontal: sizes.s4,
    paddingVertical: sizes.s2,
  },
  address: { flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: sizes.s2 },
  link: { flexDirection: 'row', alignItems: 'center', alignSelf: 'flex-start', gap: sizes.s2, minHeight: 44 },
});
