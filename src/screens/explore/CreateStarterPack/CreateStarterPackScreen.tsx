import { useIsFocused } from '@react-navigation/native';
import { useReducer } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useCreateStarterPack, useUpdateStarterPack } from '@/api/explore/starterPacks';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { useBackGuard } from '@/components/onboarding/useBackGuard';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useBackPress } from '@/platform/useBackPress';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { CreateStarterPacksDetails } from './CreateStarterPacksDetails';
import { CreateStarterPacksSearchUsers } from './CreateStarterPacksSearchUsers';
import {
  canContinue,
  hasDetails,
  initialWizardState,
  maxMembers,
  memberHint,
  reducer,
  type WizardState,
} from './wizard';

const useSavePack = ({ existingStarterPackId, name, description, labels, users }: WizardState) => {
  const { zun } = useCurrentUser_UNSAFE();
  const createStarterPack = useCreateStarterPack();
  const updateStarterPack = useUpdateStarterPack();
  const { trackEvent } = useAnalytics();
  const navigateAfterWork = useNavigateAfterWork();
  const content = { zun, name, description, labels, zuns: users.map(user => user.zun) };

  const update = async (id: string) => {
    await updateStarterPack({ ...content, id });
    trackEvent(SharedAmpEvent.UpdateStarterPack, { name, starterPackId: id });
    return id;
  };
  const create = async () => {
    const { id } = await createStarterPack(content);
    const itemCount = users.length;
    trackEvent(SharedAmpEvent.CreateStarterPack, {
      creatorZun: zun,
      name,
      description,
      itemCount,
      starterPackId: id,
    });
    return id;
  };

  const { run, release, isBusy } = useAsyncAction(
    async () => {
      const id = await (existingStarterPackId ? update(existingStarterPackId) : create());
      return encodeURI(id);
    },
    // Until the wizard is replaced, another press would create a second pack.
    { onError: useFailureToast(), staysBusyIf: () => true },
  );

  const save = async () => {
    const starterPackId = await run();
    if (starterPackId === undefined) return;
    const hasNavigated = await navigateAfterWork(({ replace, navigate }) => {
      replace('StarterPacks', {});
      navigate('StarterPack', { starterPackId, newlyCreatedStarterPack: !existingStarterPackId });
    });
    if (!hasNavigated) release();
  };
  return { save, isBusy };
};

/** Makes the system's back button and back swipe do the same as the header's chevron. */
const useSystemBack = (goBack: (() => void) | undefined) => {
  useBackPress(useIsFocused() ? goBack : undefined);
  useBackGuard(
    goBack &&
      (() => {
        goBack();
        return false;
      }),
  );
};

const MemberCount = ({ count }: { count: number }) => {
  const hint = memberHint(count);
  return (
    <View style={styles.members}>
      <View style={styles.fill}>
        {hint && (
          <>
            <Text2 size="sm" color="faint">
              {hint}
            </Text2>
            <Text2 size="xs" color="faint">
              Starter pack creator (you) included by default
            </Text2>
          </>
        )}
      </View>
      {count > 0 && (
        <Text2 color="faint">
          <Text2 weight="semibold">{count}</Text2> / {maxMembers}
        </Text2>
      )}
    </View>
  );
};

const CreateStarterPackScreenContent = ({ route }: ScreenProps<'CreateStarterPack'>) => {
  const currentUser = useCurrentUser_UNSAFE();
  const [state, dispatch] = useReducer(
    reducer,
    initialWizardState(currentUser, route.params.existingStarterPack),
  );
  const { trackEvent } = useAnalytics();
  const { save, isBusy } = useSavePack(state);
  const { currentStep } = state;
  const isOnLastStep = currentStep === 'Users';
  // Leaving from here would drop everything that was entered.
  useSystemBack(isOnLastStep && !isBusy ? () => dispatch({ type: 'Back' }) : undefined);
  const Step = currentStep === 'Details' ? CreateStarterPacksDetails : CreateStarterPacksSearchUsers;

  const proceed = () => {
    trackEvent(SharedAmpEvent.PressStarterPackWizardContinue, { currentStep });
    if (currentStep === 'Details') dispatch({ type: 'Next' });
    // An existing pack opens on the second step, and may lack a description.
    else if (!hasDetails(state)) dispatch({ type: 'Back' });
    else void save();
  };

  return (
    <>
      <View style={styles.fill}>
        <Step state={state} dispatch={dispatch} />
      </View>
      <View style={styles.footer}>
        {isOnLastStep && <MemberCount count={state.users.length} />}
        <ButtonV2 title="Continue" disabled={!canContinue(state)} loading={isBusy} onPress={proceed} />
      </View>
    </>
  );
};

export const CreateStarterPackScreen = buildScreen(
  { name: 'CreateStarterPack', avoidKeyboard: true },
  CreateStarterPackScreenContent,
);

const styles = StyleSheet.create({
  fill: { flex: 1 },
  footer: { gap: sizes.s2, padding: sizes.s4, paddingTop: sizes.s2 },
  members: { flexDirection: 'row', alignItems: 'center', gap: sizes.s2, minHeight: 34 },
});
