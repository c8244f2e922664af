/*
 * Shows the step of the prompt in which a mint can still be started: the asset, the receiving
 * wallet, the price in zints and one of two button areas. `canPurchaseUsingZints` picks the area:
 * a guarded button that starts the mint, or the choice between the mint page and buying zints. A
 * successful start hands its workflow id to `onStarted`, on which the parent swaps this content
 * for the progress view. The only state that changes here is the busy flag of the running action.
 */
import { StyleSheet, View } from 'react-native';
import { AmpEvent, MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { MintWallet } from '@/api/records/Mint';
import type { ZintsOffering } from '@/api/records/Offering';
import { useMint } from '@/api/zints/mints';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { GuardedButton } from '@/components/buttons/GuardedButton';
import { Press } from '@/components/buttons/Press';
import { useGuardedChange } from '@/components/buttons/useTapGuard';
import { ChevronRightIcon } from '@/components/glyphs/glyphSets';
import { Zint } from '@/components/glyphs/Zint';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useBuyZints } from '@/components/zints/useBuyZints';
import { useCloseZintsPrompt } from '@/components/zints/ZintsPromptBoundary';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import type { MintWithZintsAsset } from '@/state/MintWithZintsSelectedAsset';
import { mintWithZintsChooseWalletPromptKey } from '@/storage/promptKeys';
import { formatNumber } from '@/utilities/numbers';
import { formatEthAddress } from '@/utilities/text';
import { LinkExternalIcon, MintAssetSummary, useOpenMintPage } from './MintAsset';

const ZintIcon = ({ size, color }: { size: number; color: string }) => <Zint size={size} fill={color} />;

/**
 * Takes the place of the mint button when `canPurchaseUsingZints` is false. Neither of its buttons
 * starts a mint in the app, so `onStarted` isn't needed here.
 */
const TooFewZints = ({ asset }: { asset: MintWithZintsAsset }) => {
  const { trackEvent } = useAnalytics();
  const openPage = useOpenMintPage(asset);
  const close = useCloseZintsPrompt();
  const buyZints = useBuyZints();
  const mintOutside = () => {
    trackEvent(MobileAmpEvent.MintPromptClickOpenInBrowser);
    openPage();
  };
  const buy = () => {
    // The prompt closes without waiting for the request. The outcome still reaches the user,
    // through the alert or the failure toast of `useBuyZints`.
    close();
    void buyZints.run();
  };
  return (
    <View style={styles.buttons}>
      <ButtonV2
        title="Mint"
        variant="secondary"
        width="flex1"
        IconRight={LinkExternalIcon}
        onPress={mintOutside}
      />
      <ButtonV2 title="Buy zints" width="flex1" onPress={buy} />
    </View>
  );
};

type Props = {
  asset: MintWithZintsAsset;
  offering: ZintsOffering;
  /**
   * Undefined when the list of wallets is empty. The wallet row is then left out and the mint
   * button is disabled.
   */
  wallet?: MintWallet;
  /** Something comes from the cache, which may not know of a mint that is under way, or of a removed address. */
  isUnconfirmed: boolean;
  /**
   * Called only once the mint request has resolved, with the id under which its progress can be
   * followed.
   */
  onStarted: (workflowId: string) => void;
};

export const MintWithZintsEligiblePromptContent = ({
  asset,
  offering,
  wallet,
  isUnconfirmed,
  onStarted,
}: Props) => {
  const { colors, atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const { showGlobalPrompt } = useGlobalPrompts();
  const showFailure = useFailureToast();
  const mint = useMint();
  // `offeringToken` can be missing even when the zints suffice, so the button and the action each
  // check for it.
  const { amount, offeringToken, canPurchaseUsingZints } = offering;
  // The seller can change the price while the sheet is open, and a removed address gives way to another.
  useGuardedChange(`${amount} ${wallet?.address}`);

  // `isBusy` also locks the wallet row, because the address is already on its way with the request
  // and a change would no longer count.
  const { run, isBusy } = useAsyncAction(
    async () => {
      // Repeats part of the button's `disabled` condition and narrows both types for the call
      // below. Returning here sends no event and shows no toast.
      if (!offeringToken || !wallet) return;
      trackEvent(AmpEvent.ClickMintWithZintsInPrompt);
      // If `mint` rejects, `onStarted` isn't reached and control goes to `onError`, so the sheet
      // stays on the offer and the user can try again.
      onStarted(await mint({ token: asset, zintsOfferingToken: offeringToken, mintTo: wallet.address }));
    },
    {
      onError: error => {
        showFailure(error);
        trackEvent(AmpEvent.MintWithZintsFailed);
      },
    },
  );

  return (
    <BottomSheetContentContainer>
      <MintAssetSummary asset={asset} />
      {wallet && (
        <Press
          disabled={isBusy}
          style={[styles.row, atoms.borderT]}
          onPress={() => showGlobalPrompt({ key: mintWithZintsChooseWalletPromptKey })}
        >
          <Text2 color="muted" style={styles.label}>
            Wallet
          </Text2>
          <Text2 weight="medium">{formatEthAddress(wallet.address)}</Text2>
          <ChevronRightIcon size={16} color={colors.textMuted} />
        </Press>
      )}
      <View style={[styles.row, styles.last, atoms.borderT]}>
        <Text2 color="muted" style={styles.label}>
          Amount
        </Text2>
        <Zint size="md" />
        <Text2 weight="medium">{`${formatNumber(amount)} zints`}</Text2>
      </View>
      {canPurchaseUsingZints ? (
        <GuardedButton
          title="Mint"
          Icon={ZintIcon}
          loading={isBusy}
          disabled={isUnconfirmed || !offeringToken || !wallet}
          onPress={() => run()}
        />
      ) : (
        <TooFewZints asset={asset} />
      )}
    </BottomSheetContentContainer>
  );
};

const styles = StyleSheet.create({
  row: { minHeight: 48, flexDirection: 'row', alignItems: 'center', gap: sizes.s2 },
  last: { marginBottom: sizes.s2 },
  label: { flex: 1 },
  buttons: { flexDirection: 'row', gap: sizes.s3 },
});
