/*
 * Offers the ways to log in as pressable rows: pairing with another device, typing a recovery
 * phrase or recovering by email. A Choice only draws its row and passes on the press. The first
 * two rows record an analytics event and push the next screen, while the third leaves the press to
 * the handler from useRecoverAccount.
 */
import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { Press } from '@/components/buttons/Press';
import { ChevronRightIcon, Octicons } from '@/components/glyphs/glyphSets';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { useRecoverAccount } from '@/components/onboarding/useRecoverAccount';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { CircleBackgroundContainer } from './CircleBackgroundContainer';
import { BookKeyIcon, MailIcon } from './icons';

/**
 * The name is both the visible text and the accessibility label, so the two can't differ. Theme
 * colours are set inline because the style sheet below is built once, outside any component, where
 * useTheme can't be called.
 */
const Choice = ({
  name,
  icon,
  onPress,
}: {
  name: string;
  icon: ReactNode;
  /**
   * Taken from Press, so that the two types can't drift apart.
   */
  onPress: ComponentProps<typeof Press>['onPress'];
}) => {
  const { colors } = useTheme();
  return (
    <Press
      accessibilityLabel={name}
      onPress={onPress}
      style={styles.choice}
      pressedStyle={{ backgroundColor: colors.bgHover }}
    >
      <CircleBackgroundContainer size={40} style={{ backgroundColor: colors.bgElevated }}>
        {icon}
      </CircleBackgroundContainer>
      <Text2 weight="medium" style={styles.name}>
        {name}
      </Text2>
      <ChevronRightIcon color={colors.textFaint} />
    </Press>
  );
};

/**
 * The useRecoverAccount call inside the JSX is a hook call and must run on every render, so the
 * last row can't be made conditional as it stands. What it returns is the press handler.
 */
const Choices = () => {
  useOnboardingScreen({ title: 'Log in', noBackWarning: true });
  const { trackEvent } = useAnalytics();
  const push = usePush();
  return (
    <>
      <Choice
        name="Pair with another device"
        icon={<Octicons name="device-mobile" size={18} />}
        onPress={() => {
          trackEvent(AmpEvent.AuthClickLogInOptionMobile);
          push('OnboardingSignInWithMobile');
        }}
      />
      <Choice
        name="Use recovery phrase"
        icon={<BookKeyIcon />}
        onPress={() => {
          trackEvent(AmpEvent.AuthClickLogInOptionMnemonic);
          push('OnboardingImportWallet');
        }}
      />
      <Choice name="Recover account via email" icon={<MailIcon />} onPress={useRecoverAccount()} />
    </>
  );
};

export const OnboardingSignInScreen = buildScreen({ name: 'OnboardingSignIn' }, Choices);

/**
 * The name takes the spare width, which pushes the chevron to the far edge. A row's minimum height
 * of 60 just fits the 40 circle and the padding: 40 + 2 × 10.
 */
const styles = StyleSheet.create({
  choice: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    minHeight: 60,
    paddingHorizontal: sizes.s4,
    paddingVertical: 10,
  },
  name: { flex: 1 },
});
