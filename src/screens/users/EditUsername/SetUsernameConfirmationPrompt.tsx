/*
 * Asks the user to confirm a username change and then sends it. The outer component presents the
 * sheet while the active global prompt key is its own, and hides the global prompt when the sheet
 * closes. The inner one shows the new name with a confirm button or, during a cool-down, only a
 * notice and a close button. Confirming closes the sheet whether or not the update succeeds.
 */
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useSetUserUsername } from '@/api/users/userProfile';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { ModalPrompt } from '@/components/prompts/ModalPrompt';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { setUsernameConfirmationPromptKey } from '@/storage/promptKeys';
import { useOnMount } from '@/utilities/hooks';

type ConfirmationProps = {
  username: string;
  canSetUsername: boolean;
  /** The length of the cool-down, in words. */
  canSetUsernameAgainAfter: string;
};

const Confirmation = ({ username, canSetUsername, canSetUsernameAgainAfter }: ConfirmationProps) => {
  const { zun } = useCurrentUser_UNSAFE();
  const { trackEvent } = useAnalytics();
  // `close` acts on the surrounding sheet, so this component has to be rendered inside
  // `ModalPrompt`.
  const { close } = useSheet();
  const toast = useRootToast();
  const setUserUsername = useSetUserUsername();
  // Tracked on mount, so a re-render, for example when `isBusy` changes, doesn't count as another
  // showing.
  useOnMount(() => trackEvent(MobileAmpEvent.ShowSetUsernamePrompt));

  const { run: confirm, isBusy } = useAsyncAction(async () => {
    trackEvent(MobileAmpEvent.ClickConfirmSetUsernamePrompt);
    // The `catch` turns a failed update into a toast and lets the action go on. Without it the
    // rejection would skip the `close` below and leave the sheet open.
    await setUserUsername({ zun, username }).catch(() =>
      toast.show('Failed to update username', { type: 'danger' }),
    );
    // At once, before the refetched cool-down changes the text.
    close({ duration: 0 });
  });
  // Serves the button under both of its titles, so closing the cool-down notice is tracked as a
  // cancel too. Unlike `confirm`, it closes with the default animation, as no text is about to
  // change.
  const cancel = () => {
    trackEvent(MobileAmpEvent.ClickCancelSetUsernamePrompt);
    close();
  };

  // `canSetUsername` switches four things together: the sentence, the name, the confirm button and
  // the title of the last button. During a cool-down there is thus no way to reach `confirm`.
  return (
    <BottomSheetContentContainer style={styles.content}>
      <Text2 accessibilityRole="header" size="xl" weight="semibold" align="center">
        Change username
      </Text2>
      <Text2 align="center">
        {canSetUsername
          ? "You can't change this again for "
          : 'You recently changed your username. You can switch again in '}
        <Text2 weight="bold">{canSetUsernameAgainAfter}</Text2>.
      </Text2>
      {canSetUsername && (
        <Text2 size="xl" weight="bold" align="center" style={styles.name}>
          @{username}
        </Text2>
      )}
      <View style={styles.buttons}>
        {canSetUsername && <ButtonV2 title="Confirm" loading={isBusy} onPress={confirm} />}
        <ButtonV2 title={canSetUsername ? 'Cancel' : 'Close'} variant="bare" onPress={cancel} />
      </View>
    </BottomSheetContentContainer>
  );
};

/**
 * Whoever opens the prompt must pass the same key to `showGlobalPrompt`. Hiding the global prompt
 * on close matters because a key left active would keep `shouldPresent` true.
 */
export const SetUsernameConfirmationPrompt = (props: ConfirmationProps) => {
  const { activePromptKey, hideGlobalPrompt } = useGlobalPrompts();
  return (
    <ModalPrompt
      name="setUsernameConfirmation"
      storageKey={setUsernameConfirmationPromptKey}
      shouldPresent={() => activePromptKey === setUsernameConfirmationPromptKey}
      onCloseCallback={hideGlobalPrompt}
    >
      <Confirmation {...props} />
    </ModalPrompt>
  );
};

const styles = StyleSheet.create({
  content: { gap: sizes.s3 },
  name: { marginVertical: sizes.s4 },
  buttons: { gap: sizes.s1 },
});
