/*
 * Tells the user in a modal that the follow limit is reached, and offers a help link and a close
 * button. Other code opens it through the global prompt state, by making this prompt's key the
 * active one. Closing it calls `hideGlobalPrompt`, which ends the round.
 */
import { useIsFocused } from '@react-navigation/native';
import { StyleSheet } from 'react-native';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { Button } from '@/components/buttons/Button';
import { ModalPrompt } from '@/components/prompts/ModalPrompt';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { Link } from '@/components/text/Link';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { followsHelpUrl } from '@/settings';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { followsDisabledPromptKey } from '@/storage/promptKeys';
import { useOnMount } from '@/utilities/hooks';

const Explanation = () => {
  // `close` acts on the surrounding sheet, so this content is a component of its own, rendered
  // inside `ModalPrompt`.
  const { close } = useSheet();
  const { trackEvent } = useAnalytics();
  // The event is tied to the content's mount. The mount of `FollowsDisabledPrompt` would say
  // nothing about whether the prompt was seen.
  useOnMount(() => trackEvent(AmpEvent.ShowFollowsDisabledPrompt));
  return (
    <BottomSheetContentContainer style={styles.content}>
      <Text2 accessibilityRole="header" size="2xl" weight="bold">
        Follows
      </Text2>
      <Text2 color="muted" numberOfLines={2}>
        You have reached your max follows limit.
      </Text2>
      <Link title="Learn more" onPress={() => openAddress(followsHelpUrl).catch(trackError)} />
      <Button title="Close" variant="muted" style={styles.close} onPress={() => close()} />
    </BottomSheetContentContainer>
  );
};

/** Every profile in every stack mounts this; only the focused one presents it. */
export const FollowsDisabledPrompt = () => {
  // The active key is shared by the mounted copies. As long as it stays set, another profile that
  // gains focus meets `shouldPresent` too, which is why closing has to report back.
  const { activePromptKey, hideGlobalPrompt } = useGlobalPrompts();
  const isFocused = useIsFocused();
  return (
    <ModalPrompt
      name="followsDisabled"
      storageKey={followsDisabledPromptKey}
      shouldPresent={() => isFocused && activePromptKey === followsDisabledPromptKey}
      onCloseCallback={hideGlobalPrompt}
    >
      <Explanation />
    </ModalPrompt>
  );
};

const styles = StyleSheet.create({ content: { gap: sizes.s2 }, close: { marginTop: sizes.s4 } });
