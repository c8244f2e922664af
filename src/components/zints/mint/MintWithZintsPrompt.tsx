/*
 * Decides what the mint prompt shows for the selected asset: the offer, the progress of a mint or
 * an error. The outer component opens the sheet and keys its content by token; the content loads
 * the offering and settles on a workflow id; `Offered` adds the receiving wallet and picks the
 * view. A held workflow id outranks the offering, so progress stays on screen even if the asset
 * can no longer be minted.
 */
import { useEffect, useEffectEvent, useState } from 'react';
import { AmpEvent } from '@/analytics/events';
import type { ZintsOffering } from '@/api/records/Offering';
import { findStartedMint, useAvailableWalletsToMintTo, useMintWithZintsOffering } from '@/api/zints/mints';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { useRootToast } from '@/components/toasts/useRootToast';
import { useTrackPromptShown } from '@/components/zints/ZintsPromptBoundary';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { type MintWithZintsAsset, useMintWithZintsSelectedAsset } from '@/state/MintWithZintsSelectedAsset';
import { mintWithZintsPromptKey } from '@/storage/promptKeys';
import { chooseWallet } from './chooseWallet';
import { MintPromptBoundary, MintWithZintsErrorBoundary, notAvailableText } from './MintAsset';
import { MintWithZintsEligiblePromptContent } from './MintWithZintsEligiblePromptContent';
import { MintWithZintsInProgressPromptContent } from './MintWithZintsInProgressPromptContent';

type OfferedProps = {
  asset: MintWithZintsAsset;
  /**
   * Missing when a held mint is shown for an asset that can't be minted now.
   */
  offering?: ZintsOffering;
  workflowId?: string;
  isUnconfirmed: boolean;
  onStarted: (workflowId: string) => void;
};

const Offered = ({ asset, offering, workflowId, isUnconfirmed, onStarted }: OfferedProps) => {
  const { selectedMintToAddress, setSelectedMintToAddress } = useMintWithZintsSelectedAsset();
  const { data, isFetching, isFetchedAfterMount } = useAvailableWalletsToMintTo();
  const wallet = chooseWallet(data.wallets, selectedMintToAddress);
  const address = wallet?.address;
  // Writes the address in use back to the shared selection, so that a default picked by
  // `chooseWallet` becomes the selected one. This settles after one round: the next render finds
  // the same address, and the effect doesn't run again. An empty list leaves the selection as it
  // was.
  const share = useEffectEvent(setSelectedMintToAddress);
  useEffect(() => {
    if (address) share({ address });
  }, [address]);

  // The progress view has to name a recipient, so a workflow id without an address isn't enough
  // and falls through to the offer or the error.
  if (workflowId && address)
    return (
      <MintWithZintsInProgressPromptContent
        asset={asset}
        workflowId={workflowId}
        mintTo={address}
        isUnconfirmed={isUnconfirmed}
      />
    );
  if (!offering) return <MintWithZintsErrorBoundary asset={asset} />;
  // A cached list of wallets that is still being refreshed blocks the mint just as a cached
  // offering does.
  return (
    <MintWithZintsEligiblePromptContent
      asset={asset}
      offering={offering}
      wallet={wallet}
      isUnconfirmed={isUnconfirmed || (isFetching && !isFetchedAfterMount)}
      onStarted={onStarted}
    />
  );
};

const MintWithZintsPromptContent = ({ asset }: { asset: MintWithZintsAsset }) => {
  const { chain, contractAddress, tokenId, domain } = asset;
  const { data, isFetching, isFetchedAfterMount } = useMintWithZintsOffering({
    chain,
    contractAddress,
    tokenId,
    domain,
  });
  // True only for the first fetch after mounting. Later refetches don't set it again, so the mint
  // button isn't disabled by each of them.
  const isUnconfirmed = isFetching && !isFetchedAfterMount;
  const canMint = data.status === 'can-mint';
  const offering = canMint ? data.offering : undefined;
  const runningId = offering?.existingPurchaseWorkflowId;

  // Held for the whole opening, so that a later offering can't replace the mint's progress.
  const [heldId, holdId] = useState(() => findStartedMint(asset));
  // Setting state while rendering makes React render again before it goes on to the children. The
  // check of `heldId` ends that after one extra pass, and a cached id has to wait for its
  // confirmation.
  if (!heldId && runningId && !isUnconfirmed) holdId(runningId);

  if (!heldId && !offering)
    return <MintWithZintsErrorBoundary asset={asset} message={canMint ? undefined : data.message} />;
  // A cached `runningId` is shown before it is held, marked as unconfirmed. If the refresh no
  // longer contains it, the view goes back to the offer or the error.
  return (
    <Offered
      asset={asset}
      offering={offering}
      workflowId={heldId ?? runningId}
      isUnconfirmed={!heldId && isUnconfirmed}
      onStarted={holdId}
    />
  );
};

export const MintWithZintsPrompt = () => {
  const { selectedAsset: asset, isAssetMissing } = useMintWithZintsSelectedAsset();
  const { hideGlobalPrompt } = useGlobalPrompts();
  const toast = useRootToast();
  const isActive = useTrackPromptShown(mintWithZintsPromptKey, AmpEvent.ShowMintWithZintsPrompt);
  // An effect event, so that new identities of the toast or of `hideGlobalPrompt` don't run the
  // effect again and repeat the toast.
  const giveUp = useEffectEvent(() => {
    hideGlobalPrompt();
    toast.show(notAvailableText);
  });
  useEffect(() => {
    if (isActive && isAssetMissing) giveUp();
  }, [isActive, isAssetMissing]);

  return (
    <GlobalPrompt storageKey={mintWithZintsPromptKey} isWanted={!!asset}>
      {asset && (
        <MintPromptBoundary key={`${asset.chain}:${asset.contractAddress}:${asset.tokenId}`} asset={asset}>
          <MintWithZintsPromptContent asset={asset} />
        </MintPromptBoundary>
      )}
    </GlobalPrompt>
  );
};
