/*
 * Edits the bio of the signed-in user. The field works on a local copy of the cached text, and the
 * shared editor hook gets the rule for saving, the request and the messages. Nothing is sent while
 * the user types.
 */
import { useState } from 'react';
import { useGloballyCachedCurrentUser } from '@/account/useGloballyCachedCurrentUser';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useUpdateUser } from '@/api/users/userProfile';
import { EditableFormField } from '@/components/fields/EditableFormField';
import { EditorPage } from '@/components/fields/EditorPage';
import { useEditorSubmit } from '@/components/fields/useEditorSubmit';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';

const EditBioScreenContent = () => {
  const current = useGloballyCachedCurrentUser()?.profile?.bio?.text;
  // The cached bio is only the starting value. A later change of the cache moves `current`, and
  // with it the comparison below, but doesn't overwrite what has been typed.
  const [bio, setBio] = useState(current ?? '');
  const updateUser = useUpdateUser();
  const { trackEvent } = useAnalytics();
  // Emptying the field counts as a change as well: '' differs from a saved text, so a bio can be
  // cleared.
  useEditorSubmit({
    canSave: bio !== current,
    save: () => updateUser({ bio }),
    settleTime: 500,
    success: 'Bio updated successfully',
    failure: 'Error updating bio',
    // A missing or empty earlier bio makes this a creation, any other an update.
    onSaved: () => trackEvent(current ? AmpEvent.UpdatedBio : AmpEvent.CreatedBio),
  });
  return (
    <EditorPage>
      <EditableFormField
        label="Bio"
        placeholder="What I'm working on..."
        value={bio}
        onChangeText={setBio}
        maxLength={160}
        multiline
        numberOfLines={4}
      />
      <Text2 color="muted">Tell us a little more about yourself — up to 160 characters.</Text2>
    </EditorPage>
  );
};

export const EditBioScreen = buildScreen({ name: 'EditBio' }, EditBioScreenContent);
