/*
 * Shows the composer action held in the global prompt data, in a sheet that closes when the
 * composer is about to open, when an error is acknowledged or when the current screen changes.
 * These all go through `close`, which hides the global prompt as well as the sheet.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { sizes } from '@/components/theme/sizes';
import { currentScreen, navigationContainer } from '@/routing/navigationActions';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { composerActionPromptKey } from '@/storage/promptKeys';
import { useOnMount } from '@/utilities/hooks';
import { ComposerActionContent } from './ComposerActionContent';

const ComposerActionPromptContent = () => {
  const { bottom } = useSafeAreaInsets();
  const { trackEvent } = useAnalytics();
  const { globalData, hideGlobalPrompt } = useGlobalPrompts();
  const sheet = useSheet();
  useOnMount(() => trackEvent(MobileAmpEvent.ViewComposerActionPrompt));

  const close = () => {
    hideGlobalPrompt();
    sheet.close();
  };

  // On iOS, a modal screen that a link opens hides this sheet, but not the payments that its page asks for.
  const [screen] = useState(currentScreen);
  // An effect event lets the one listener call the `close` of the latest render. State changes
  // that leave the user on the screen noted at mount do nothing.
  const closeIfLeft = useEffectEvent(() => {
    if (currentScreen() !== screen) close();
  });
  // Returns the unsubscribe function of `addListener` as the cleanup, so the listener does not
  // outlive the sheet's content.
  useEffect(() => navigationContainer.addListener('state', () => closeIfLeft()), []);

  return (
    <View style={{ flex: 1, paddingBottom: Math.max(bottom, sizes.s2) }}>
      <ComposerActionContent {...globalData.composerAction} onCreateQuib={close} onErrorMessageAck={close} />
    </View>
  );
};

/** Runs a composer action from a link, in a sheet. */
export const ComposerActionPrompt = () => (
  <GlobalPrompt storageKey={composerActionPromptKey} snapPoints={['75%']}>
    <ComposerActionPromptContent />
  </GlobalPrompt>
);
