/*
 * Shows whether a wallet is connected and offers the one step that fits its state. The address
 * alone decides between connected and not, in the dot, the text and the button. Connecting and
 * switching share one error handler.
 */
import { StyleSheet, View } from 'react-native';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { type GlyphProps, Octicons } from '@/components/glyphs/glyphSets';
import { WalletIcon } from '@/components/miniApps/icons';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useToast } from '@/components/toasts/useToast';
import { trackError } from '@/errors/trackError';
import { formatEthAddress } from '@/utilities/text';
import { useConnectedWallet } from '@/wallet/ConnectedWallet';
import { isUserRejection } from '@/wallet/providerErrors';

/**
 * Defined outside the component so that its identity stays the same across renders and the icon is
 * not remounted.
 */
const SwitchIcon = (props: GlyphProps) => <Octicons name="arrow-switch" {...props} />;

/** The wallet that the mini app talks to. */
export const WalletConnection = () => {
  const { colors, atoms } = useTheme();
  const toast = useToast();
  const { wallet, connect, switchWallet } = useConnectedWallet();
  // Without an address the row offers Connect. With one it offers Switch, unless the type is
  // brimlark, in which case there is no button.
  const { address, type } = wallet;

  const onError = (error: unknown) => {
    // A user who declines in the wallet has made a choice, so it is neither tracked nor shown as a
    // failure.
    if (isUserRejection(error)) return;
    trackError(error);
    toast.show('Failed, please try again', { type: 'danger' });
  };

  // Both button handlers catch their own promise, because a press handler's result is not awaited
  // and a rejection would otherwise go unhandled.
  return (
    <View style={[styles.row, atoms.border, atoms.roundedLg]}>
      <View style={[styles.badge, { backgroundColor: colors.bgElevated }]}>
        <WalletIcon size={24} color={colors.textLink} />
        <View
          style={[
            styles.dot,
            { borderColor: colors.bgSheet, backgroundColor: address ? colors.textSuccess : colors.textFaint },
          ]}
        />
      </View>
      <View style={atoms.flex1}>
        <Text2 weight="semibold" numberOfLines={1}>
          {address ? formatEthAddress(address) : 'Not connected'}
        </Text2>
        {address && (
          <Text2 size="sm" color="faint">
            Connected
          </Text2>
        )}
      </View>
      {!address && (
        <ButtonV2 title="Connect" variant="secondary" height="sm" onPress={() => connect().catch(onError)} />
      )}
      {address && type !== 'brimlark' && (
        <ButtonV2
          title="Switch"
          variant="secondary"
          height="sm"
          Icon={SwitchIcon}
          onPress={() => switchWallet().catch(onError)}
        />
      )}
    </View>
  );
};

/**
 * The badge is a circle, its radius of 22 being half of 44. The dot sits in its top right corner,
 * and its border takes the sheet's colour so that it looks cut out of the badge.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, padding: sizes.s3 },
  badge: { width: 44, height: 44, borderRadius: 22, alignItems: 'center', justifyContent: 'center' },
  dot: { position: 'absolute', top: 0, right: 0, width: 12, height: 12, borderRadius: 6, borderWidth: 2 },
});
