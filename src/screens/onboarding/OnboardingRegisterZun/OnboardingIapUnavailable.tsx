/*
 * Tells the user that the registration can't be bought on this device, and offers two ways on: an
 * invite code or cancelling the sign-up. When the screen gains focus, an analytics event records
 * why the purchase was blocked, with the email and the store's debug data. The caller has already
 * decided that buying is impossible, so the props only feed that event and don't change what is
 * shown.
 */
import { View } from 'react-native';
import { useInAppPurchases } from '@/account/InAppPurchases';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { ExclamationCircleIcon } from '@/components/onboarding/icons';
import { pageStyles } from '@/components/onboarding/pageStyles';
import { StepView } from '@/components/onboarding/StepView';
import { Text2 } from '@/components/text/Text2';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePopToTop } from '@/routing/useNavigationMethods';
import { useOnFocus } from '@/routing/useOnFocus';
import { InviteCodeButton } from './InviteCodeButton';

/** Tracks each view, with the store's state at that time. */
const useTrackBlockedPurchase = ({ email, hasOffering }: { email?: string; hasOffering: boolean }) => {
  const { trackEvent } = useAnalytics();
  const { iapDebugData, isConnected } = useInAppPurchases();
  // Without an offering the reason is 'no offer available', even if purchasing is disabled too or
  // the store didn't answer in time. The debug data and the connection state are sent along to
  // tell such cases apart.
  useOnFocus(() =>
    trackEvent(MobileAmpEvent.RegistrationPurchaseBlocked, {
      email,
      reason: hasOffering ? 'in-app purchasing not enabled' : 'no offer available',
      iapDebugData,
      isIapConencted: isConnected,
    }),
  );
};

export const OnboardingIapUnavailable = (situation: { email?: string; hasOffering: boolean }) => {
  useTrackBlockedPurchase(situation);
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  const popToTop = usePopToTop();
  // This view starts no purchase or registration, so there is nothing to stop before leaving.
  const cancel = () => {
    trackEvent(MobileAmpEvent.PresssCancelRegistration);
    popToTop();
  };
  return (
    <>
      <StepView>
        <ExclamationCircleIcon size={56} color={colors.textDanger} />
        <Text2 size="2xl" weight="semibold" align="center" accessibilityRole="header">
          In-app purchases not supported
        </Text2>
        <Text2 color="muted" align="center">
          It looks like in-app purchases are not available on this device.
        </Text2>
        <Text2 color="muted" align="center">
          If you have an invite code, press the button below, otherwide try using another device to register.
        </Text2>
      </StepView>
      <View style={pageStyles.bottom}>
        <InviteCodeButton />
        <ButtonV2 title="Cancel sign up" variant="tertiary" onPress={cancel} />
      </View>
    </>
  );
};
