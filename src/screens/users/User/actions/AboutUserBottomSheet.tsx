/*
 * Shows a user's ZUN and wallet addresses in a sheet, on rows that copy their value when pressed.
 * `About` sorts the data into sections and `CopyLine` draws the rows for both ways of copying.
 * Wallets use `useCopyText`, whose `copied` state changes the row itself, while the ZUN goes
 * straight to the clipboard and is confirmed by a toast.
 */
import { setStringAsync } from 'expo-clipboard';
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import type { UserExtras } from '@/api/records/UserResult';
import { Button } from '@/components/buttons/Button';
import { Press } from '@/components/buttons/Press';
import { useCopyText } from '@/components/buttons/useCopyText';
import { Octicons } from '@/components/glyphs/glyphSets';
import { PromptScrollView } from '@/components/prompts/PromptScrollView';
import { AutoDisplayingBottomSheetModal } from '@/components/sheets/AutoDisplayingBottomSheetModal';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { formatEthAddress } from '@/utilities/text';

/**
 * Leaving out `isCopied`, as the ZUN row does, keeps the text and icon fixed, so the caller has to
 * confirm the copy in another way.
 */
const CopyLine = ({ text, isCopied, onPress }: { text: string; isCopied?: boolean; onPress: () => void }) => {
  const { colors, atoms } = useTheme();
  return (
    <Press accessibilityLabel={isCopied ? 'Copied!' : `Copy ${text}`} onPress={onPress} style={styles.line}>
      <Text2 color={isCopied ? 'muted' : 'default'} numberOfLines={1} style={atoms.fontMono}>
        {isCopied ? 'Copied!' : text}
      </Text2>
      {!isCopied && <Octicons name="copy" size={12} color={colors.textMuted} />}
    </Press>
  );
};

const WalletAddressWithCopyAction = ({ walletAddress }: { walletAddress: string }) => {
  // The full address is copied, although the row shows and announces the formatted one.
  const { copy, copied } = useCopyText({ text: walletAddress });
  return <CopyLine text={formatEthAddress(walletAddress)} isCopied={copied} onPress={copy} />;
};

const Section = ({ title, children }: PropsWithChildren<{ title: string }>) => (
  <View>
    <Text2 accessibilityRole="header" size="sm" weight="semibold" color="muted">
      {title}
    </Text2>
    {children}
  </View>
);

/**
 * A missing or empty list gives false, which React renders as nothing, so no title stands alone.
 * The addresses serve as keys and must be unique within a list.
 */
const Addresses = ({ title, addresses }: { title: string; addresses?: string[] }) =>
  !!addresses?.length && (
    <Section title={title}>
      {addresses.map(address => (
        <WalletAddressWithCopyAction key={address} walletAddress={address} />
      ))}
    </Section>
  );

/** `extras` is missing until the user's lookup has answered. */
type AboutProps = { zun: number; extras?: UserExtras };

const About = ({ zun, extras }: AboutProps) => {
  const { close } = useSheet();
  const toast = useRootToast();
  // Without extras all three are undefined, and the sheet holds just the ZUN and the close button.
  // The single custody address is wrapped in an array below so that `Addresses` can handle it like
  // the others.
  const { custodyAddress, ethWallets, solanaWallets } = extras ?? {};
  const copyZun = async () => {
    // The toast waits for the clipboard's answer, so it can't claim a copy that is still under
    // way. A rejection goes to `trackError` instead of escaping from the press handler.
    if (await setStringAsync(String(zun)).catch(trackError))
      toast.show('Copied ZUN to clipboard', { type: 'success', duration: 1000 });
  };
  return (
    <BottomSheetContentContainer style={styles.content}>
      <Section title="ZUN">
        <CopyLine text={String(zun)} onPress={copyZun} />
      </Section>
      <Addresses title="Vellomire custody address" addresses={custodyAddress ? [custodyAddress] : []} />
      <Addresses title="Connected Ethereum wallets" addresses={ethWallets} />
      <Addresses title="Connected Solana wallets" addresses={solanaWallets} />
      <Button title="Close" variant="muted" onPress={close} />
    </BottomSheetContentContainer>
  );
};

/**
 * `onDismiss` is for the modal; the remaining props go to `About`, which must be inside the modal
 * because its close button acts on the surrounding sheet.
 */
export const AboutUserBottomSheet = ({ onDismiss, ...about }: AboutProps & { onDismiss: () => void }) => (
  <AutoDisplayingBottomSheetModal name="aboutUserBottomSheet" onDismiss={onDismiss}>
    <PromptScrollView>
      <About {...about} />
    </PromptScrollView>
  </AutoDisplayingBottomSheetModal>
);

/**
 * The minimum height keeps a single line of text easy to press.
 */
const styles = StyleSheet.create({
  content: { gap: sizes.s2 },
  line: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2, minHeight: 44 },
});
