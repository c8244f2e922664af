import { useRef, useState } from 'react';
import { type TextInputInstance, View } from 'react-native';
import { useWallet } from '@/account/Wallet';
import { useUpdateUser } from '@/api/users/userProfile';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { ErrorText } from '@/components/onboarding/ErrorText';
import { OnboardingFormField } from '@/components/onboarding/OnboardingFormField';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { StepPage } from '@/components/onboarding/StepPage';
import { useFinishStep } from '@/components/onboarding/useFinishStep';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { useSyncHeaderDisableCancel } from '@/components/onboarding/useSyncHeaderDisableCancel';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { displayNameError, maxDisplayNameBytes } from '@/components/users/displayName';
import { refreshStoredPasskey } from '@/cryptography/passkeys';
import { useVellomireCryptographyKeyStore } from '@/cryptography/stores';

const OnboardingDisplayNameAndBioScreenContent = ({
  route: { params },
}: ScreenProps<'OnboardingDisplayNameAndBio'>) => {
  const isPreview = params.adminForceNavigate ?? false;
  useOnboardingScreen({ title: 'Create profile', noBackWarning: isPreview });
  const updateUser = useUpdateUser();
  const { keyStore } = useVellomireCryptographyKeyStore();
  const { address } = useWallet();
  const { finish, isBusy } = useFinishStep({
    routeName: 'OnboardingDisplayNameAndBio',
    step: 'create_profile',
    failure: 'There was a problem setting up your profile',
  });
  useSyncHeaderDisableCancel(isBusy);
  const [displayName, setDisplayName] = useState('');
  const [bio, setBio] = useState('');
  const nameError = displayNameError(displayName);
  const bioInput = useRef<TextInputInstance>(null);

  const save = async () => {
    await updateUser({ displayName, bio: bio.trim() });
    await refreshStoredPasskey({ keyStore, address, changes: { displayName } });
  };

  return (
    <StepPage>
      <OnboardingFormField
        label="Display name"
        value={displayName}
        onChangeText={setDisplayName}
        placeholder="Robin Winters"
        editable={!isBusy}
        autoFocus
        autoCapitalize="words"
        autoComplete="name"
        autoCorrect
        maxLength={maxDisplayNameBytes}
        returnKeyType="next"
        onSubmitEditing={() => bioInput.current?.focus()}
      />
      <ErrorText message={nameError} />
      <OnboardingFormField
        label="Bio"
        inputRef={bioInput}
        value={bio}
        onChangeText={setBio}
        placeholder="Mediocre athlete, tech enthusiast, and part-time trivia nerd"
        editable={!isBusy}
        keyboardType="default"
        maxLength={160}
        numberOfLines={4}
      />
      <View style={pageStyles.bottom}>
        <ButtonV2
          title="Continue"
          disabled={isPreview || !displayName.trim() || !!nameError}
          loading={isBusy}
          onPress={() => finish(save)}
        />
      </View>
    </StepPage>
  );
};

export const OnboardingDisplayNameAndBioScreen = buildScreen(
  { name: 'OnboardingDisplayNameAndBio', avoidKeyboard: true, insetBottom: true },
  OnboardingDisplayNameAndBioScreenContent,
);
