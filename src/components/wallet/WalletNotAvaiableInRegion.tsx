/*
 * Fills the wallet page with a notice when the wallet can't be used in the person's region. Above
 * the notice sits a row of tools whose button leads admins to the debugging screen. That button
 * does its own admin check, so it can be placed on other screens without a condition around it.
 */
import { StyleSheet, View } from 'react-native';
import { IconButton } from '@/components/buttons/IconButton';
import { type GlyphProps, Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useNavigate } from '@/routing/useNavigationMethods';
import { useIsAdmin } from '@/state/useIsAdmin';
import { CircleIconBadge } from './CircleIconBadge';
import { EarthLockIcon } from './icons';

/**
 * Fixes the glyph's name, which leaves a component that fits the Icon prop of IconButton.
 */
const BugIcon = (props: GlyphProps) => <Octicons name="bug" {...props} />;

/** Renders nothing but for admins. */
export const DebugWalletButton = () => {
  // Called before the admin check, since a hook after an early return would break React's hook
  // order.
  const navigate = useNavigate();
  if (!useIsAdmin()) return null;
  return (
    <IconButton
      Icon={BugIcon}
      size="32"
      variant="tertiary"
      accessibilityLabel="Debug wallet"
      onPress={() => navigate('DebugEmbeddedWallet', {})}
    />
  );
};

export const WalletNotAvaiableInRegion = () => (
  <View style={styles.page}>
    <View style={styles.tools}>
      <DebugWalletButton />
    </View>
    <View style={styles.notice}>
      <CircleIconBadge Icon={EarthLockIcon} size="64" variant="warn" />
      <Text2 size="2xl" weight="semibold" accessibilityRole="header">
        Unsupported Region
      </Text2>
      <Text2 color="muted" align="center">
        Wallet is unavailable in your location.
      </Text2>
    </View>
  </View>
);

/**
 * The notice is centred in a box of fixed height, not in the whole page, so its position doesn't
 * depend on the screen's height.
 */
const styles = StyleSheet.create({
  page: { paddingHorizontal: sizes.s4, paddingTop: sizes.s2 },
  tools: { flexDirection: 'row', justifyContent: 'flex-end' },
  notice: { height: 414, alignItems: 'center', justifyContent: 'center', gap: sizes.s3 },
});
