/*
 * Defines the names by which prompts are told apart and their records stored, each made once by
 * `promptKey` when the module loads. The value at run time is what `storageKey` returns, while the
 * type is the literal that went in, so a union or a record built on these constants can be checked
 * name by name. That type is an assertion, so code should compare with the constants and not with
 * retyped text.
 */
import { storageKey } from './keys';

/** Identifies a prompt of the global slot and its stored record. Typed by name, so that no prompt can be missed. */
const promptKey = <Name extends string>(name: Name) => storageKey(name) as Name;

/**
 * A record is found again only under the same text. A constant can be renamed freely, but a
 * changed text would leave the existing record behind, unread.
 */
export const aboutChannelStreakPromptKey = promptKey('about-channel-streak-prompt');
export const composerActionPromptKey = promptKey('composer-action-prompt');
export const creatorRewardPromptKey = promptKey('creator-reward-prompt');
export const directQuibInvitePromptKey = promptKey('direct-quib-invite');
export const directQuibReactionPromptKey = promptKey('direct-quib-reaction');
export const enablePushNotificationsPromptInfoKey = promptKey('enable-push-notifications-prompt-info');
export const followsDisabledPromptKey = promptKey('follows-disabled-prompt');
export const giftZintsPromptKey = promptKey('gift-zints-prompt');
export const installCoinbaseWalletPromptKey = promptKey('install-coinbase-wallet-prompt');
export const joinChannelViaInviteCodePrompt = promptKey('join-channel-via-invite-code-prompt');
export const joinChannelViaInviteCodeRestrictedPrompt = promptKey(
  'join-channel-via-invite-code-restricted-prompt',
);
/**
 * This prompt and the next have separate records, though their texts begin alike.
 */
export const mintWithZintsPromptKey = promptKey('mint-with-zints-prompt');
export const mintWithZintsChooseWalletPromptKey = promptKey('mint-with-zints-choose-wallet-prompt');
export const quibActionsIntroductionPromptKey = promptKey('quib-actions-introduction-prompt');
export const quibChannelSelectorPromptKey = promptKey('channels-v3-quib-channel-selector-prompt');
export const quibComposerActionsPromptKey = promptKey('quib-composer-actions-prompt');
export const quibComposerDraftSavePromptKey = promptKey('quib-composer-draft-save-prompt');
export const quibInfoPromptKey = promptKey('quib-info-prompt');
export const quibQuotePromptKey = promptKey('quib-quote-prompt');
export const relaunchBrimlarkPromptKey = promptKey('relaunch-brimlark-prompt');
export const remoteSiwvRequestPrompt = promptKey('remote-siwv-request-prompt');
export const setUsernameConfirmationPromptKey = promptKey('set-username-confirmation-prompt');
export const shareQuibPromptKey = promptKey('share-quib-prompt');
export const showDirectQuibMessageReactionsPromptKey = promptKey('show-direct-quib-message-reactions');
export const startChannelStreakPromptKey = promptKey('start-channel-streak');
export const syncContactsPromptKey = promptKey('sync-contacts-prompt');
export const userBoostInfoPromptKey = promptKey('user-boost-info-prompt');
export const userProfileQRCodePromptKey = promptKey('user-profile-qr-code-prompt');
