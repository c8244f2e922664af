/*
 * Lets someone set a user's quality rating, with a badness number for low quality and a free-text
 * reason. The route params seed the form, local state holds the edits, and nothing is sent until
 * Update is pressed. The rules for what may be typed and saved come from the rating helpers, which
 * serve both the button's disabled state and the save action. Saving then asks for confirmation if
 * needed, writes the rating and leaves the screen.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { UserQualityValue } from '@/api/records/UserResult';
import { useSetUserQuality } from '@/api/users/userQuality';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { Textarea } from '@/components/fields/Textarea';
import { TextInput } from '@/components/fields/TextInput';
import { Octicons } from '@/components/glyphs/glyphSets';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useToast } from '@/components/toasts/useToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { askToConfirm } from '@/platform/askToConfirm';
import { resolveUsername } from '@/utilities/userNames';
import { canSaveQuality, nextBadness } from './rating';

/**
 * The radio group shows the options in this order. Unranked can be selected like the rest, but
 * canSaveQuality refuses it, so Update stays disabled while it is chosen.
 */
const options: { value: UserQualityValue; label: string; icon: string }[] = [
  { value: 'high', label: 'High quality', icon: 'star' },
  { value: 'good', label: 'Good quality', icon: 'thumbsup' },
  { value: 'neutral', label: 'Neutral quality', icon: 'dash' },
  { value: 'low', label: 'Low quality', icon: 'thumbsdown' },
  { value: 'spam', label: 'Spam', icon: 'trash' },
  { value: 'harmful', label: 'Harmful', icon: 'stop' },
  { value: 'unranked', label: 'Unranked', icon: 'circle' },
  { value: 'automated', label: 'Automated', icon: 'dependabot' },
];

type OptionProps = { label: string; icon: string; isSelected: boolean; onPress: () => void };

const UserQualityOption = ({ label, icon, isSelected, onPress }: OptionProps) => {
  const { colors, atoms } = useTheme();
  return (
    <Press
      accessibilityRole="radio"
      aria-checked={isSelected}
      onPress={onPress}
      style={[styles.option, atoms.rounded, isSelected && { backgroundColor: colors.bgLightPurple }]}
    >
      <Octicons name={icon} size={16} />
      <Text2 weight={isSelected ? 'semibold' : 'regular'}>{label}</Text2>
    </Press>
  );
};

type BadnessProps = { badness?: number; isEditable: boolean; onChange: (badness?: number) => void };

/**
 * A badness of 0 and an undefined one both show as an empty field. Clearing the field gives 0
 * through nextBadness, so the two directions agree. The field is muted and locked unless the
 * quality is low.
 */
const BadnessField = ({ badness, isEditable, onChange }: BadnessProps) => {
  const color = isEditable ? 'default' : 'muted';
  return (
    <View style={styles.field}>
      <Text2 weight="semibold" color={color}>
        Low quality badness
      </Text2>
      <Text2 size="sm" color={color}>
        0 to 100, 0 = visible to non-followers, 100 = invisible to non-followers
      </Text2>
      <TextInput
        accessibilityLabel="Low quality badness"
        value={badness ? String(badness) : ''}
        onChangeText={text => onChange(nextBadness(badness, text))}
        editable={isEditable}
        maxLength={3}
        inputMode="numeric"
        autoCorrect={false}
      />
    </View>
  );
};

const UserQualityScreenContent = ({ route: { params } }: ScreenProps<'UserQuality'>) => {
  const { user } = params;
  // The params only give the starting values; later changes to them don't reach this state while
  // the screen stays mounted.
  const [quality, setQuality] = useState(params.quality);
  const [badness, setBadness] = useState<number | undefined>(params.badness ?? 0);
  const [reason, setReason] = useState('');
  const setUserQuality = useSetUserQuality();
  const navigation = useNavigation();
  const toast = useToast();

  // Choosing low restores the badness from the params, not the last typed number, and any other
  // choice clears it. With 30 in the params, typing 50, then choosing good and low again, brings
  // back 30.
  const select = (value: UserQualityValue) => {
    setBadness(value === 'low' ? (params.badness ?? 0) : undefined);
    setQuality(value);
  };
  const confirmHarmful = () =>
    askToConfirm({
      title: `Sure you want to mark ${resolveUsername(user)} as harmful?`,
      message: 'This will clear out their profile',
      confirm: 'Mark harmful',
      isDestructive: true,
    });
  // Order matters here: the validity check comes first, then the confirmation, then the write.
  // Declining the confirmation returns quietly, without a toast and with the form intact.
  const { run: save, isBusy } = useAsyncAction(
    async () => {
      // Besides stopping an invalid save, this type guard narrows quality, so below it can be
      // neither undefined nor unranked.
      if (!canSaveQuality(quality, reason)) return;
      if (quality === 'harmful' && !(await confirmHarmful())) return;
      const { zun, username } = user;
      // Badness is sent only with low quality. The state can hold a number under another quality,
      // because it starts from the params or 0 whatever the initial rating is.
      await setUserQuality({
        zun,
        username,
        quality,
        badness: quality === 'low' ? badness : undefined,
        reason,
      });
      // The user may have moved on while the request ran; going back without this check could
      // close a different screen.
      if (navigation.isFocused()) navigation.goBack();
    },
    {
      // A failure skips goBack, so the screen stays open with the entries still in place for
      // another try.
      onError: error => {
        trackError(error);
        toast.show('Error updating quality', { type: 'danger' });
      },
    },
  );

  return (
    <ScrollView contentContainerStyle={styles.content} keyboardShouldPersistTaps="handled">
      <View accessibilityRole="radiogroup" accessibilityLabel="Quality">
        {options.map(({ value, ...option }) => (
          <UserQualityOption
            key={value}
            {...option}
            isSelected={value === quality}
            onPress={() => select(value)}
          />
        ))}
      </View>
      <BadnessField badness={badness} isEditable={quality === 'low'} onChange={setBadness} />
      <View style={styles.field}>
        <Text2 weight="semibold">Reason (required for Harmful):</Text2>
        <Textarea
          accessibilityLabel="Reason"
          value={reason}
          onChangeText={setReason}
          numberOfLines={3}
          inputStyle={{ minHeight: 80 }}
          maxLength={256}
          autoCapitalize="none"
          autoCorrect
        />
      </View>
      <ButtonV2 title="Update" disabled={!canSaveQuality(quality, reason)} loading={isBusy} onPress={save} />
    </ScrollView>
  );
};

export const UserQualityScreen = buildScreen(
  { name: 'UserQuality', avoidKeyboard: true },
  UserQualityScreenContent,
);

const styles = StyleSheet.create({
  content: { gap: sizes.s4, padding: sizes.s4 },
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    minHeight: 44,
    paddingHorizontal: sizes.s3,
  },
  field: { gap: sizes.s1 },
});
