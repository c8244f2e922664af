/*
 * Reveals and hides the wallet's recovery phrase, or explains its absence when the wallet holds
 * none. The phrase is rendered while a local flag is set, and that flag survives just as long as
 * the screen is focused and the app is active.
 */
import { useIsFocused } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet } from 'react-native';
import { useWallet } from '@/account/Wallet';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { openGuard, useTapGuard } from '@/components/buttons/useTapGuard';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { unsavedAccountKey } from '@/storage/keys';
import { storage } from '@/storage/syncStorage';
import { useAppState } from '@/utilities/useAppState';
import { AdvancedSection } from './AdvancedSection';

/**
 * Shared by both branches, so the heading doesn't depend on whether a phrase exists.
 */
const title = 'Vellomire recovery phrase';

export const ExportMnemonicSection = () => {
  const { colors, atoms } = useTheme();
  // Undefined when there is no wallet or no mnemonic, which leads to the explanatory text below.
  const phrase = useWallet().wallet?.mnemonic?.phrase;
  const isFocused = useIsFocused();
  const isActive = useAppState() === 'active';
  // Starts hidden and is cleared during render once focus or the active state is lost. React then
  // renders again before it goes on to the children, whereas an effect would run after a render
  // that still contained the phrase. Coming back doesn't restore it; the button has to be pressed
  // again.
  const [isShown, setIsShown] = useState(false);
  // Applies to revealing. While the phrase is shown, the button gets openGuard instead.
  const guard = useTapGuard();
  // Also keeps the phrase out of the app switcher's snapshot.
  if (isShown && !(isFocused && isActive)) setIsShown(false);

  // Serves both directions, so the stored key is deleted on hiding as well as on revealing.
  const toggle = () => {
    setIsShown(!isShown);
    // A reset needn't offer it any more.
    storage.delete(unsavedAccountKey);
  };

  // An empty phrase takes this branch too. It comes after the hooks, which have to run in the same
  // order on every render.
  if (!phrase)
    return (
      <AdvancedSection
        title={title}
        text="It looks like you signed into the Brimlark Mobile Beta app before we added support for saving recovery phrases to the keychain – at that point we were only persisting the private key. We appreciate your early adoption, but unfortunately we cannot reveal your recovery phrase. If you didn't write down the phrase during the registration process, reach out to someone on the Brimlark team and we will do our best to get you sorted out."
      />
    );
  return (
    <AdvancedSection
      title={title}
      text="Only use your phrase with trusted apps. Entering your recovery phrase into a malicious app or website will allow someone to steal your Vellomire account."
    >
      {isShown && (
        <Text2 selectable style={[styles.phrase, atoms.fontMono, { backgroundColor: colors.bgMuted }]}>
          {phrase}
        </Text2>
      )}
      <ButtonV2
        title={`${isShown ? 'Hide' : 'Reveal'} recovery phrase`}
        variant={isShown ? 'tertiary' : 'secondary'}
        guard={isShown ? openGuard : guard}
        onPress={toggle}
      />
    </AdvancedSection>
  );
};

const styles = StyleSheet.create({
  phrase: { padding: sizes.s4, borderRadius: sizes.s3, overflow: 'hidden' },
});
