/*
 * Runs the creation of the account's key behind a spinner, and offers a retry if it fails.
 */
import { buildScreen } from '@/components/screen/buildScreen';
import { FullScreenRetryableError } from '@/components/screen/FullScreenRetryableError';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { useOnboardingScreen } from '../onboarding/useOnboardingScreen';
import { useCreateCustodyKey } from './useCreateCustodyKey';

/**
 * Shared by the screen's loading state and the wait for the key, so both look the same.
 */
const indicator = <FullScreenLoadingIndicator debugName="OnboardingBackUpMnemonicScreen" />;

export const OnboardingBackUpMnemonicScreen = buildScreen(
  { name: 'OnboardingBackUpMnemonic', insetBottom: true, customLoadingIndicator: indicator },
  () => {
    useOnboardingScreen({ title: 'Back up recovery phrase', noBackWarning: true });
    const { failure, retry } = useCreateCustodyKey();
    // Success needs no branch, because the hook then replaces this screen.
    return failure ? <FullScreenRetryableError error={failure} resetErrorBoundary={retry} /> : indicator;
  },
);
