/*
 * Describes notifications about the user's account, such as notices, invites, badges and rewards,
 * as plain row data. Each function takes a reading, made of the group and its content, and returns
 * the icon, texts, buttons and tap of one row, or undefined if there is nothing to show. Taps and
 * button presses are functions that receive the actions when they run, so the describers need no
 * hooks or navigation of their own. Values a row cannot do without pass through need.
 */
import { SharedAmpEvent } from '@/analytics/events';
import { XTopHatIcon } from '@/components/quibs/header/icons';
import { formatRewardDay } from '@/components/zints/formatRewardDay';
import { powerBadgeHelpUrl, spammyRepliesHelpUrl } from '@/settings';
import type { GlobalPromptData, GlobalPromptKey } from '@/state/GlobalPrompts';
import { creatorRewardPromptKey, userBoostInfoPromptKey } from '@/storage/promptKeys';
import { ionicon, octicon } from '../rows/icons';
import type { Action } from '../rows/row';
import { type Describers, need, plural } from './reading';

const walletNoticeId = 'brimlark-wallet';

/**
 * Fixes the url now and returns the action that opens it at the press.
 */
const follow =
  (url: string): Action =>
  ({ followLink }) =>
    followLink({ url });

/** These rows record their click a second time. */
const openPrompt =
  (type: string, key: GlobalPromptKey, globalPromptData: GlobalPromptData): Action =>
  ({ trackEvent, showPrompt }) => {
    trackEvent(SharedAmpEvent.ClickNotification, { type });
    showPrompt({ key, globalPromptData });
  };

/**
 * Shared by the button and the tap of the row, so both start the same flow.
 */
const verifyAddress: Action = actions => actions.verifyAddress();
const editLocation: Action = ({ navigate }) => navigate('EditLocation');

/**
 * The keys are group types, and satisfies checks them while keeping the exact keys in the object's
 * type. Further down, a badge action other than 'received' reads as expiring, a reward of 1999
 * cents is rounded down to 19 USDC, and a report needs its reason unless the total is above 1.
 */
export const accountGroups = {
  generic: ({ group, content }) => {
    const { id, type } = need(group.previewItems[0]);
    // The fallbacks use || and not ??, so an empty override text also gives way to the general
    // one. Title 'A' and description 'B' with overrides '' and 'C' read 'A' and 'C'.
    const { mobileOverride: override } = content;
    const texts = {
      heading: need(override?.title || content.title),
      body: override?.description || content.description,
      bodyColor: 'default',
    } as const;
    // The wallet notice returns here, so a cta in its content is ignored and the row itself opens
    // the wallet.
    if (id === walletNoticeId)
      return { ...texts, icon: ionicon('purple', 'wallet', 16), tap: ({ navigate }) => navigate('Wallet') };
    // Text and target fall back separately, so an override can replace just one of them. The
    // button needs both, and hideCta removes it even if the content has a cta of its own.
    const title = override?.cta?.text || content.cta?.text;
    const target = override?.cta?.target || content.cta?.target;
    return {
      ...texts,
      icon: octicon('blue', 'star'),
      buttons:
        title && target && !override?.hideCta
          ? [{ title, variant: 'muted', press: { click: { type }, action: follow(target) } }]
          : undefined,
    };
  },

  'allocated-new-invites': ({ content: { allocatedInvitesCount: count } }) =>
    count
      ? {
          icon: octicon('purple', 'gift'),
          heading: ['You have ', { text: plural(count, 'free invite') }, ' to share with your friends!'],
          // A count of 0 or none does not get this far: the result is then undefined and the group
          // gets no row.
          tap: ({ navigate }) => navigate('PaidInviteSponsoredInvites'),
        }
      : undefined,

  verify: ({ group: { type } }) => ({
    icon: octicon('blue', 'link'),
    heading: '1 day remaining to re-connect your Ethereum address!',
    body: "Please re-connect your Ethereum address to ensure you're eligible for the Active Badge, ENS, DAO notifications and other upcoming onchain features.",
    buttons: [
      {
        title: 'Connect',
        variant: 'normal',
        press: { click: { type, action: 'connect' }, action: verifyAddress },
      },
    ],
    tap: verifyAddress,
  }),

  'set-location': ({ group: { type } }) => ({
    icon: octicon('blue', 'location'),
    heading: 'Find other Vellomires nearby',
    body: "By setting your location, you'll get a list of other Vellomires nearby and updates whenever someone you follow comes to your city.",
    buttons: [{ title: 'Set location', variant: 'normal', press: { click: { type }, action: editLocation } }],
    tap: editLocation,
  }),

  'connect-account': () => ({
    icon: { variant: 'gray', glyph: color => <XTopHatIcon size={12} color={color} /> },
    heading: 'Connect your X (formerly Twitter) account',
    excerpt: 'Reach more users by verifying that you own an X account.',
    tap: ({ connectX }) => connectX(),
  }),

  'active-badge': ({ group: { type }, content }) => ({
    icon: octicon('purple', 'zap'),
    ...(content.badgeAction === 'received'
      ? {
          heading: 'You just earned a power badge',
          body: 'Having a power badge means your content is more likely to get recommended to others.',
        }
      : {
          heading: 'Your power badge expires soon',
          body: 'Use Brimlark and quib, like or reply to someone at least once a week to keep your badge active.',
        }),
    buttons: [
      {
        title: 'Learn more',
        variant: 'muted',
        press: { click: { type, action: 'learn-more' }, action: follow(powerBadgeHelpUrl) },
      },
    ],
  }),

  'creator-reward': ({ group, content }) => ({
    icon: octicon('purple', 'gift'),
    heading: `You earned ${Math.floor(need(content.rewardCents) / 100)} USDC!`,
    body: `Brimlark sent you a reward for being a top quibber on ${formatRewardDay(need(content.rewardDate))}.`,
    tap: openPrompt(group.type, creatorRewardPromptKey, { creatorReward: content }),
  }),

  'user-boost': ({ group, content }) => ({
    icon: octicon('yellow', 'rocket'),
    heading: need(content.title),
    body: content.body,
    tap: openPrompt(group.type, userBoostInfoPromptKey, { userBoostInfo: { showQuibButton: true } }),
  }),

  'report-action': ({ group: { totalItemCount }, content }) => ({
    icon: ionicon('yellow', 'flag', 16),
    heading: [
      totalItemCount > 1
        ? `We've taken action on ${totalItemCount} quib reports.`
        : `Your report of ${need(content.reportQuibReason)} content has been addressed.`,
      ' Thank you for your help.',
    ],
  }),

  'spammy-replies': () => ({
    icon: ionicon('yellow', 'flag', 16),
    heading: ['Warning: your account is at risk of being labelled spammy'],
    buttons: [{ title: 'Learn more', variant: 'muted', press: { action: follow(spammyRepliesHelpUrl) } }],
  }),
} satisfies Describers;
