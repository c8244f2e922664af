import type { ReactNode } from 'react';
import { useIsSignedIn } from '@/account/signedIn';
import { AboutChannelStreakPrompt } from '@/components/channels/prompts/AboutChannelStreakPrompt';
import { ChannelStreaksPrompt } from '@/components/channels/prompts/ChannelStreaksPrompt';
import { JoinChannelViaInviteCodePrompt } from '@/components/channels/prompts/JoinChannelViaInviteCodePrompt';
import { JoinChannelViaInviteCodeRestrictedPrompt } from '@/components/channels/prompts/JoinChannelViaInviteCodeRestrictedPrompt';
import { ComposerActionPrompt } from '@/components/composerActions/ComposerActionPrompt';
import { RemoteSiwvRequestPrompt } from '@/components/connectedApps/RemoteSiwvRequestPrompt';
import { DroppedDirectQuibNotices } from '@/components/directQuibs/DroppedDirectQuibNotices';
import { DirectQuibInvitePrompt } from '@/components/directQuibs/groups/DirectQuibInvitePrompt';
import { ShowDirectQuibMessageReactionsPrompt } from '@/components/directQuibs/reactions/ShowDirectQuibMessageReactionsPrompt';
import { InstallCoinbaseWalletPrompt } from '@/components/quibs/prompts/InstallCoinbaseWalletPrompt';
import { QuibActionsIntroductionPrompt } from '@/components/quibs/prompts/QuibActionsIntroductionPrompt';
import { QuibInfoPrompt } from '@/components/quibs/prompts/QuibInfoPrompt';
import { QuoteQuibPrompt } from '@/components/quibs/prompts/QuoteQuibPrompt';
import { ShareQuibPrompt } from '@/components/quibs/prompts/ShareQuibPrompt';
import { UserProfileQRCodePrompt } from '@/components/users/UserProfileQRCodePrompt';
import { CreatorRewardPrompt } from '@/components/zints/CreatorRewardPrompt';
import { GiftZintsPrompt } from '@/components/zints/GiftZintsPrompt';
import { MintWithZintsChooseWalletsPrompt } from '@/components/zints/mint/MintWithZintsChooseWalletsPrompt';
import { MintWithZintsPrompt } from '@/components/zints/mint/MintWithZintsPrompt';
import { UserBoostInfoPrompt } from '@/components/zints/UserBoostInfoPrompt';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import * as keys from '@/storage/keys';
import { useWasEverTrue } from '@/utilities/hooks';
import { EnablePushNotificationsPrompt } from './EnablePushNotificationsPrompt';
import { LocationChangePrompt } from './LocationChangePrompt';
import { RelaunchBrimlarkPrompt } from './RelaunchBrimlarkPrompt';
import { SyncContactsPrompt } from './SyncContactsPrompt';

/**
 * The prompts of the global slot, by the key that opens them. Each is behind a function so that its module is not
 * evaluated at start-up.
 */
const globalPrompts: Record<string, () => ReactNode> = {
  [keys.relaunchBrimlarkPromptKey]: () => <RelaunchBrimlarkPrompt />,
  [keys.enablePushNotificationsPromptInfoKey]: () => <EnablePushNotificationsPrompt />,
  [keys.syncContactsPromptKey]: () => <SyncContactsPrompt />,
  [keys.quibActionsIntroductionPromptKey]: () => <QuibActionsIntroductionPrompt />,
  [keys.directQuibInvitePromptKey]: () => <DirectQuibInvitePrompt />,
  [keys.remoteSiwvRequestPrompt]: () => <RemoteSiwvRequestPrompt />,
  [keys.composerActionPromptKey]: () => <ComposerActionPrompt />,
  [keys.giftZintsPromptKey]: () => <GiftZintsPrompt />,
  [keys.mintWithZintsPromptKey]: () => <MintWithZintsPrompt />,
  [keys.mintWithZintsChooseWalletPromptKey]: () => <MintWithZintsChooseWalletsPrompt />,
  [keys.showDirectQuibMessageReactionsPromptKey]: () => <ShowDirectQuibMessageReactionsPrompt />,
  [keys.shareQuibPromptKey]: () => <ShareQuibPrompt />,
  [keys.installCoinbaseWalletPromptKey]: () => <InstallCoinbaseWalletPrompt />,
  [keys.userProfileQRCodePromptKey]: () => <UserProfileQRCodePrompt />,
  [keys.quibInfoPromptKey]: () => <QuibInfoPrompt />,
  [keys.userBoostInfoPromptKey]: () => <UserBoostInfoPrompt />,
  [keys.creatorRewardPromptKey]: () => <CreatorRewardPrompt />,
  [keys.quibQuotePromptKey]: () => <QuoteQuibPrompt />,
  [keys.joinChannelViaInviteCodePrompt]: () => <JoinChannelViaInviteCodePrompt />,
  [keys.joinChannelViaInviteCodeRestrictedPrompt]: () => <JoinChannelViaInviteCodeRestrictedPrompt />,
  [keys.startChannelStreakPromptKey]: () => <ChannelStreaksPrompt />,
  [keys.aboutChannelStreakPromptKey]: () => <AboutChannelStreakPrompt />,
};

/** Mounts a prompt when it is first opened, and keeps it mounted so that it can animate out. */
const MountWhenOpened = ({ isOpen, render }: { isOpen: boolean; render: () => ReactNode }) =>
  useWasEverTrue(isOpen) && render();

/** The prompts that any part of the signed-in app may open. */
export const Prompts = () => {
  const { activePromptKey } = useGlobalPrompts();
  if (!useIsSignedIn()) return null;
  return (
    <>
      {Object.entries(globalPrompts).map(([key, render]) => (
        <MountWhenOpened key={key} isOpen={key === activePromptKey} render={render} />
      ))}
      <LocationChangePrompt />
      <DroppedDirectQuibNotices />
    </>
  );
};
