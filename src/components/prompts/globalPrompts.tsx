/*
 * Maps each global prompt key to a function that renders its prompt, so that code holding only a
 * key can get the matching element. Most entries create a component without props, which means a
 * prompt has to find its data elsewhere than in this table. The remaining keys share one function
 * that renders nothing.
 */
import type { ReactNode } from 'react';
import { AboutChannelStreakPrompt } from '@/components/channels/prompts/AboutChannelStreakPrompt';
import { ChannelStreaksPrompt } from '@/components/channels/prompts/ChannelStreaksPrompt';
import { JoinChannelViaInviteCodePrompt } from '@/components/channels/prompts/JoinChannelViaInviteCodePrompt';
import { JoinChannelViaInviteCodeRestrictedPrompt } from '@/components/channels/prompts/JoinChannelViaInviteCodeRestrictedPrompt';
import { ComposerActionPrompt } from '@/components/composerActions/ComposerActionPrompt';
import { RemoteSiwvRequestPrompt } from '@/components/connectedApps/RemoteSiwvRequestPrompt';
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
import type { GlobalPromptKey } from '@/state/GlobalPrompts';
import * as keys from '@/storage/promptKeys';
import { EnablePushNotificationsPrompt } from './EnablePushNotificationsPrompt';
import { RelaunchBrimlarkPrompt } from './RelaunchBrimlarkPrompt';
import { SyncContactsPrompt } from './SyncContactsPrompt';

/**
 * Used for keys that belong to `GlobalPromptKey` but have nothing to render in the global slot.
 * The record type demands an entry for every key, so these can't simply be left out, and returning
 * null keeps the slot empty while such a key is active.
 */
const mountedByItsScreen = () => null;

/**
 * The prompts of the global slot, by the key that opens them. Each is behind a function so that its module is not
 * evaluated until it opens.
 */
export const globalPrompts: Record<GlobalPromptKey, () => ReactNode> = {
  // Keep the arrow around the element. A bare `<RelaunchBrimlarkPrompt />` would read the
  // component as soon as this table is built. The component passes this same key to its wrapper as
  // `storageKey`, so a changed key has to change in both places.
  [keys.relaunchBrimlarkPromptKey]: () => <RelaunchBrimlarkPrompt />,
  [keys.enablePushNotificationsPromptInfoKey]: () => <EnablePushNotificationsPrompt />,
  // This key also names the stored record of the prompt through `storageKey`, so pairing the
  // component with another key here would separate what opens it from what it is stored under.
  [keys.syncContactsPromptKey]: () => <SyncContactsPrompt />,
  [keys.quibActionsIntroductionPromptKey]: () => <QuibActionsIntroductionPrompt />,
  [keys.directQuibInvitePromptKey]: () => <DirectQuibInvitePrompt />,
  // This key constant lacks the `Key` suffix but is used like the others.
  [keys.remoteSiwvRequestPrompt]: () => <RemoteSiwvRequestPrompt />,
  [keys.composerActionPromptKey]: () => <ComposerActionPrompt />,
  [keys.giftZintsPromptKey]: () => <GiftZintsPrompt />,
  [keys.mintWithZintsPromptKey]: () => <MintWithZintsPrompt />,
  // Choosing wallets has its own key, apart from the mint prompt above, so the two are opened
  // separately.
  [keys.mintWithZintsChooseWalletPromptKey]: () => <MintWithZintsChooseWalletsPrompt />,
  [keys.showDirectQuibMessageReactionsPromptKey]: () => <ShowDirectQuibMessageReactionsPrompt />,
  [keys.shareQuibPromptKey]: () => <ShareQuibPrompt />,
  [keys.installCoinbaseWalletPromptKey]: () => <InstallCoinbaseWalletPrompt />,
  [keys.userProfileQRCodePromptKey]: () => <UserProfileQRCodePrompt />,
  [keys.quibInfoPromptKey]: () => <QuibInfoPrompt />,
  [keys.userBoostInfoPromptKey]: () => <UserBoostInfoPrompt />,
  [keys.creatorRewardPromptKey]: () => <CreatorRewardPrompt />,
  // The words are swapped between key and component here: `quibQuotePromptKey` opens
  // `QuoteQuibPrompt`.
  [keys.quibQuotePromptKey]: () => <QuoteQuibPrompt />,
  // The plain and the restricted invite are separate entries, so whoever opens the prompt decides
  // between them by the key it passes.
  [keys.joinChannelViaInviteCodePrompt]: () => <JoinChannelViaInviteCodePrompt />,
  [keys.joinChannelViaInviteCodeRestrictedPrompt]: () => <JoinChannelViaInviteCodeRestrictedPrompt />,
  // The start key opens `ChannelStreaksPrompt`, while the explanation of streaks has its own key
  // below.
  [keys.startChannelStreakPromptKey]: () => <ChannelStreaksPrompt />,
  [keys.aboutChannelStreakPromptKey]: () => <AboutChannelStreakPrompt />,

  [keys.directQuibReactionPromptKey]: mountedByItsScreen,
  [keys.followsDisabledPromptKey]: mountedByItsScreen,
  [keys.quibChannelSelectorPromptKey]: mountedByItsScreen,
  [keys.quibComposerActionsPromptKey]: mountedByItsScreen,
  [keys.quibComposerDraftSavePromptKey]: mountedByItsScreen,
  [keys.setUsernameConfirmationPromptKey]: mountedByItsScreen,
};
