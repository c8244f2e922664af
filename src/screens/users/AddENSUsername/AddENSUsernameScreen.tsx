/*
 * Adds an ENS name to the user's profile. The header's button starts the action, which checks the
 * name on the device first and calls the backend only if it passes. Either kind of failure ends up
 * in one problem state shown under the field, and success shows a toast and closes the screen.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { getEnsVerificationError, getFirstApiErrorBody } from '@/api/client/apiErrors';
import { useAddUserUsername } from '@/api/users/userProfile';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { EditableFormField } from '@/components/fields/EditableFormField';
import { EditorPage } from '@/components/fields/EditorPage';
import { useHeaderSubmit } from '@/components/fields/useEditorSubmit';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { usePush } from '@/routing/useNavigationMethods';

/** The normalization tables are large. */
const validate = async (name: string) => (await import('./validateEnsName')).validateEnsName(name);

/**
 * The link to connecting an address is offered only when the backend's verification error asks for
 * it; a name rejected on the device never has it.
 */
type Problem = { text?: string; offersLink?: boolean };

const ProblemLine = ({ text, offersLink }: Problem) => {
  const push = usePush();
  return (
    <View style={styles.problem}>
      <Text2 accessibilityRole="alert" color="danger">
        {text}
      </Text2>
      {offersLink && (
        <ButtonV2
          title="Connect address"
          variant="secondary"
          height="sm"
          onPress={() => push('ConnectAddress')}
        />
      )}
    </View>
  );
};

const AddENSUsernameScreenContent = () => {
  const [name, setName] = useState<string>();
  const [problem, setProblem] = useState<Problem>();
  const addUserUsername = useAddUserUsername();
  const toast = useRootToast();
  const navigateAfterWork = useNavigateAfterWork();

  const onError = (error: unknown) => {
    trackError(error);
    const body = getFirstApiErrorBody(error);
    setProblem({
      text: body?.message ?? 'Failed, please try again',
      offersLink: getEnsVerificationError(error)?.data.showConnectAddressLink,
    });
  };
  const { run: add, isBusy } = useAsyncAction(
    async (typed: string) => {
      const { isValid, error } = await validate(typed);
      if (!isValid) {
        // Replaces the whole problem, so a link offered by an earlier backend error disappears
        // along with its text.
        setProblem({ text: error });
        // False tells staysBusyIf that the user is still here, so the button becomes usable again
        // for a corrected name.
        return false;
      }
      await addUserUsername({ username: { name: typed, type: 'ens_l1' } });
      toast.show('ENS added');
      // The result decides whether the button stays busy: once the screen is on its way out, a
      // second press must not add the name again.
      return navigateAfterWork(({ pop }) => pop());
    },
    { onError, staysBusyIf: hasLeft => hasLeft },
  );
  // Disabled only until the first edit. A field that was filled and then cleared holds '', which
  // can be submitted and gets the validation message.
  useHeaderSubmit({
    actionTextOverload: 'Add',
    disabled: name === undefined,
    loading: isBusy,
    onPress: () => add(name ?? ''),
  });

  return (
    <EditorPage>
      <EditableFormField
        label="Add ENS"
        withLabel={false}
        placeholder="vellomire.eth"
        value={name ?? ''}
        onChangeText={setName}
        autoCapitalize="none"
        autoCorrect={false}
        autoFocus
      />
      {problem && <ProblemLine {...problem} />}
    </EditorPage>
  );
};

export const AddENSUsernameScreen = buildScreen({ name: 'AddENSUsername' }, AddENSUsernameScreenContent);

const styles = StyleSheet.create({ problem: { alignItems: 'flex-start', gap: sizes.s3 } });
