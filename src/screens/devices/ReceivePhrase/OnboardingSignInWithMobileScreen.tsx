/*
 * Shows a pairing link as a QR code and waits for the recovery phrase of the device that scans it.
 * The screen makes up a channel id, useSignInByPairing supplies the public key, and the two
 * together form the link. The text under the code starts as instructions and gives way to a
 * request to confirm, or to a connection warning.
 */
import { randomUUID } from 'expo-crypto';
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { QrCode } from '@/components/images/QrCode';
import { useOnboardingScreen } from '@/components/onboarding/useOnboardingScreen';
import { buildScreen } from '@/components/screen/buildScreen';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { buildPairingLink } from '@/routing/pairingLink';
import { isDev, isLocalBuild } from '@/settings';
import { Instructions } from '../Instructions';
import { connectionTrouble, PairingFailure } from '../PairingNotice';
import { useSignInByPairing } from './useSignInByPairing';

/** Simulators and browsers have no camera to scan with, so their builds also show the link. */
const SignInQRCode = (channel: { channelId: string; base64PublicKey: string }) => {
  const link = buildPairingLink(channel);
  return (
    <View style={styles.code}>
      <View style={styles.quietZone}>
        <QrCode value={link} size={260} accessibilityLabel="Pairing code" />
      </View>
      {(isDev || isLocalBuild) && (
        <>
          <Text2 size="xs" color="muted">
            (Development Only)
          </Text2>
          <Text2 size="xs" color="muted" align="center" selectable style={styles.link}>
            {link}
          </Text2>
        </>
      )}
    </View>
  );
};

/** The phrase is taken only from the device that scanned the code first. */
const scanned =
  'Now confirm on your other device. To pair with a different one, close this page and start again.';

const SignInWithMobile = () => {
  useOnboardingScreen({ title: 'Log in with mobile', noBackWarning: true });
  // The lazy initialiser keeps one id for as long as the screen is mounted. A new id on each
  // render would change the QR code while the hook still listens on the channel it started with.
  const [channelId] = useState(() => randomUUID());
  const { base64PublicKey, isReachable, isAgreed, failure, retry } = useSignInByPairing({
    channelId,
    hasScanned: false,
  });

  // Checked ahead of the key, because an attempt that fails while it waits for the phrase leaves
  // the key set, and the code would otherwise stay on screen.
  if (failure) return <PairingFailure text={failure} onRetry={retry} />;
  // The key is missing before the transport is ready and again once the phrase has arrived, so the
  // indicator also covers the sign-in itself.
  if (!base64PublicKey) return <FullScreenLoadingIndicator />;
  // An unreachable channel wins over an agreement. On a reachable one the value is false until a
  // device has agreed, and false leads to the instructions below.
  const notice = isReachable ? isAgreed && scanned : connectionTrouble;
  return (
    <ScrollView tabIndex={0} alwaysBounceVertical={false}>
      <SignInQRCode channelId={channelId} base64PublicKey={base64PublicKey} />
      {notice ? (
        <Text2 color="muted" align="center" accessibilityLiveRegion="polite" style={styles.notice}>
          {notice}
        </Text2>
      ) : (
        <Instructions
          steps={{ open: 'Open the Camera app on your other device', scan: 'Scan the QR code above' }}
        />
      )}
    </ScrollView>
  );
};

export const OnboardingSignInWithMobileScreen = buildScreen(
  { name: 'OnboardingSignInWithMobile', insetBottom: true },
  SignInWithMobile,
);

const styles = StyleSheet.create({
  code: { alignItems: 'center', gap: sizes.s2, padding: sizes.s4 },
  quietZone: { borderRadius: 8, overflow: 'hidden' },
  link: { alignSelf: 'stretch' },
  notice: { padding: sizes.s4 },
});
