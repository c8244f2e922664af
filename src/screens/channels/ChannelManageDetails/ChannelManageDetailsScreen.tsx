/*
 * Edits a channel's picture, name, description and external link. The form starts from the loaded
 * channel, and saving compares it with that starting point to send an update, if there is one. A
 * new picture uploads separately from the form, so saving first waits for it and then adds its URL
 * to the update.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useChannel } from '@/api/channels/channels';
import { useUpdateChannel } from '@/api/channels/ownedChannels';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { ChannelPicture } from '@/components/channels/ChannelPicture';
import type { FieldProps } from '@/components/fields/Field';
import { TextInputWithCounter } from '@/components/fields/TextInputWithCounter';
import type { GlyphProps } from '@/components/glyphs/glyphSets';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Badge } from '@/components/quibs/header/Badge';
import type { ScreenProps } from '@/components/screen/buildScreen';
import { buildScreen } from '@/components/screen/buildScreen';
import { FormScrollView } from '@/components/screen/FormScrollView';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import type { DetailsForm } from '../channelForms';
import { descriptionField, detailsUpdate, nameField, toDetailsForm } from '../channelForms';
import { useSaveAndClose } from '../saving';
import { useNewPicture } from './useNewPicture';

/**
 * Takes just the colour from the button and sets its own size.
 */
const ImageIcon = ({ color }: GlyphProps) => <Octicons name="image" size={18} color={color} />;

/**
 * The label is both the visible caption and the accessibility label. The remaining props are
 * spread last, so a caller can override the defaults before them.
 */
const LabelledField = ({ label, ...props }: FieldProps & { label: string; maxLength: number }) => (
  <View style={styles.field}>
    <Text2 size="sm" weight="medium" color="muted">
      {label}
    </Text2>
    <TextInputWithCounter accessibilityLabel={label} autoCorrect={false} clearButtonMode="never" {...props} />
  </View>
);

const ChannelManageDetailsScreenContent = ({ route }: ScreenProps<'ChannelManageDetails'>) => {
  const key = route.params.channelKey;
  const { data: channel } = useChannel({ key });
  // Captured once, on mount. If the channel is fetched again while someone types, neither their
  // edits nor the baseline for the comparison shifts.
  const [initial] = useState(() => toDetailsForm(channel));
  const [form, setForm] = useState(initial);
  const { previewUri, pick, waitForUpload } = useNewPicture();
  const updateChannel = useUpdateChannel();
  const toast = useRootToast();

  const { run: save, isBusy } = useSaveAndClose(
    async () => {
      // Must come before the comparison, because a new picture alone is enough to make an update.
      const { imageUrl, hasFailed } = await waitForUpload();
      // A failed upload ends the save with false before anything is sent, so the text changes
      // don't go out without the picture.
      if (hasFailed) return false;
      const update = detailsUpdate(initial, form, imageUrl);
      // Nothing changed, which counts as success: no request is made and no toast appears.
      if (!update) return true;
      // Awaited, so the success toast waits for the server and a rejection reaches the handler
      // below instead.
      await updateChannel({ key, ...update });
      toast.show('Channel updated');
      return true;
    },
    cause => {
      // Wrapped in a new error with a fixed message; the original stays attached as its cause.
      trackError(new Error('Failed to update channel', { cause }));
      toast.show('Failed to updated channel', { type: 'danger', placement: 'top' });
    },
  );

  // Supplies the value and change handler for one text field, keyed by its name in the form, so
  // the inputs can't mix up which field they read and write.
  const bind = (field: keyof DetailsForm) => ({
    value: form[field],
    // Builds on the current state rather than the rendered one, so two changes in quick succession
    // don't undo each other.
    onChangeText: (text: string) => setForm(current => ({ ...current, [field]: text })),
  });
  // The picked image is previewed at once, ahead of its upload, and can't be replaced while a save
  // is running. Saving needs the link's title and target to be both filled or both empty: a title
  // of "Docs" with no target compares false with true, which differ, so the button is disabled.
  return (
    <FormScrollView
      bottomOffset={sizes.s12}
      keyboardDismissMode="on-drag"
      contentContainerStyle={styles.form}
    >
      <View style={styles.picture}>
        <ChannelPicture imageUrl={previewUri ?? channel.imageUrl} diameter={108} />
        <ButtonV2
          title="Change image"
          variant="tertiary"
          height="sm"
          Icon={ImageIcon}
          disabled={isBusy}
          onPress={pick}
        />
      </View>
      <LabelledField label="Channel name" {...nameField} {...bind('name')} />
      <LabelledField label="Description" {...descriptionField} {...bind('description')} />
      <View style={styles.field}>
        <View style={styles.heading}>
          <Text2 weight="medium" accessibilityRole="header">
            External Link
          </Text2>
          <Badge label="Optional" color="secondary" size="xs" />
        </View>
        <Text2 size="sm" color="muted">
          Link to a frame or a website from your channel page.
        </Text2>
      </View>
      <LabelledField label="Title" maxLength={16} multiline numberOfLines={1} {...bind('title')} />
      <LabelledField label="Target" maxLength={256} multiline numberOfLines={1} {...bind('target')} />
      <ButtonV2
        title="Save changes"
        disabled={!form.title !== !form.target}
        loading={isBusy}
        onPress={save}
      />
    </FormScrollView>
  );
};

export const ChannelManageDetailsScreen = buildScreen(
  { name: 'ChannelManageDetails' },
  ChannelManageDetailsScreenContent,
);

const styles = StyleSheet.create({
  form: { gap: sizes.s3, padding: sizes.s4 },
  picture: { alignItems: 'center', gap: sizes.s3 },
  field: { gap: sizes.s1 },
  heading: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
});
