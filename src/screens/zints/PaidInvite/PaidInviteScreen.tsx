/*
 * Sells an invite for zints: the user swipes to confirm, the invite is created, and its link opens
 * on the share screen. The offering holds the price and the balance, and decides with mayHavePaid
 * whether the swipe is enabled. A failed attempt shows a toast and puts a fresh control in place
 * of the used one.
 */
import { useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import {
  mayHavePaidForInvite,
  useCreateInvite,
  useInviteWithZintsOfferingWithRefreshOnMount,
} from '@/api/zints/paidInvites';
import { SwipeToConfirm } from '@/components/buttons/SwipeToConfirm';
import { Zint } from '@/components/glyphs/Zint';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { ZintsBalanceForPayment } from '@/components/zints/ZintsBalanceForPayment';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useNavigationMethods } from '@/routing/useNavigationMethods';
import { formatNumber } from '@/utilities/numbers';
import { PaidInviteImage } from './PaidInviteImage';

const PaidInviteScreenContent = () => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  const navigation = useNavigation();
  const { afterWork } = useNavigationMethods();
  const showFailure = useFailureToast();
  const createInvite = useCreateInvite();
  const { offering } = useInviteWithZintsOfferingWithRefreshOnMount().data;
  // Serves as the key of SwipeToConfirm. With autoReset off the control stays confirmed, so
  // raising the key mounts a new one that can be swiped again.
  const [attempt, setAttempt] = useState(0);
  // Repeating a paid request only fetches its link, so it needs no balance.
  const [mayHavePaid, setMayHavePaid] = useState(mayHavePaidForInvite);

  const { run: buy } = useAsyncAction(
    async () => {
      // A rejection skips both the event and the navigation and goes to onError.
      const paidInviteUrl = await createInvite();
      trackEvent(SharedAmpEvent.ClickCreateGiftInvite);
      // The link is paid for, so show it even if the user has left this screen.
      afterWork(({ replace, push }) => {
        // Focus is read when the navigation runs, not when the swipe was made. If this screen is
        // still in front, the share screen takes its place, so going back doesn't lead to a used
        // payment control. Otherwise it goes on top of whatever the user has opened, which stays
        // beneath it.
        const open = navigation.isFocused() ? replace : push;
        open('PaidInviteShare', { paidInviteUrl });
      });
    },
    {
      onError: error => {
        showFailure(error);
        // Read again after a failure, because the attempt may have paid even though no link came
        // back. The control then stays enabled although the balance may now be too low for another
        // invite.
        setMayHavePaid(mayHavePaidForInvite());
        setAttempt(previous => previous + 1);
      },
    },
  );

  return (
    <View style={styles.page}>
      <Text2 color="muted">Bring a friend to Vellomire by paying for their signup.</Text2>
      <Text2 color="muted">Zints are returned if the invite is not claimed.</Text2>
      <View style={styles.middle}>
        <View style={styles.drawing}>
          <PaidInviteImage />
        </View>
      </View>
      <SwipeToConfirm
        key={attempt}
        variant="new"
        autoReset={false}
        disabled={!offering.canPurchaseUsingZints && !mayHavePaid}
        onConfirmed={buy}
        title={
          <View style={styles.price}>
            <Text2>Pay</Text2>
            <Zint fill={colors.textDefault} />
            <Text2 weight="semibold">{formatNumber(offering.amount)}</Text2>
            <Text2>to invite</Text2>
          </View>
        }
      />
      <ZintsBalanceForPayment balanceAmount={offering.zintsBalance} requiredAmount={offering.amount} />
    </View>
  );
};

export const PaidInviteScreen = buildScreen(
  { name: 'PaidInvite', insetBottom: true },
  PaidInviteScreenContent,
);

/**
 * The drawing is positioned absolutely, so its height follows the middle area and doesn't stretch
 * it. The cap of 282 equals the height of the image's viewBox, so the picture isn't enlarged on a
 * tall screen.
 */
const styles = StyleSheet.create({
  page: { flex: 1, gap: sizes.s2, paddingHorizontal: sizes.s4, paddingVertical: sizes.s2 },
  middle: { flex: 1, alignItems: 'center', justifyContent: 'center', marginVertical: sizes.s2 },
  drawing: { position: 'absolute', height: '100%', maxHeight: 282 },
  price: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1 },
});
