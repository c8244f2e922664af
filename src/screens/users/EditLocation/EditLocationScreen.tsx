/*
 * Edits the location of the signed-in user, which has to be chosen from search results and can't
 * be saved as free text. Typing produces a draft without a staged place, and that brings up the
 * search panel; pressing a result stages the place, hides the panel and permits saving. Emptying
 * the field stages a removal if a place was saved. While no search is shown, the opt-in for
 * location prompts fills its space.
 */
import { useState } from 'react';
import { Platform } from 'react-native';
import { useGloballyCachedCurrentUser } from '@/account/useGloballyCachedCurrentUser';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useUpdateUserLocation } from '@/api/users/userProfile';
import { EditableFormField } from '@/components/fields/EditableFormField';
import { EditorPage } from '@/components/fields/EditorPage';
import { useEditorSubmit } from '@/components/fields/useEditorSubmit';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { FreeTextFindLocation } from './FreeTextFindLocation';
import { LocationPrompts } from './LocationPrompts';
import { draftOfPlace, draftOfText, type LocationDraft } from './locationDraft';

/** Browsers don't know the phones' name for this autofill hint. */
const localityHint = Platform.OS === 'web' ? 'off' : 'postal-address-locality';

const EditLocationScreenContent = () => {
  const user = useGloballyCachedCurrentUser();
  const saved = user?.profile?.location;
  // Undefined until the first edit, and the field shows the saved description until then. An
  // emptied field has the query '', which the ?? in the field keeps, so the old description
  // doesn't spring back.
  const [draft, setDraft] = useState<LocationDraft>();
  // The only thing that can be saved. After typing 'Ber' the query is 'Ber' and this is undefined;
  // after a result is pressed it is that place.
  const staged = draft?.staged;
  const updateUserLocation = useUpdateUserLocation();
  const { trackEvent } = useAnalytics();

  const { isSaving } = useEditorSubmit({
    canSave: staged !== undefined,
    // The check on staged is for the types: canSave already requires it.
    save: async () => staged && updateUserLocation(staged),
    success: 'Successfully updated',
    failure: 'There was a problem updating your location.',
    onSaved: () => trackEvent(AmpEvent.SetLocation, { locationDescription: staged?.description }),
    // A removal has the place id '' and simply goes back. A chosen place rebuilds the stack with
    // the profile first and the users of that location on top, so going back from there leads to
    // the profile and not to this editor.
    leave: ({ pop, popToTop, push }) => {
      if (!staged?.placeId || !user) return pop();
      popToTop();
      push('User', { zun: user.zun, username: user.username });
      push('LocationUsers', staged);
    },
  });

  return (
    <EditorPage>
      <EditableFormField
        label="Location"
        placeholder="Enter your metro area"
        value={draft?.query ?? saved?.description ?? ''}
        onChangeText={text => setDraft(draftOfText(text, saved))}
        maxLength={64}
        autoCapitalize="none"
        autoCorrect={false}
        autoComplete={localityHint}
        editable={!isSaving}
      />
      <Text2 color="muted">Once set, your location will be public on your profile.</Text2>
      {draft?.query && !staged ? (
        <FreeTextFindLocation q={draft.query} onPressPrediction={place => setDraft(draftOfPlace(place))} />
      ) : (
        <LocationPrompts />
      )}
    </EditorPage>
  );
};

export const EditLocationScreen = buildScreen(
  { name: 'EditLocation', avoidKeyboard: true },
  EditLocationScreenContent,
);
