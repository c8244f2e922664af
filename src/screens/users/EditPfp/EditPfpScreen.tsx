/*
 * Replaces the profile photo of the signed-in user. Picking a photo only yields a new address for
 * it in the picker hook's state; the user record changes when the editor hook saves that address.
 * Until then the new photo is shown as a preview in place of the existing one.
 */
import { StyleSheet, View } from 'react-native';
import { useGloballyCachedCurrentUser } from '@/account/useGloballyCachedCurrentUser';
import { useUpdateUser } from '@/api/users/userProfile';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { useEditorSubmit } from '@/components/fields/useEditorSubmit';
import { Avatar } from '@/components/images/Avatar';
import { buildScreen } from '@/components/screen/buildScreen';
import { sizes } from '@/components/theme/sizes';
import { usePickPfp } from '@/components/users/usePickPfp';

const EditPfpScreenContent = () => {
  const existing = useGloballyCachedCurrentUser()?.pfp?.url;
  // pfp is about the newly picked photo, not the saved one. With only a saved photo the screen
  // offers an upload, and Remove appears after a pick and calls clear, which isn't an update of
  // the user.
  const { pfp, pick, clear, isUploading } = usePickPfp('user-avatar');
  const updateUser = useUpdateUser();
  // Saving needs a picked photo. Remove is disabled meanwhile, so that the preview isn't cleared
  // while its address is being sent.
  const { isSaving } = useEditorSubmit({
    canSave: pfp !== undefined,
    save: () => updateUser({ pfp }),
    settleTime: 1_000,
    success: 'Pfp updated successfully',
    failure: 'Error updating pfp',
  });
  return (
    <View style={styles.page}>
      <Avatar pfpUrl={pfp ?? existing} diameter={100} />
      {pfp ? (
        <ButtonV2
          title="Remove"
          variant="destructive-outline"
          height="sm"
          disabled={isSaving}
          onPress={clear}
        />
      ) : (
        <ButtonV2 title="Upload photo" variant="secondary" height="sm" loading={isUploading} onPress={pick} />
      )}
    </View>
  );
};

export const EditPfpScreen = buildScreen({ name: 'EditPfp' }, EditPfpScreenContent);

const styles = StyleSheet.create({ page: { alignItems: 'center', gap: sizes.s4, padding: sizes.s8 } });
