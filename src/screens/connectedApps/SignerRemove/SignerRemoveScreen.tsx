/*
 * Asks the user to confirm disconnecting an app, and hands a removal that has started over to the
 * broadcasting screen. The signer and, when there is one, the app's user record are looked up by
 * the public key in the route. useDisconnectApp supplies the payment, the failure and the id of
 * the removal's transaction. Once that id is set, a focus effect replaces this screen. Until then
 * the content is chosen in a fixed order: already disconnected, loading, one of two failures, and
 * last the confirmation.
 */
import { StyleSheet, View } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useSigner } from '@/api/connectedApps/signers';
import type { SignerRecord } from '@/api/records/ConnectedApps';
import type { UserRecord } from '@/api/records/UserRecord';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Link } from '@/components/text/Link';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { usePop } from '@/routing/useNavigationMethods';
import { useOnFocus } from '@/routing/useOnFocus';
import { signersLearnMoreUrl } from '@/settings';
import { formatEthAddress } from '@/utilities/text';
import { DisconnectAppAppDetails, timeSince } from '../common/AppCard';
import { HelpLink, IconRow, Page } from '../common/Page';
import { PaymentControl } from '../common/PaymentControl';
import { FailureView, TransactionLimitExceeded } from '../common/StatusView';
import { type KeyPayment, usePrefetchKeyPrices } from '../common/useKeyPayment';
import { useDisconnectApp } from './useDisconnectApp';

/**
 * Identifies the key by its shortened form and its age, because a name may be missing; an empty
 * name leaves out its line altogether.
 */
const KeyWithoutApp = ({ signer: { name, publicKey, timestamp } }: { signer: SignerRecord }) => {
  const { atoms } = useTheme();
  return (
    <>
      <View style={styles.question}>
        <Text2 size="xl" weight="semibold" accessibilityRole="header">
          Are you sure?
        </Text2>
        <View>
          <Link title="Learn More" onPress={() => openAddress(signersLearnMoreUrl).catch(trackError)} />
        </View>
      </View>
      <View style={[styles.key, atoms.border, atoms.roundedLg]}>
        {!!name && <Text2 weight="semibold">{name}</Text2>}
        <Text2 color="muted">
          {formatEthAddress(publicKey)} · {timeSince(timestamp)}
        </Text2>
      </View>
    </>
  );
};

const Confirmation = ({
  signer,
  app,
  payment,
}: {
  signer: SignerRecord;
  /**
   * Undefined when the signer has no user record. The page then shows the key itself, and the text
   * below it reads "Disconnecting app:".
   */
  app?: UserRecord;
  payment: KeyPayment;
}) => (
  <Page
    footer={
      <>
        <Text2 size="sm" color="muted" align="center">
          {'Disconnecting is an onchain transaction.\nYou must pay a network fee. Learn more '}
          <HelpLink url={signersLearnMoreUrl}>here</HelpLink>.
        </Text2>
        <PaymentControl payment={payment} verb="disconnect" />
      </>
    }
  >
    {app ? <DisconnectAppAppDetails app={app} /> : <KeyWithoutApp signer={signer} />}
    <Text2 color="muted">
      Disconnecting <Text2 weight="semibold">{app?.displayName ?? 'app'}</Text2>:
    </Text2>
    <IconRow icon="comment" text="All messages it created will be deleted" />
    <IconRow icon="pencil" text="Won't be able to post new messages" />
  </Page>
);

const SignerRemoveScreenContent = ({ route }: ScreenProps<'SignerRemove'>) => {
  const { publicKey } = route.params;
  // This is the type that useDisconnectApp gives to useKeyPayment, so the two have to change
  // together.
  usePrefetchKeyPrices('remove-onchain-signers');
  const { signer, signerUser: app } = useSigner({ publicKey }).data.result;
  // Goes to analytics only; what the user sees comes from the records. `||` also replaces an empty
  // name, which `??` would let through.
  const name = signer.name || 'NoAppNameFound';
  const { payment, failure, keyTransactionId } = useDisconnectApp(signer, name);
  const { trackEvent } = useAnalytics();
  const navigateAfterWork = useNavigateAfterWork();
  const pop = usePop();

  useOnFocus(() => trackEvent(MobileAmpEvent.ViewDeleteConnectApp, { name }));
  // On focus, because the user may be in another tab when the backend accepts the removal.
  useOnFocus(() => {
    if (!keyTransactionId) return;
    const params = { keyTransactionId, appPfpUrl: app?.pfp?.url, appDisplayName: app?.displayName };
    // Replacing instead of pushing keeps this confirmation out of the history, so going back from
    // the progress doesn't offer the same removal again.
    void navigateAfterWork(({ replace }) => replace('SignerRemoveBroadcasting', params));
  }, keyTransactionId);

  // A deleted signer that has a transaction id belongs to a removal the effect above is about to
  // show. Without the second check, a removal that has just succeeded could show this message
  // before the screen is replaced.
  if (signer.deletedAt && !keyTransactionId) {
    return (
      <View style={styles.removed}>
        <Text2 color="danger" align="center">
          This app has already been disconnected.
        </Text2>
      </View>
    );
  }
  // An earlier removal is under way, and its progress about to show.
  if (keyTransactionId && !payment.isBusy) return <LoadingIndicator style={styles.removed} />;
  // useDisconnectApp stores only these two reasons. Its other errors appear as toasts and leave
  // the confirmation in place for another try.
  if (failure === 'key_transaction_limit') return <TransactionLimitExceeded onContinue={() => pop()} />;
  if (failure === 'payment_failed') {
    return (
      <FailureView title="Payment failed" onContinue={() => pop()}>
        We were unable to disconnect the app. Please try again later.
      </FailureView>
    );
  }
  // Also reached while the payment is busy and the id is already set, so the swipe control stays
  // mounted until the work ends or the screen is replaced.
  return <Confirmation signer={signer} app={app} payment={payment} />;
};

export const SignerRemoveScreen = buildScreen({ name: 'SignerRemove' }, SignerRemoveScreenContent);

const styles = StyleSheet.create({
  question: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  key: { gap: sizes.s1, padding: sizes.s4 },
  removed: { flex: 1, justifyContent: 'center', padding: sizes.s4 },
});
