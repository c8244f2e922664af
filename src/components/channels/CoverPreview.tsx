/*
 * Shows a picked cover image over the whole screen and saves it as the channel's header image when
 * the user applies it. The upload starts on mount and its promise is kept in a ref, so "Apply"
 * only waits for what is left of it. After that the image is prefetched in the background, the
 * channel is updated and the preview closes. If the preview goes away before the upload is done,
 * nothing is saved and no error is shown.
 */
import { Image } from 'expo-image';
import { useEffect, useRef } from 'react';
import { type HostInstance, StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { useUpdateChannel } from '@/api/channels/ownedChannels';
import { useUploadCloudflareImage } from '@/api/images/uploadCloudflareImage';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { wrapWithImageCdnForPrefetching } from '@/components/images/imageAddresses';
import { imageRequestHeaders } from '@/components/images/imageRequestHeaders';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { logErrorInDevOnly } from '@/errors/devLog';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useBackPress } from '@/platform/useBackPress';
import { useModalFocus } from '@/platform/useModalFocus';
import { bottomTabBarHeight } from '@/state/BottomTab';
import type { PickedCover } from '@/state/ChannelHeaderImageUploadPreview';
import { useOnMount } from '@/utilities/hooks';
import { useKeyboardVisibility } from '@/utilities/useKeyboardVisibility';

type CoverPreviewProps = { cover: PickedCover; close: () => void };

/**
 * Used both for the error that is thrown without an upload result and for the text of the toast.
 */
const failure = 'Failed to upload image';

/** Starts uploading on mount, while the user is still looking at the image. */
const useApplyCover = ({ cover: { uri, channelKey }, close }: CoverPreviewProps) => {
  const uploadImage = useUploadCloudflareImage();
  const updateChannel = useUpdateChannel();
  const toast = useRootToast();
  // The promise is kept rather than its result, so "Apply" works before and after the upload ends.
  // Pressing it again waits for the same promise and starts no second upload.
  const upload = useRef<ReturnType<typeof uploadImage>>(undefined);
  // Tells the async steps below whether the preview is still mounted. A ref is needed because they
  // outlive the render that started them.
  const isOpen = useRef(false);

  useOnMount(() => {
    upload.current = uploadImage({ uri, name: 'channel-header-img' });
    // "Apply" reports the failure.
    upload.current.catch(logErrorInDevOnly);
  });
  useEffect(() => {
    // Set here and not just as the initial value, so that an effect that is cleaned up and run
    // again turns it back on.
    isOpen.current = true;
    return () => {
      isOpen.current = false;
    };
  }, []);

  const report = (error: unknown) => {
    trackError(error);
    toast.show(failure, { type: 'danger' });
  };
  return useAsyncAction(
    async () => {
      // Rejects if the upload failed, even if that was long before the press, and `onError` then
      // reports it.
      const uploaded = await upload.current;
      // The user left while the upload was running, so the channel keeps its current header image.
      if (!isOpen.current) return;
      if (!uploaded) throw new Error(failure);
      const url = uploaded.imageUrl;
      // Not awaited: a failed prefetch is only logged and doesn't hold up the update.
      Image.prefetch(wrapWithImageCdnForPrefetching({ url }), {
        cachePolicy: 'disk',
        headers: imageRequestHeaders,
      }).catch(logErrorInDevOnly);
      // The error is caught here, so a failed update shows the toast and the preview still closes.
      // It is reported even if the preview is gone by then, unlike a failed upload.
      await updateChannel({ key: channelKey, headerImageUrl: url }).catch(report);
      close();
    },
    { onError: error => isOpen.current && report(error) },
  );
};

export const CoverPreview = ({ cover, close }: CoverPreviewProps) => {
  const { colors } = useTheme();
  const { top } = useSafeAreaInsets();
  // The bottom padding is the keyboard's height while it is visible and the tab bar's height
  // otherwise, which keeps the image centered in the space that is left.
  const { isVisible, keyboardHeight } = useKeyboardVisibility();
  const { run: apply, isBusy } = useApplyCover({ cover, close });
  const layer = useRef<HostInstance>(null);
  useBackPress(close);
  useModalFocus(layer, true);
  return (
    <View
      ref={layer}
      role="dialog"
      aria-modal
      aria-label="New cover"
      style={[
        StyleSheet.absoluteFill,
        styles.layer,
        { paddingTop: top, paddingBottom: isVisible ? keyboardHeight : bottomTabBarHeight },
      ]}
    >
      <View style={styles.bar}>
        <Press
          accessibilityLabel="Close"
          hitSlop={hitSlop}
          onPress={close}
          style={[styles.close, { backgroundColor: colors.bgTranslucentWhite }]}
        >
          <Octicons name="x" size={18} color={colors.textLight} />
        </Press>
        <Press accessibilityLabel="Apply" hitSlop={hitSlop} loading={isBusy} onPress={apply}>
          {isBusy ? (
            <LoadingIndicator color={colors.textLight} />
          ) : (
            <Text2 color="light" weight="semibold">
              Apply
            </Text2>
          )}
        </Press>
      </View>
      <View style={styles.stage}>
        <Image source={{ uri: cover.uri }} accessibilityLabel="" style={styles.image} />
      </View>
    </View>
  );
};

const styles = StyleSheet.create({
  layer: { backgroundColor: 'black' },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    height: 48,
    paddingHorizontal: sizes.s4,
  },
  close: { width: 32, height: 32, borderRadius: 16, alignItems: 'center', justifyContent: 'center' },
  stage: { flex: 1, justifyContent: 'center', overflow: 'hidden' },
  image: { width: '100%', aspectRatio: 1 },
});
