/*
 * Follows a started mint by its workflow id and shows it as pending, completed or failed. The
 * state from `useMintStatus` picks the view, sends an analytics event at each change and decides
 * when the note made with `noteStartedMint` may go. That note is written as soon as the mint is
 * confirmed and is removed only when a sheet that has seen the end goes away. Until then, opening
 * the prompt again leads back to the same mint.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { isPaymentRefusal } from '@/api/client/apiErrors';
import { noteStartedMint, useMintStatus } from '@/api/zints/mints';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { IconButton } from '@/components/buttons/IconButton';
import { Press } from '@/components/buttons/Press';
import { NFT_IMAGE_UNAVAILABLE_SOURCE } from '@/components/images/imageAddresses';
import { RemoteImage } from '@/components/images/RemoteImage';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { OnchainStatus } from '@/components/zints/OnchainStatus';
import { useCloseZintsPrompt } from '@/components/zints/ZintsPromptBoundary';
import { trackError } from '@/errors/trackError';
import { openAddress } from '@/platform/openAddress';
import { useNavigate } from '@/routing/useNavigationMethods';
import type { MintWithZintsAsset } from '@/state/MintWithZintsSelectedAsset';
import { formatEthAddress } from '@/utilities/text';
import { findChainByKey } from '@/wallet/chains';
import { LinkExternalIcon, useOpenMintPage } from './MintAsset';

type Props = {
  asset: MintWithZintsAsset;
  workflowId: string;
  /**
   * Only displayed and linked to. The status request needs nothing but the workflow id.
   */
  mintTo: string;
  /** The mint comes from the cache, and may have ended long ago. */
  isUnconfirmed: boolean;
};

/**
 * Part of the pending view only; the completed and failed views leave it out.
 */
const Recipient = ({ asset, mintTo }: Pick<Props, 'asset' | 'mintTo'>) => {
  const { atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const viewWallet = () => {
    trackEvent(MobileAmpEvent.MintPromptClickWalletTransactions);
    // Encoding keeps the address a single segment of the path. A link that can't be opened is
    // reported to `trackError`, without a message to the user.
    openAddress(`${findChainByKey('zora')?.explorer}/address/${encodeURIComponent(mintTo)}`).catch(
      trackError,
    );
  };
  return (
    <View style={[styles.recipient, atoms.borderT]}>
      <RemoteImage
        uri={asset.imageUrl}
        fallbackSource={NFT_IMAGE_UNAVAILABLE_SOURCE}
        width={48}
        height={48}
        loadDirectly
        containerStyle={styles.thumbnail}
      />
      <View style={styles.fill}>
        <Text2 size="sm" color="muted">
          Minting to
        </Text2>
        <Text2 weight="medium">{formatEthAddress(mintTo)}</Text2>
      </View>
      <IconButton
        Icon={LinkExternalIcon}
        size="32"
        variant="secondary"
        accessibilityLabel="View wallet in explorer"
        onPress={viewWallet}
      />
    </View>
  );
};

export const MintWithZintsInProgressPromptContent = ({ asset, workflowId, mintTo, isUnconfirmed }: Props) => {
  const { data, error } = useMintStatus({ mintWorkflowId: workflowId });
  // Before the first answer there is no data, and the mint counts as not started. The sheet
  // therefore opens on the pending view instead of an empty one.
  const state = data?.state ?? 'not-started';
  const isUnderWay = state === 'not-started' || state === 'in-progress';
  const { trackEvent } = useAnalytics();
  const close = useCloseZintsPrompt();
  const openPage = useOpenMintPage(asset);
  const navigate = useNavigate();
  // As an effect event, this can use the latest `trackEvent` without making it a dependency. The
  // effect below then runs on a change of state only: seeing not-started, in-progress and
  // completed sends three events, however often the component renders.
  const trackStep = useEffectEvent((state: string) => trackEvent(MobileAmpEvent.MintPromptStep, { state }));
  useEffect(() => void trackStep(state), [state]);
  // The backend may have forgotten an old mint, which would then be in the way of every new one.
  const isOver = !isUnderWay || isPaymentRefusal(error);
  // Taken apart so that the effect depends on plain values. With the whole object as a dependency,
  // a new but equal `asset` would run the cleanup for no reason.
  const { chain, contractAddress, tokenId } = asset;
  // While the mint is under way there is no cleanup, so closing the sheet leaves the note in
  // place. When `isOver` turns true the effect runs again, writes the same note and returns the
  // cleanup, which removes it on unmount. Removing it at once would lose the result for a user who
  // hasn't looked at the sheet yet.
  useEffect(() => {
    // An id from the cache isn't noted until a fetch confirms it. Otherwise a mint that ended long
    // ago would be taken for a running one at the next opening.
    if (isUnconfirmed) return;
    const token = { chain, contractAddress, tokenId };
    noteStartedMint(token, workflowId);
    // Only a closed sheet was seen: a phone can end the app in the background.
    return isOver ? () => noteStartedMint(token, undefined) : undefined;
  }, [isUnconfirmed, chain, contractAddress, tokenId, workflowId, isOver]);

  // Serves both endings: the button is the same after a completed and a failed mint.
  const returnToFeed = () => {
    trackEvent(MobileAmpEvent.MintPromptReturnToFeed);
    close();
    navigate('Feed', {});
  };
  const viewMint = () => {
    trackEvent(MobileAmpEvent.MintPromptClickViewOnZora);
    openPage();
  };

  if (isUnderWay)
    return (
      <BottomSheetContentContainer>
        <OnchainStatus
          state="pending"
          title="Broadcasting"
          text="May take up to 60 seconds"
          style={styles.status}
        />
        <Recipient asset={asset} mintTo={mintTo} />
      </BottomSheetContentContainer>
    );
  // Only 'failed' is checked by name. Any other state that isn't under way is shown as completed,
  // so a new state of the backend would need its own case here or in `isUnderWay`.
  return (
    <BottomSheetContentContainer>
      {state === 'failed' ? (
        <OnchainStatus
          state="failed"
          title="Failed"
          text="Minting could not be completed"
          style={styles.status}
        />
      ) : (
        <OnchainStatus state="completed" title="Completed" style={styles.status}>
          <Press accessibilityRole="link" style={styles.link} onPress={viewMint}>
            <Text2 color="muted" style={styles.underlined}>
              Open in Browser
            </Text2>
          </Press>
        </OnchainStatus>
      )}
      <ButtonV2 title="Continue" onPress={returnToFeed} />
    </BottomSheetContentContainer>
  );
};

const styles = StyleSheet.create({
  fill: { flex: 1 },
  status: { height: 260 },
  recipient: { flexDirection: 'row', alignItems: 'center', gap: sizes.s3, paddingVertical: sizes.s3 },
  thumbnail: { borderRadius: sizes.s2, overflow: 'hidden' },
  link: { minHeight: 44, justifyContent: 'center' },
  underlined: { textDecorationLine: 'underline' },
});
