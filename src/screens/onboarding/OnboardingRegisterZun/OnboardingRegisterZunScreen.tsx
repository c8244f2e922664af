/*
 * The registration step of onboarding: it shows one of four views, or a loading indicator,
 * depending on what the account owes and what the phone's store can sell. The product id comes
 * from the API's offering and is then looked up among the store's available offerings, and
 * useRegistrationView weighs the result with the account's state. One registration object is
 * created here and handed to the view, so its phase survives a switch between views.
 */
import { useInAppPurchases } from '@/account/InAppPurchases';
import { useOffering } from '@/api/purchases/offering';
import { useNonSuspenseProductCatalog } from '@/api/purchases/productCatalog';
import { StepPage } from '@/components/onboarding/StepPage';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { OnboardingIap } from './OnboardingIap';
import { OnboardingIapUnavailable } from './OnboardingIapUnavailable';
import { OnboardingInvitationWithZun } from './OnboardingInvitationWithZun';
import { OnboardingNoPaymentNeeded } from './OnboardingNoPaymentNeeded';
import { useOnboardingRegisterZun } from './useOnboardingRegisterZun';
import { useRegistrationView } from './useRegistrationView';

const OnboardingRegisterZunScreenContent = ({ route: { params } }: ScreenProps<'OnboardingRegisterZun'>) => {
  useOnboardingScreen({ title: 'Create account', noBackWarning: params.allowBack });
  // Without a product id the offering below stays undefined, and an account that must pay can't
  // get the 'purchase' view.
  const { productId } = useOffering({ onchainTransactionType: 'register' }).data.offering ?? {};
  // The store's prices need the catalogue, which may have failed to load at launch.
  useNonSuspenseProductCatalog();
  const { getAvailableOffering } = useInAppPurchases();
  const offering = productId ? getAvailableOffering({ productId }) : undefined;
  const registration = useOnboardingRegisterZun('OnboardingRegisterZun');
  // The view is kept while a registration runs, so the buttons that show its progress aren't
  // replaced midway.
  const { view, inviterZun } = useRegistrationView(registration, !!offering);

  // This return has to stay below the hooks, which React needs in the same order on each render.
  if (view === 'waiting') return <FullScreenLoadingIndicator debugName="OnboardingRegisterZun" />;
  return (
    <StepPage>
      {view === 'free' && <OnboardingNoPaymentNeeded registration={registration} />}
      {view === 'invitation' && inviterZun !== undefined && (
        <OnboardingInvitationWithZun registration={registration} inviterZun={inviterZun} />
      )}
      {view === 'purchase' && <OnboardingIap offering={offering} registration={registration} />}
      {view === 'unavailable' && (
        <OnboardingIapUnavailable email={registration.email} hasOffering={!!offering} />
      )}
    </StepPage>
  );
};

export const OnboardingRegisterZunScreen = buildScreen(
  { name: 'OnboardingRegisterZun', insetBottom: true },
  OnboardingRegisterZunScreenContent,
);
