/*
 * Draws the entry screen for signed-out users: a logo above the ways into an account. Nothing is
 * drawn until the stored passkeys have been read, so the buttons don't change layout after they
 * appear. The passkeys then decide between a list with two bare buttons below it and two full
 * buttons. One resume function serves both the automatic resume at launch and the create button.
 * The maintenance flag of the client config disables sign-up only; signing in stays possible.
 */
import { StyleSheet, View } from 'react-native';
import { useWallet } from '@/account/Wallet';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useNonSuspenseClientConfig } from '@/api/app/clientConfig';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { type GlyphProps, Octicons } from '@/components/glyphs/glyphSets';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import type { StoredPasskey } from '@/cryptography/records';
import { usePush } from '@/routing/useNavigationMethods';
import { Dawn } from './Dawn';
import { LogoFull } from './LogoFull';
import { openSupportPrompt } from './openSupportPrompt';
import { PasskeyList } from './PasskeyList';
import { usePasskeySignIn, useStoredPasskeys } from './passkeySignIn';
import { useCreateAccount } from './useCreateAccount';
import { useFollowSignIn } from './useFollowSignIn';
import { useResume, useResumeAtStart } from './useResume';

const Brand = () => {
  // Passed to the support prompt, which a long press on the logo opens. On platforms other than
  // iOS that prompt returns at once, so the press has no effect there.
  const { signOut } = useWallet();
  return (
    <View style={styles.brand}>
      <Dawn />
      <Press
        accessibilityRole="image"
        accessibilityLabel="Brimlark"
        tabIndex={-1}
        onLongPress={() => openSupportPrompt({ signOut })}
        pressedStyle={null}
      >
        <LogoFull length={130} />
      </Press>
      <Text2 size="4xl" weight="bold" accessibilityRole="header">
        brimlark
      </Text2>
    </View>
  );
};

/** Polls the config, because the button below is disabled until maintenance ends. */
const Maintenance = () => {
  // The interval is in milliseconds, so 30_000 asks for a refetch every 30 seconds. Choices mounts
  // this component only during maintenance, which limits the polling to that time.
  useNonSuspenseClientConfig({}, { refetchInterval: 30_000 });
  return (
    <Text2 size="sm" color="muted" align="center">
      New accounts can’t be created right now. Please come back a little later.
    </Text2>
  );
};

/**
 * Fixes the glyph's name, so that ButtonV2 can take the icon as a component and supply the
 * remaining props itself.
 */
const SignInIcon = (props: GlyphProps) => <Octicons name="sign-in" {...props} />;
const PlusIcon = (props: GlyphProps) => <Octicons name="plus" {...props} />;

const Choices = ({ passkeys }: { passkeys: StoredPasskey[] }) => {
  const passkey = usePasskeySignIn();
  const resume = useResume();
  // Needs hasStarted from usePasskeySignIn above. That flag stays true after the first press on a
  // passkey, even if the sign-in fails, so a wallet that appears later doesn't set off the
  // automatic resume.
  useResumeAtStart(resume, passkey.hasStarted);
  useFollowSignIn();
  const { createAccount, isBusy } = useCreateAccount(resume);
  const { data: config } = useNonSuspenseClientConfig();
  // False while the config hasn't loaded, so sign-up is open until a loaded config says otherwise.
  const isInMaintenance = config?.result?.server?.maintenance ?? false;
  const { trackEvent } = useAnalytics();
  const push = usePush();

  const signIn = () => {
    trackEvent(AmpEvent.AuthClickLogInOption);
    push('OnboardingSignIn');
  };

  // Shared by both layouts, so that the create button shows its spinner and obeys maintenance in
  // either.
  const signUp = { loading: isBusy, disabled: isInMaintenance, onPress: createAccount };

  return (
    <View style={styles.choices}>
      {isInMaintenance && <Maintenance />}
      {passkeys.length ? (
        <>
          <PasskeyList passkeys={passkeys} busyId={passkey.busyId} onPasskeyPress={passkey.signIn} />
          <View>
            <ButtonV2
              title="Sign in with another account"
              variant="bare"
              Icon={SignInIcon}
              onPress={signIn}
            />
            <ButtonV2 title="Create new account" variant="bare" Icon={PlusIcon} {...signUp} />
          </View>
        </>
      ) : (
        <>
          <ButtonV2 title="Sign in" variant="tertiary" onPress={signIn} />
          <ButtonV2 title="Create account" {...signUp} />
        </>
      )}
    </View>
  );
};

const LandingScreenContent = () => {
  const passkeys = useStoredPasskeys();
  // Undefined means that the read is still running. An empty array means that it has ended without
  // passkeys or has failed, and goes on to the plain buttons, so a failed read can't leave the
  // screen blank.
  if (!passkeys) return null;
  return (
    <>
      <Brand />
      <Choices passkeys={passkeys} />
    </>
  );
};

export const LandingScreen = buildScreen({ name: 'Landing', insetBottom: true }, LandingScreenContent);

/**
 * The brand's flex takes the height that the choices leave over, which keeps the choices at the
 * bottom.
 */
const styles = StyleSheet.create({
  brand: { flex: 1, alignItems: 'center', justifyContent: 'center' },
  choices: { gap: sizes.s3, paddingHorizontal: sizes.s6, paddingBottom: sizes.s6 },
});
