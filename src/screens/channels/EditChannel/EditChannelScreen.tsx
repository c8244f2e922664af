/*
 * Menu for editing a channel. Name and description open their own screens, the image is changed
 * right here, and the remaining entries are shown disabled because they have no handler. Changing
 * the image runs through two actions, one that picks and one that uploads and then updates the
 * channel; the busy state of the second puts a loading indicator over the menu.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { useUpdateChannel } from '@/api/channels/ownedChannels';
import { useUploadCloudflareImage } from '@/api/images/uploadCloudflareImage';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { pickImageWithPermission, toPfpUrl, trackImageError } from '@/components/images/pickImage';
import type { ScreenProps } from '@/components/screen/buildScreen';
import { buildScreen } from '@/components/screen/buildScreen';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { showAlert } from '@/platform/showAlert';
import { usePush } from '@/routing/useNavigationMethods';
import { alertFailure } from '../saving';

/**
 * The default subtitle suits entries without a handler, such as "Rituals". An entry with onPress
 * has to bring its own subtitle, or it would work and still say that it is available on web.
 */
type MenuEntryProps = { icon: string; title: string; subtitle?: string; onPress?: () => unknown };

/** Without `onPress` the change can only be made on the web. */
const MenuEntry = ({ icon, title, subtitle = 'Available on web', onPress }: MenuEntryProps) => {
  const { colors, atoms } = useTheme();
  // The presence of onPress decides the whole look: without it the row is disabled and at half
  // opacity, the icon is muted and the chevron is gone.
  return (
    <Press
      hitSlop={0}
      disabled={!onPress}
      onPress={onPress}
      style={[atoms.borderB, styles.entry, !onPress && styles.disabled]}
      pressedStyle={{ backgroundColor: colors.bgFaint }}
    >
      <View style={[styles.circle, { backgroundColor: colors.bgFaint }]}>
        <Octicons name={icon} size={20} color={onPress ? colors.textDefault : colors.textMuted} />
      </View>
      <View style={atoms.flex1}>
        <Text2 size="lg" weight="medium">
          {title}
        </Text2>
        <Text2 size="sm" color="faint">
          {subtitle}
        </Text2>
      </View>
      {onPress && <Octicons name="chevron-right" size={24} color={colors.textFaint} />}
    </Press>
  );
};

const failureTitle = 'Error changing channel image';

/**
 * Picking and uploading are separate actions so that isUploading covers only the upload and the
 * channel update. With a single action the indicator would already be up while the user is still
 * choosing a picture.
 */
const useChangeImage = (key: string) => {
  const uploadImage = useUploadCloudflareImage();
  const updateChannel = useUpdateChannel();
  const toast = useRootToast();
  const { run: upload, isBusy: isUploading } = useAsyncAction(
    async (uri: string) => {
      const uploaded = await uploadImage({ uri, name: 'channel-image' });
      // An upload can also fail by returning nothing. Throwing sends that case to the same onError
      // as a rejection and stops before the channel is touched.
      if (!uploaded) throw new Error('The image service rejected the upload');
      // Runs after the upload has finished, so a failed upload leaves the channel with its present
      // image.
      await updateChannel({ key, imageUrl: toPfpUrl(uploaded.imageUrl) });
      toast.show('Channel image updated', { type: 'success' });
    },
    { onError: error => alertFailure(failureTitle, error) },
  );
  const { run: changeImage } = useAsyncAction(
    async () => {
      const image = await pickImageWithPermission();
      // Leaving the picker without an image ends the action quietly, with no indicator and no
      // message.
      if (image) await upload(image.uri);
    },
    {
      // Serves failures of the picking step, which come before any upload. Those of the upload and
      // the update have their own handler above.
      onError: error => {
        trackImageError(error);
        showAlert(failureTitle, 'There was a problem uploading your image, please try again later');
      },
    },
  );
  return { changeImage, isUploading };
};

const EditChannelScreenContent = ({ route }: ScreenProps<'EditChannel'>) => {
  const { channelKey } = route.params;
  const { colors, atoms } = useTheme();
  const { changeImage, isUploading } = useChangeImage(channelKey);
  const push = usePush();
  // The indicator comes after the menu and fills the same area, so it is drawn on top. aria-hidden
  // takes the covered menu away from screen readers too, which would otherwise still find its
  // entries.
  return (
    <>
      <ScrollView style={atoms.borderT} aria-hidden={isUploading}>
        <MenuEntry
          icon="pencil"
          title="Change display name"
          subtitle="A friendly title for your followers"
          onPress={() => push('EditChannelName', { channelKey })}
        />
        <MenuEntry
          icon="note"
          title="Edit description"
          subtitle="Tell people why they should join"
          onPress={() => push('EditChannelDescription', { channelKey })}
        />
        <MenuEntry
          icon="issue-draft"
          title="Change image"
          subtitle="Make your channel recognizable"
          onPress={changeImage}
        />
        <MenuEntry icon="iterations" title="Rituals" />
        <MenuEntry icon="person-add" title="Configure moderation" />
        <MenuEntry icon="key" title="Change owner" />
      </ScrollView>
      {isUploading && (
        <FullScreenLoadingIndicator
          message="Updating image"
          style={[StyleSheet.absoluteFill, { backgroundColor: colors.bgAppStartSemiTransparent }]}
        />
      )}
    </>
  );
};

export const EditChannelScreen = buildScreen({ name: 'EditChannel' }, EditChannelScreenContent);

const styles = StyleSheet.create({
  entry: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, padding: sizes.s4 },
  circle: { width: 40, height: 40, borderRadius: 20, alignItems: 'center', justifyContent: 'center' },
  disabled: { opacity: 0.5 },
});
