import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { buildScreen } from '@/components/screen/buildScreen';
import { FullScreenRetryableError } from '@/components/screen/FullScreenRetryableError';
import { headerLeftAligned } from '@/components/screen/LeftAlignedHeader';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { useHasLasted } from '@/utilities/hooks';
import { useCreateCustodyKey } from './useCreateCustodyKey';

const indicator = <FullScreenLoadingIndicator debugName="OnboardingBackUpMnemonicScreen" />;

/** In milliseconds. Usually the first step has opened by then. */
const slowThreshold = 5000;

/** Lets users switch to sign-in if account creation fails or is slow. */
const useCloseButton = (isShown: boolean) => {
  const navigation = useNavigation();
  useEffect(() => {
    navigation.setOptions({ headerShown: isShown, headerTitle: '', header: headerLeftAligned() });
  }, [navigation, isShown]);
};

const OnboardingBackUpMnemonicScreenContent = () => {
  useOnboardingScreen({ title: 'Back up recovery phrase', noBackWarning: true });
  const { failure, retry } = useCreateCustodyKey();
  const isSlow = useHasLasted(true, slowThreshold);
  useCloseButton(isSlow || !!failure);
  return failure ? <FullScreenRetryableError error={failure} resetErrorBoundary={retry} /> : indicator;
};

export const OnboardingBackUpMnemonicScreen = buildScreen(
  { name: 'OnboardingBackUpMnemonic', insetBottom: true, customLoadingIndicator: indicator },
  OnboardingBackUpMnemonicScreenContent,
);
