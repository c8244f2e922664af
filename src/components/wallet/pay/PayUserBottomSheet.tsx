/*
 * Decides what a person sees after choosing to pay someone. It reads the payee's primary address
 * afresh and watches the payer's wallet, then shows the first state that applies: loading,
 * connection trouble, no payer wallet, no payee address, or the payment form. The form is reached
 * only with both addresses known. Each of the other end states offers a button for the way
 * forward.
 */
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useTrackEvent } from '@/analytics/EventingProvider';
import { SharedAmpEvent } from '@/analytics/events';
import type { UserRecord } from '@/api/records/UserRecord';
import { useNonSuspensePrimaryAddress } from '@/api/wallet/payments';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { useRetryWhenBackOnline } from '@/components/screen/useRetryWhenBackOnline';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { sheetHandleHeight } from '@/components/sheets/SheetHandle';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { logErrorInDevOnly } from '@/errors/devLog';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useNavigate } from '@/routing/useNavigationMethods';
import { buildNonGroupConversationId } from '@/utilities/conversationIds';
import { useOnMount } from '@/utilities/hooks';
import { resolveUsername } from '@/utilities/userNames';
import { usePreferredWallet } from '@/wallet/RootConnectedWallet';
import { PayUser } from './PayUser';
import { usePayment } from './usePayment';

const LoadingBottomSheet = ({ text }: { text?: string }) => (
  <View style={styles.centred}>
    <LoadingIndicator size="large" />
    {!!text && <Text2 color="muted">{text}</Text2>}
  </View>
);

const Notice = ({ title, text }: { title: string; text: string }) => (
  <View style={styles.centred}>
    <Text2 role="heading" size="3xl" weight="semibold" align="center">
      {title}
    </Text2>
    <Text2 size="lg" color="muted" align="center">
      {text}
    </Text2>
  </View>
);

/**
 * The read succeeded but gave no address, so trying again isn't offered; asking the payee is. The
 * view is logged once per mount.
 */
const NoPrimaryAddress = ({ user }: { user: UserRecord }) => {
  const { zun } = useCurrentUser_UNSAFE();
  const { trackEvent } = useTrackEvent();
  const { close } = useSheet();
  const navigate = useNavigate();
  useOnMount(() => trackEvent(SharedAmpEvent.ViewPayUserNoAddress, { targetZun: user.zun }));

  // Closes the sheet before navigating, so that it doesn't stay over the conversation. The
  // conversation id is built from the ids of both people.
  const sendMessage = () => {
    trackEvent(SharedAmpEvent.ClickPayUserNudgeForAddress);
    close();
    navigate('PlaintextDirectQuibsConversation', {
      counterParty: user,
      conversationId: buildNonGroupConversationId({ participantZuns: [user.zun, zun] }),
      create: true,
    });
  };

  return (
    <>
      <Notice
        title="No wallet found"
        text={`${resolveUsername(user)} needs to connect a wallet to receive your payment.`}
      />
      <View style={styles.buttons}>
        <ButtonV2 title="Send a message" onPress={sendMessage} />
        <ButtonV2 title="Cancel" variant="secondary" onPress={close} />
      </View>
    </>
  );
};

/**
 * Retries when the device is back online as well as on a press. The button calls retry without
 * arguments, because refetch would otherwise receive the press event as its options.
 */
const Unreachable = ({ retry }: { retry: () => unknown }) => {
  useRetryWhenBackOnline(retry);
  return (
    <>
      <Notice title="Unstable connection" text="Check your connection and try again." />
      <ButtonV2 title="Retry" onPress={() => retry()} />
    </>
  );
};

/** The wallet app's session has ended, and the person hasn't let it start another one. */
const Disconnected = () => {
  const { connect } = usePreferredWallet();
  // A failed or declined connection is only logged in development. This screen stays up, and the
  // button can be pressed again.
  const { run, isBusy } = useAsyncAction(connect, { onError: logErrorInDevOnly });
  return (
    <>
      <Notice title="Wallet disconnected" text="Connect your wallet to make the payment." />
      <ButtonV2 title="Connect" loading={isBusy} onPress={run} />
    </>
  );
};

const Content = ({ user }: { user: UserRecord }) => {
  const { address: payer } = usePreferredWallet();
  // Called above the early returns, as hooks must be, which also keeps the payment's state here
  // while the screens below it change.
  const payment = usePayment(user);
  // A cached address may be one that the payee no longer uses, so only this opening's read counts.
  const { data, isFetchedAfterMount, isError, isFetching, refetch } = useNonSuspensePrimaryAddress(
    { zun: user.zun },
    { staleTime: 0 },
  );

  // The second half covers a retry: after an error, or with no data, a new read shows the loading
  // state. A refetch while good data is present doesn't, so the form stays mounted and keeps what
  // was typed.
  if (!isFetchedAfterMount || (isFetching && (isError || !data))) return <LoadingBottomSheet />;
  // Tested before data, since a failed refetch can leave the earlier data in place, and that
  // address must not be paid.
  if (isError) return <Unreachable retry={refetch} />;
  // Without a payer address, the payment's error tells a connection that failed from one still
  // under way. This comes before the payee's address, so the payer's own wallet is settled first.
  if (!payer) return payment.error ? <Disconnected /> : <LoadingBottomSheet text="Connecting to wallet" />;
  // Reached only after a read without an error, so a missing address here means that the payee has
  // none.
  if (!data?.address) return <NoPrimaryAddress user={user} />;
  return <PayUser user={user} payer={payer} recipient={data.address} payment={payment} />;
};

/**
 * The content gets the sheet's height less its handle, so that both together fill the sheet.
 */
export const PayUserBottomSheet = ({ user, sheetHeight }: { user: UserRecord; sheetHeight: number }) => (
  // Shrinks to what a keyboard leaves free.
  <BottomSheetContentContainer style={{ height: sheetHeight - sheetHandleHeight, flexShrink: 1 }}>
    <Content user={user} />
  </BottomSheetContentContainer>
);

/**
 * The centred block takes all the free height, which pushes the buttons that follow it to the
 * bottom of the sheet.
 */
const styles = StyleSheet.create({
  centred: { flex: 1, alignItems: 'center', justifyContent: 'center', gap: sizes.s3 },
  buttons: { gap: sizes.s2 },
});
