/*
 * The step's view for an account that has to buy its registration: the fee, a button that pays and
 * then registers, and a way out to an invite code. The offering supplies the displayed fee, and
 * goes with the registration into usePayAndRegister, which returns the press handler and whether a
 * purchase is still being confirmed. RegistrationButtons joins that flag with the registration's
 * own phase into one busy state, so paying and registering look like a single action.
 */
import { useNavigation } from '@react-navigation/native';
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import type { Offering } from '@/account/InAppPurchases';
import { Divider } from '@/components/glyphs/Divider';
import { ArrowNECircleIcon } from '@/components/onboarding/icons';
import { Link } from '@/components/text/Link';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { openAddress } from '@/platform/openAddress';
import { registrationFeesHelpUrl } from '@/settings';
import { InviteCodeButton } from './InviteCodeButton';
import { RegistrationButtons } from './RegistrationButtons';
import { formatPrice } from './registrationView';
import type { ZunRegistration } from './useOnboardingRegisterZun';
import { usePayAndRegister } from './usePayAndRegister';
import { ViewWithGradientBorder } from './ViewWithGradientBorder';

const Fee = ({ price }: { price: number }) => {
  const { colors } = useTheme();
  return (
    <ViewWithGradientBorder innerStyle={styles.card}>
      <Text2 size="3xl" weight="bold">
        {formatPrice(price)}
      </Text2>
      <Divider marginVertical="slim" />
      <Text2>Covers onchain fees to create your Vellomire account.</Text2>
      <View style={styles.link}>
        <Link title="Learn more" onPress={() => openAddress(registrationFeesHelpUrl)} />
        <ArrowNECircleIcon size={16} color={colors.textLink} />
      </View>
    </ViewWithGradientBorder>
  );
};

export const OnboardingIap = ({
  offering,
  registration,
}: {
  /**
   * Without an offering the fee is left out, and a press throws before it reaches the store.
   */
  offering?: Offering;
  registration: ZunRegistration;
}) => {
  const navigation = useNavigation();
  // setOptions changes the whole screen, which outlives this view, so the cleanup empties the
  // title when another view takes over.
  useEffect(() => {
    navigation.setOptions({ headerTitle: 'Create your account onchain' });
    return () => navigation.setOptions({ headerTitle: '' });
  }, [navigation]);
  // isConfirming ends with the purchase's outcome. After a success the registration's phase is set
  // before the purchase is released, so the button stays busy and takes its title from the
  // registration.
  const { payAndRegister, isConfirming } = usePayAndRegister({ offering, registration });

  return (
    <>
      {offering?.price !== undefined && <Fee price={offering.price} />}
      <RegistrationButtons
        registration={registration}
        confirmingTitle={isConfirming ? 'Confirming payment...' : undefined}
        onPress={payAndRegister}
      >
        <InviteCodeButton />
      </RegistrationButtons>
    </>
  );
};

const styles = StyleSheet.create({
  card: { padding: sizes.s4, gap: sizes.s2 },
  link: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1 },
});
