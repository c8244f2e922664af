/*
 * Edits the display name of the signed-in user. The typed text is checked on each render, and that
 * one result both blocks saving and supplies the message under the field, so the two can't
 * disagree. The shared editor hook does the saving with the text as typed.
 */
import { useState } from 'react';
import { useGloballyCachedCurrentUser } from '@/account/useGloballyCachedCurrentUser';
import { useUpdateUser } from '@/api/users/userProfile';
import { EditableFormField } from '@/components/fields/EditableFormField';
import { EditorPage } from '@/components/fields/EditorPage';
import { useEditorSubmit } from '@/components/fields/useEditorSubmit';
import { ErrorText } from '@/components/onboarding/ErrorText';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { displayNameError, maxDisplayNameBytes } from '@/components/users/displayName';

const EditDisplayNameScreenContent = () => {
  const current = useGloballyCachedCurrentUser()?.displayName;
  // Takes the cached name once, when the screen mounts. Later changes of the cache affect only the
  // comparison with `current`.
  const [displayName, setDisplayName] = useState(current ?? '');
  const nameError = displayNameError(displayName);
  const updateUser = useUpdateUser();
  // The empty text has a condition of its own, so saving a blank name is refused whatever the name
  // check says about it. The text isn't trimmed, so an added space already counts as a change.
  useEditorSubmit({
    canSave: displayName !== '' && displayName !== current && !nameError,
    save: () => updateUser({ displayName }),
    settleTime: 500,
    success: 'Display name updated successfully',
    failure: 'Error updating display name',
  });
  return (
    <EditorPage>
      <EditableFormField
        label="Display name"
        placeholder="My name is..."
        value={displayName}
        onChangeText={setDisplayName}
        maxLength={maxDisplayNameBytes}
        autoCapitalize="words"
        autoComplete="name"
        autoCorrect
      />
      <Text2 color="muted">Your full name — up to 32 characters.</Text2>
      <ErrorText message={nameError} />
    </EditorPage>
  );
};

export const EditDisplayNameScreen = buildScreen({ name: 'EditDisplayName' }, EditDisplayNameScreenContent);
