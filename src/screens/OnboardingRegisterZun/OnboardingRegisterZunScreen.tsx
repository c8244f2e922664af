/*
 * Draws the account creation step in the variant that fits the account and the store: free,
 * invitation, purchase, unavailable, or a loading indicator while that is open. The registration
 * hook supplies the account's side and the in-app purchases the store's side. One registration
 * object goes to the views that can start a registration, so they share its phase and button
 * title.
 */
import { useEffect, useState } from 'react';
import { View } from 'react-native';
import { useInAppPurchases } from '@/account/InAppPurchases';
import { useOffering } from '@/api/offering';
import { buildScreen } from '@/components/screen/buildScreen';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import type { RouteParameters } from '@/routing/routes';
import { pageStyles } from '../onboarding/pageStyles';
import { useOnboardingScreen } from '../onboarding/useOnboardingScreen';
import { OnboardingIap } from './OnboardingIap';
import { OnboardingIapUnavailable } from './OnboardingIapUnavailable';
import { OnboardingInvitationWithZun } from './OnboardingInvitationWithZun';
import { OnboardingNoPaymentNeeded } from './OnboardingNoPaymentNeeded';
import { chooseRegistrationView } from './registrationView';
import { useOnboardingRegisterZun, type ZunRegistration } from './useOnboardingRegisterZun';

/** After this a store that has said nothing counts as one that sells nothing. */
const longestSilence = 10_000;

const useIsOver = (duration: number) => {
  // Turns true once, when the duration has passed since mounting, and then stays so. Unmounting
  // clears the timer.
  const [isOver, setIsOver] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setIsOver(true), duration);
    return () => clearTimeout(timer);
  }, [duration]);
  return isOver;
};

/** Which view to draw. It stays while a registration runs, though the account changes under it. */
const useView = (registration: ZunRegistration, hasOffering: boolean) => {
  const { isInitialized, inAppPurchasingIsEnabled } = useInAppPurchases();
  const { needsRegistrationPayment, hasValidPaidInvite, validPaidInviterZun, registering } = registration;
  // The inviter counts only while the invite is valid, whatever number the state still carries.
  const inviterZun = hasValidPaidInvite ? validPaidInviterZun : undefined;
  const view = chooseRegistrationView({
    needsRegistrationPayment,
    hasInviter: inviterZun !== undefined,
    isStoreKnown: isInitialized,
    hasStoreBeenSilent: useIsOver(longestSilence),
    hasOffering,
    isPurchasingEnabled: inAppPurchasingIsEnabled,
  });
  // The view and its inviter are kept together, so an invitation is never drawn with the inviter
  // of another moment.
  const [shown, setShown] = useState({ view, inviterZun });
  const isOutdated = shown.view !== view || shown.inviterZun !== inviterZun;
  // Setting state during render makes React render again at once, before anything outdated is
  // painted. The comparison ends that loop. While registering is true the old view stays, so the
  // buttons showing the progress aren't unmounted; once it is false the view catches up.
  if (isOutdated && !registering) setShown({ view, inviterZun });
  return shown;
};

export const OnboardingRegisterZunScreen = buildScreen<RouteParameters['OnboardingRegisterZun']>(
  { name: 'OnboardingRegisterZun', insetBottom: true },
  ({ route: { params } }) => {
    useOnboardingScreen({ title: 'Create account', noBackWarning: params?.allowBack });
    const { productId } = useOffering({ onchainTransactionType: 'register' }).data.offering ?? {};
    const { getAvailableOffering } = useInAppPurchases();
    // Without a product id there is nothing to ask the store for, and the offering counts as
    // missing.
    const offering = productId ? getAvailableOffering({ productId }) : undefined;
    const registration = useOnboardingRegisterZun('OnboardingRegisterZun');
    const { view, inviterZun } = useView(registration, !!offering);

    // This return has to stay below the hooks, which must run in the same order in each render.
    if (view === 'waiting') return <FullScreenLoadingIndicator debugName="OnboardingRegisterZun" />;
    return (
      <View style={pageStyles.page}>
        {view === 'free' && <OnboardingNoPaymentNeeded registration={registration} />}
        {view === 'invitation' && inviterZun !== undefined && (
          <OnboardingInvitationWithZun registration={registration} inviterZun={inviterZun} />
        )}
        {view === 'purchase' && <OnboardingIap offering={offering} registration={registration} />}
        {view === 'unavailable' && (
          <OnboardingIapUnavailable email={registration.email} hasOffering={!!offering} />
        )}
      </View>
    );
  },
);
