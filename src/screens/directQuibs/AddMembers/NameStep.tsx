/*
 * Draws the row in which a new group gets its photo and its name. Both values belong to the
 * parent, which needs them when it creates the group. This row only shows them and passes edits,
 * picks and removals back.
 */
import { StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { GroupConversationImage } from '@/components/directQuibs/GroupConversationImage';
import { TextInputWithCounter } from '@/components/fields/TextInputWithCounter';
import { Octicons } from '@/components/glyphs/glyphSets';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { usePickPfp } from '@/components/users/usePickPfp';
import { CornerRemoveButton, maxGroupNameLength } from '../groupPieces';

type NameStepProps = {
  name: string;
  onChangeName: (name: string) => void;
  /**
   * The whole result of usePickPfp, called in the parent. Deriving the type from the hook keeps
   * the two in step, and the import is needed for types only.
   */
  photo: ReturnType<typeof usePickPfp>;
};

export const NameStep = ({ name, onChangeName, photo }: NameStepProps) => {
  const { colors, atoms } = useTheme();
  // The photo spot has three states: the image with a remove button, a loading indicator, and an
  // icon to press. The image is checked first, so the indicator shows only while there is no
  // `pfp`.
  return (
    <View style={styles.row}>
      {photo.pfp ? (
        <View>
          <GroupConversationImage imageURL={photo.pfp} diameter={48} />
          <CornerRemoveButton label="Remove image" onPress={photo.clear} />
        </View>
      ) : (
        <Press
          accessibilityLabel="Add image"
          loading={photo.isUploading}
          onPress={photo.pick}
          style={[styles.photo, { backgroundColor: colors.bgLightPurple }]}
        >
          {photo.isUploading ? (
            <LoadingIndicator />
          ) : (
            <Octicons name="people" size={20} color={colors.textAction} />
          )}
        </Press>
      )}
      <TextInputWithCounter
        autoFocus
        autoCorrect={false}
        autoCapitalize="sentences"
        clearButtonMode="never"
        maxLength={maxGroupNameLength}
        placeholder="Add group name"
        value={name}
        onChangeText={onChangeName}
        containerStyle={[atoms.flex1, styles.field]}
      />
    </View>
  );
};

/**
 * The empty photo spot is 48 by 48, like the image with its diameter of 48, so the name field
 * doesn't move when a photo comes or goes. A radius of 24 is half of that and makes the spot a
 * circle.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: sizes.s3,
    padding: sizes.s4,
    paddingBottom: sizes.s2,
  },
  photo: { width: 48, height: 48, borderRadius: 24, alignItems: 'center', justifyContent: 'center' },
  field: { marginTop: 2 },
});
