/*
 * Shows the sheet in which the user picks the wallet to mint to. The list is read without a
 * loading check, because the boundary shared with the mint sheet covers both loading and failure.
 * A choice is written to the shared selection state, and then, as with the back button, the mint
 * prompt is shown again by its key. The sheet is wanted only while an address is selected, and has
 * content only while an asset is.
 */
import { StyleSheet, View } from 'react-native';
import { AmpEvent, MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { MintWallet } from '@/api/records/Mint';
import { useAvailableWalletsToMintTo } from '@/api/zints/mints';
import { IconButton } from '@/components/buttons/IconButton';
import { Press } from '@/components/buttons/Press';
import { type GlyphProps, Ionicons } from '@/components/glyphs/glyphSets';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { PromptScrollView } from '@/components/prompts/PromptScrollView';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useTrackPromptShown } from '@/components/zints/ZintsPromptBoundary';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { useMintWithZintsSelectedAsset } from '@/state/MintWithZintsSelectedAsset';
import { mintWithZintsChooseWalletPromptKey, mintWithZintsPromptKey } from '@/storage/promptKeys';
import { formatEthAddress } from '@/utilities/text';
import { findChainByKey } from '@/wallet/chains';
import { LinkExternalIcon, MintPromptBoundary } from './MintAsset';

/**
 * `IconButton` takes a component and not an element, so the glyph's name is bound here, outside
 * any render.
 */
const BackIcon = (props: GlyphProps) => <Ionicons name="chevron-back" {...props} />;

type RowProps = { wallet: MintWallet; isSelected: boolean; onChoose: (address: string) => void };

/**
 * Draws the wallet for the eye in views hidden from screen readers, which instead get the address
 * and kind from the label of the press area. The explorer button keeps a label of its own.
 */
const WalletRow = ({ wallet: { address, vellomireCustodyWallet }, isSelected, onChoose }: RowProps) => {
  const { colors } = useTheme();
  const short = formatEthAddress(address);
  // The same flag picks the colour of the dot further down, so the two have to change together.
  const label = vellomireCustodyWallet ? 'Brimlark' : 'Verified';
  // The explorer of the 'ethereum' chain is used for every wallet, whatever chain the asset is on.
  // The address is encoded because it becomes part of a path.
  const explore = () =>
    openAddress(`${findChainByKey('ethereum')?.explorer}/address/${encodeURIComponent(address)}`).catch(
      trackError,
    );
  // The row's press area lies under its content, so that the explorer button is not nested in it.
  return (
    <View style={[styles.row, isSelected && { backgroundColor: colors.bgQuibHighlight }]}>
      <Press
        accessibilityRole="radio"
        aria-checked={isSelected}
        accessibilityLabel={`${short}, ${label}`}
        hitSlop={0}
        style={StyleSheet.absoluteFill}
        onPress={() => onChoose(address)}
      />
      <View style={styles.passive} aria-hidden>
        <Text2 weight="medium">{short}</Text2>
      </View>
      <IconButton
        Icon={LinkExternalIcon}
        size="32"
        variant="tertiary"
        accessibilityLabel={`View ${short} in explorer`}
        onPress={explore}
      />
      <View style={[styles.passive, styles.kind]} aria-hidden>
        <View
          style={[
            styles.dot,
            { backgroundColor: vellomireCustodyWallet ? colors.textAction : colors.textRequib },
          ]}
        />
        <Text2 size="sm" color="muted">
          {label}
        </Text2>
      </View>
    </View>
  );
};

const Wallets = () => {
  const { wallets } = useAvailableWalletsToMintTo().data;
  const { selectedMintToAddress, setSelectedMintToAddress } = useMintWithZintsSelectedAsset();
  const { showGlobalPrompt } = useGlobalPrompts();
  const { trackEvent } = useAnalytics();
  // Goes back by showing the mint prompt, not by hiding this one.
  const goBack = () => showGlobalPrompt({ key: mintWithZintsPromptKey });
  // The address is stored before going back, so that the mint prompt comes up with the new choice.
  // Pressing the wallet that is already selected takes the same path, event included.
  const choose = (address: string) => {
    trackEvent(MobileAmpEvent.MintPromptChangeWallet);
    setSelectedMintToAddress({ address });
    goBack();
  };
  // Addresses are the keys of the rows and are compared as exact strings. They must therefore be
  // unique in the list, and a row is marked only if the selection holds its address in the same
  // spelling.
  return (
    <>
      <View style={styles.header}>
        <IconButton
          Icon={BackIcon}
          size="32"
          variant="secondary"
          accessibilityLabel="Back"
          onPress={goBack}
        />
        <Text2 size="lg" weight="semibold" align="center" accessibilityRole="header" style={styles.title}>
          Choose Wallet
        </Text2>
      </View>
      <PromptScrollView>
        {wallets.map(wallet => (
          <WalletRow
            key={wallet.address}
            wallet={wallet}
            isSelected={wallet.address === selectedMintToAddress}
            onChoose={choose}
          />
        ))}
      </PromptScrollView>
    </>
  );
};

export const MintWithZintsChooseWalletsPrompt = () => {
  const { selectedAsset, selectedMintToAddress } = useMintWithZintsSelectedAsset();
  // Called outside the prompt's content, so it follows the active key even while there is no asset
  // to show. The returned flag isn't needed here.
  useTrackPromptShown(mintWithZintsChooseWalletPromptKey, AmpEvent.ShowMintWithZintsChooseWalletsPrompt);
  // The height is fixed at 45% with dynamic sizing off, so a long list scrolls inside the sheet
  // and doesn't make it taller. The asset is checked apart from the address because the boundary
  // needs it for its failure view.
  return (
    <GlobalPrompt
      storageKey={mintWithZintsChooseWalletPromptKey}
      isWanted={!!selectedMintToAddress}
      enableDynamicSizing={false}
      height="45%"
    >
      {selectedAsset && (
        <MintPromptBoundary asset={selectedAsset}>
          <Wallets />
        </MintPromptBoundary>
      )}
    </GlobalPrompt>
  );
};

/**
 * `passive` lets presses fall through the texts to the press area beneath them; without it these
 * views, drawn later, would take the touches. The title's right margin of 32 is meant to balance
 * the back button of size 32 on its left, which keeps the text centred.
 */
const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: sizes.s4,
    paddingVertical: sizes.s2,
  },
  title: { flex: 1, marginRight: 32 },
  row: {
    minHeight: 56,
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    paddingHorizontal: sizes.s4,
  },
  passive: { pointerEvents: 'none' },
  kind: { flex: 1, flexDirection: 'row', alignItems: 'center', justifyContent: 'flex-end', gap: sizes.s2 },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
