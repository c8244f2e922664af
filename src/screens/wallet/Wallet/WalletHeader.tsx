/*
 * Renders the top of the wallet screen: total balance, the send, swap and copy buttons, and a
 * rewards card when one applies. One portfolio query feeds the balance, the funding state and the
 * amount to fund, so these parts change together. A read-only wallet gets the same layout with its
 * buttons disabled, and its balance is kept out of analytics.
 */
import { type ComponentType, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useWalletPortfolioQuery } from '@/api/wallet/holdings';
import { Press } from '@/components/buttons/Press';
import { usePressScale } from '@/components/buttons/usePressScale';
import { CopyIcon } from '@/components/glyphs/CopyIcon';
import { TextPlaceholder } from '@/components/states/TextPlaceholder';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { CheckIcon, PaperPlaneIcon, RepeatIcon } from '@/components/wallet/icons';
import { productAnalytics } from '@/platform/productAnalytics';
import { usePush } from '@/routing/useNavigationMethods';
import { useWalletForceShowRewards } from '@/state/walletFlags';
import { formatDecimal } from '@/utilities/dollars';
import { useHoldingsParameters } from '@/wallet/positions';
import { RewardsCard, RewardsCardPending } from './RewardsCards';
import { useCopyWalletAddress } from './useCopyWalletAddress';

type StackedButtonProps = {
  Icon: ComponentType<{ size: number; color: string }>;
  title: string;
  onPress: () => unknown;
  disabled: boolean;
};

/**
 * The rest props carry onPress and disabled to the press area. The scale handlers are left out
 * while disabled, so a dimmed tile doesn't shrink under a finger.
 */
const StackedButton = ({ Icon, title, ...props }: StackedButtonProps) => {
  const { colors } = useTheme();
  const { scaled, pressProps } = usePressScale(0.93);
  return (
    <Press
      {...props}
      {...(!props.disabled && pressProps)}
      withHaptic
      // The tiles are large, and a margin would reach into their neighbours.
      hitSlop={0}
      accessibilityLabel={title}
      style={[styles.button, props.disabled && styles.dimmed]}
    >
      <Animated.View style={[styles.tile, { backgroundColor: colors.actionQuaternary }, scaled]}>
        <Icon size={24} color={colors.textLinkFigma} />
        <Text2 size="sm" weight="semibold" color="primary">
          {title}
        </Text2>
      </Animated.View>
    </Press>
  );
};

/**
 * Disabled covers all three tiles, including Copy, although copying changes nothing in the wallet.
 */
const Buttons = ({ address, disabled }: { address: string; disabled: boolean }) => {
  const { trackEvent } = useAnalytics();
  const push = usePush();
  const { copyAddress, copied } = useCopyWalletAddress(address, SharedAmpEvent.PressWalletCopySelfAddress);
  // The event is tracked before the push, and swap below follows the same order.
  const send = () => {
    trackEvent(SharedAmpEvent.PressWalletSend);
    push('WalletSend', {});
  };
  const swap = () => {
    trackEvent(SharedAmpEvent.PressWalletSwap);
    push('WalletSwap', {});
  };
  return (
    <View style={styles.buttons}>
      <StackedButton Icon={PaperPlaneIcon} title="Send" onPress={send} disabled={disabled} />
      <StackedButton Icon={RepeatIcon} title="Swap" onPress={swap} disabled={disabled} />
      <StackedButton
        Icon={copied ? CheckIcon : CopyIcon}
        title={copied ? 'Copied' : 'Copy'}
        onPress={copyAddress}
        disabled={disabled}
      />
    </View>
  );
};

/**
 * Only undefined means still loading; a balance of 0 is a real value and is formatted like any
 * other.
 */
const TotalBalance = ({ balance }: { balance?: number }) => {
  if (balance === undefined) return <TextPlaceholder width={220} size="5xl" />;
  const text = formatDecimal(balance);
  // Longer amounts start from a smaller size: 10 characters still get 5xl, while 11 get 4xl. Where
  // even that is too wide, adjustsFontSizeToFit shrinks the text to keep it on one line.
  return (
    <Text2 size={text.length > 10 ? '4xl' : '5xl'} weight="semibold" numberOfLines={1} adjustsFontSizeToFit>
      {text}
    </Text2>
  );
};

export const WalletHeader = ({ address, readOnly }: { address: string; readOnly: boolean }) => {
  const { profile } = useCurrentUser_UNSAFE();
  const [forcesRewards] = useWalletForceShowRewards();
  // A staleTime of 0 treats cached data as stale at once, so a balance from an earlier visit can
  // show while a new one is fetched.
  const portfolio = useWalletPortfolioQuery({ params: useHoldingsParameters(address), staleTime: 0 }).data;
  const balance = portfolio?.totalBalance;
  // Has three states: true, false, and undefined until the portfolio arrives. The funding card
  // therefore tests for exactly false, otherwise a missing answer would count as unfunded. The
  // force flag shows that card too, but still waits for the portfolio, which holds the amount. The
  // pending card needs true and a loaded profile whose earlyWalletAdopter is undefined. With the
  // flag on, a funded user can see both cards.
  const isFunded = portfolio?.metRewardsFundingCriteria;

  // Runs again only when the balance or readOnly changes, so other renders don't resend the
  // property. A balance of 0 is sent as well.
  useEffect(() => {
    // A read-only wallet is someone else's.
    if (balance !== undefined && !readOnly)
      productAnalytics.setUserProperties({ 'wallet-total-balance': balance });
  }, [balance, readOnly]);

  return (
    <View style={styles.header}>
      <View style={styles.total}>
        <TotalBalance balance={balance} />
      </View>
      <Buttons address={address} disabled={readOnly} />
      {portfolio && (isFunded === false || !!forcesRewards) && (
        <RewardsCard address={address} etherToFund={portfolio.rewardsFundingEther} />
      )}
      {isFunded && profile && profile.earlyWalletAdopter === undefined && (
        <RewardsCardPending disabled={readOnly} />
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  header: { paddingHorizontal: sizes.s4, paddingBottom: sizes.s2, gap: sizes.s3 },
  total: { alignItems: 'center', paddingTop: sizes.s6, paddingBottom: sizes.s3 },
  buttons: { flexDirection: 'row', gap: sizes.s2 },
  button: { flex: 1 },
  dimmed: { opacity: 0.5 },
  tile: { alignItems: 'center', gap: sizes.s1, paddingVertical: sizes.s3, borderRadius: 12 },
});
