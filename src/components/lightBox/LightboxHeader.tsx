/*
 * Draws the bar over the gallery, with a button to close it and one to save the current picture.
 * Saving asks for permission, stores the picture and reports the result as a toast, while an
 * indicator takes the button's place. The bar fades with its visibility but stays mounted, so a
 * save that is under way keeps its state when the bar is hidden.
 */
import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useToast } from '@/components/toasts/useToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { mayAddToPhotos, savePicture } from '@/platform/savePicture';
import { showAlert } from '@/platform/showAlert';
import { openBrimlarkSettings } from '@/routing/urls';

const useSave = (address: string) => {
  const { show } = useToast();

  const { run: save, isBusy: isSaving } = useAsyncAction(
    async () => {
      // A refusal isn't an error: the alert offers the settings, and the return skips both the
      // saving and the success message.
      if (!(await mayAddToPhotos())) {
        showAlert('Vellomire needs permission to save photos', '', [
          { text: 'Cancel', style: 'cancel' },
          { text: 'Open settings', onPress: openBrimlarkSettings },
        ]);
        return;
      }
      // Has to be awaited, since a rejection must skip the success message below.
      await savePicture(address);
      show('Image saved', { type: 'success' });
    },
    { onError: () => show('Error saving image', { type: 'danger' }) },
  );

  return { isSaving, save };
};

/**
 * The button shows only an icon, so the label is all that a screen reader can announce.
 */
const HeaderButton = ({ label, name, onPress }: { label: string; name: string; onPress: () => void }) => {
  const { colors, atoms } = useTheme();
  return (
    <Press
      accessibilityLabel={label}
      hitSlop={hitSlop}
      onPress={onPress}
      style={styles.button}
      pressedStyle={atoms.opacity75}
    >
      <Octicons name={name} size={24} color={colors.textMuted} />
    </Press>
  );
};

/** The gallery's top bar, with a button that saves the current image. */
export const LightboxHeader = ({
  dismissLightbox,
  imageUrl,
  isVisible,
}: {
  dismissLightbox: () => void;
  imageUrl: string;
  isVisible: boolean;
}) => {
  const { colors } = useTheme();
  // The inset goes into the padding, so the buttons stay below the status bar while the background
  // reaches the top edge of the screen.
  const { top } = useSafeAreaInsets();
  const { isSaving, save } = useSave(imageUrl);
  // Starts at the final value, so a bar that is mounted hidden doesn't flash before the effect
  // runs.
  const opacity = useSharedValue(isVisible ? 1 : 0);
  const fade = useAnimatedStyle(() => ({ opacity: opacity.get() }));

  useEffect(() => {
    // Also runs on mounting, where it animates to the value already set and changes nothing.
    opacity.set(withTiming(isVisible ? 1 : 0, { duration: 50 }));
  }, [isVisible, opacity]);

  // At an opacity of 0 the buttons would still react to touches and be read aloud. Hence the
  // pointer events are switched off, which lets taps reach the picture beneath, and the bar is
  // hidden from assistive technology.
  return (
    <Animated.View
      aria-hidden={!isVisible}
      style={[
        styles.header,
        {
          paddingTop: top + sizes.s3,
          backgroundColor: colors.bgAppStartSemiTransparent,
          pointerEvents: isVisible ? 'auto' : 'none',
        },
        fade,
      ]}
    >
      <HeaderButton label="Close" name="x" onPress={dismissLightbox} />
      {isSaving ? (
        <LoadingIndicator style={styles.button} />
      ) : (
        <HeaderButton label="Save image" name="download" onPress={save} />
      )}
    </Animated.View>
  );
};

/**
 * The indicator uses the same 28×28 box as the buttons, so the bar doesn't move when a save starts
 * or ends.
 */
const styles = StyleSheet.create({
  header: {
    position: 'absolute',
    top: 0,
    left: 0,
    right: 0,
    flexDirection: 'row',
    justifyContent: 'space-between',
    paddingHorizontal: sizes.s4,
    paddingBottom: sizes.s3,
  },
  button: { width: 28, height: 28, alignItems: 'center', justifyContent: 'center' },
});
