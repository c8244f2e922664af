/*
 * Lays out the preview that photos and videos share: the media on a stage, then the caption field,
 * then a bar with the conversation's name and the send button. The caption lives here while it is
 * edited and leaves by one of two ways, through send into useSendMedia or through onCancel. The
 * media itself comes in as children, and the upload as a function, so this component needs to know
 * neither kind.
 */
import { type PropsWithChildren, useRef, useState } from 'react';
import { type HostInstance, Keyboard, Pressable, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Press } from '@/components/buttons/Press';
import { TextInput } from '@/components/fields/TextInput';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { darkColors } from '@/components/theme/colors';
import { sizes } from '@/components/theme/sizes';
import { ClearOfToasts } from '@/components/toasts/ClearOfToasts';
import { useBackPress } from '@/platform/useBackPress';
import { useModalFocus } from '@/platform/useModalFocus';
import { bottomTabBarHeight } from '@/state/BottomTab';
import { useKeyboardVisibility } from '@/utilities/useKeyboardVisibility';
import { SendButton } from '../composer/SendButton';
import { type MediaSending, useSendMedia } from './useSendMedia';

/**
 * The MediaSending part is not used here directly but collected as the rest props and given to
 * useSendMedia.
 */
export type MediaPreviewProps = MediaSending & {
  label: string;
  conversationName: string;
  /** The initial caption. */
  existingNormalizedText: string;
  /**
   * Receives the caption as it stands at that moment, not the initial one.
   */
  onCancel: (caption: string) => void;
};

/** A full-screen photo or video with a caption field and a send button. It is dark in both themes. */
export const MediaPreview = ({
  label,
  conversationName,
  existingNormalizedText,
  onCancel,
  children,
  ...sending
}: PropsWithChildren<MediaPreviewProps>) => {
  const { top } = useSafeAreaInsets();
  const { isVisible, keyboardHeight } = useKeyboardVisibility();
  // Only the first render reads existingNormalizedText. A later change of the prop doesn't touch
  // what has been typed, so a new asset needs a new mount.
  const [caption, setCaption] = useState(existingNormalizedText);
  // isBusy shows the send button as loading while an attempt runs. Closing stays possible, and the
  // unmount that follows aborts the attempt.
  const { run: send, isBusy } = useSendMedia(sending);
  const layer = useRef<HostInstance>(null);
  const cancel = () => onCancel(caption);
  // The back button takes the same path as Close, so the caption is handed over either way.
  useBackPress(cancel);
  useModalFocus(layer, true);
  // The layer fills its parent, so padding keeps its content clear of the status bar and of
  // whatever covers the bottom. The two bottom values replace each other: a keyboard 300 high
  // gives 300, without the tab bar's height on top.
  const insets = { paddingTop: top, paddingBottom: isVisible ? keyboardHeight : bottomTabBarHeight };
  // Order matters within the stage. The veil comes after the media, so a tap on the media
  // dismisses the keyboard, and before Close, which therefore stays pressable while the keyboard
  // is up.
  return (
    <View
      ref={layer}
      role="dialog"
      aria-modal
      aria-label={label}
      style={[StyleSheet.absoluteFill, styles.layer, insets]}
    >
      <View style={styles.stage}>
        {children}
        {isVisible && (
          <Pressable
            accessible={false}
            onPress={Keyboard.dismiss}
            style={[StyleSheet.absoluteFill, styles.veil]}
          />
        )}
        <Press accessibilityLabel="Close" onPress={cancel} style={styles.close}>
          <Octicons name="x" size={20} color={darkColors.textLight} />
        </Press>
      </View>
      <TextInput
        variant="bare"
        placeholder="Add a caption..."
        placeholderTextColor={darkColors.textMuted}
        value={caption}
        onChangeText={setCaption}
        containerStyle={styles.caption}
        inputStyle={styles.captionText}
      />
      <View style={styles.bar}>
        <ClearOfToasts />
        <View style={styles.pill}>
          <Text2 size="sm" color="light" numberOfLines={1}>
            {conversationName}
          </Text2>
        </View>
        <SendButton diameter={44} loading={isBusy} onPress={() => send(caption)} />
      </View>
    </View>
  );
};

/**
 * Colours come from darkColors and not from the current theme, which keeps the layer dark in both.
 */
const styles = StyleSheet.create({
  layer: { backgroundColor: 'black', gap: sizes.s3 },
  stage: { flex: 1, justifyContent: 'center', overflow: 'hidden' },
  veil: { backgroundColor: darkColors.bgDirectQuibsImagePreview },
  close: {
    position: 'absolute',
    top: sizes.s3,
    left: sizes.s3,
    width: 44,
    height: 44,
    borderRadius: 22,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: darkColors.bgMuted,
  },
  caption: { marginHorizontal: sizes.s4, borderRadius: 22, backgroundColor: darkColors.bgMuted },
  captionText: { paddingHorizontal: sizes.s4, color: darkColors.textLight },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: sizes.s4,
    paddingBottom: sizes.s2,
  },
  pill: {
    maxWidth: '80%',
    paddingHorizontal: sizes.s3,
    paddingVertical: sizes.s2,
    borderRadius: 17,
    backgroundColor: darkColors.bgMuted,
  },
});
