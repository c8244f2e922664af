/*
 * Turns taps and reactions on quibs into internal events, general analytics events and Statsig
 * events. Each hook takes its trackers from useTrackEvent and returns a function that a component
 * calls with what was tapped. Two tables translate the type of a click or reaction into its
 * Statsig action.
 */
import { useTrackEvent } from './EventingProvider';
import { SharedAmpEvent, StatsigAction, type StatsigActionName } from './events';

/** The tappable parts of a quib. */
export const QuibClickType = {
  Author: 'author',
  Quib: 'quib',
  ChannelMention: 'channel mention',
  ExtLink: 'ext link',
  FollowAuthor: 'follow author',
  Frame: 'frame',
  FrameButton: 'frame button',
  Image: 'image',
  IntLink: 'int link',
  Mention: 'mention',
  Mint: 'mint',
  QuotedQuib: 'quoted quib',
  Reply: 'reply',
  ShareDirectQuib: 'share dq',
  ShareImage: 'share image',
  ShareLink: 'share link',
  ShareNative: 'share native',
  VideoUnmute: 'video unmute',
  VideoFullscreen: 'video fullscreen',
} as const;

/**
 * The union of the values, not of the keys: 'share dq' rather than ShareDirectQuib.
 */
export type QuibClick = (typeof QuibClickType)[keyof typeof QuibClickType];

/**
 * The Record type demands an entry for each click type, so a new type without an action fails to
 * compile.
 */
const actionOfClick: Record<QuibClick, StatsigActionName> = {
  author: StatsigAction.ClickQuibAuthor,
  quib: StatsigAction.ClickQuib,
  'channel mention': StatsigAction.ClickQuibChannelMention,
  'ext link': StatsigAction.ClickQuibExtLink,
  'follow author': StatsigAction.ClickQuibFollowAuthor,
  frame: StatsigAction.ClickQuibFrame,
  'frame button': StatsigAction.ClickQuibFrameButton,
  image: StatsigAction.ClickQuibImage,
  'int link': StatsigAction.ClickQuibIntLink,
  mention: StatsigAction.ClickQuibMention,
  mint: StatsigAction.ClickQuibMint,
  'quoted quib': StatsigAction.ClickQuibQuotedQuib,
  reply: StatsigAction.ClickQuibReply,
  'share dq': StatsigAction.ClickQuibShareDirectQuib,
  'share image': StatsigAction.ClickQuibShareImage,
  'share link': StatsigAction.ClickQuibShareLink,
  'share native': StatsigAction.ClickQuibShareNative,
  'video unmute': StatsigAction.ClickQuibVideoUnmute,
  'video fullscreen': StatsigAction.ClickQuibVideoFullscreen,
};

type TrackedClick = { type: QuibClick; quibHash?: string; quibChannel?: string };

/** Tracks a tap on part of a quib, by default of the enclosing one. */
export const useTrackQuibClick = () => {
  const { trackEvent, trackStatsigEvent, trackUrgentInternalEvent, defaultEventProps } = useTrackEvent();
  const surroundingHash = defaultEventProps.quibHash;

  // The surrounding hash steps in only when quibHash is undefined; an explicit one wins.
  return ({ type, quibHash = surroundingHash, quibChannel }: TrackedClick) => {
    // Without a hash no internal events are sent, but the other two trackers still get the tap.
    if (quibHash) {
      // This replaces only the first space, which is enough while no type has more than one:
      // 'video fullscreen' gives click-video-fullscreen.
      const subType = `click-${type.replace(' ', '-')}`;
      trackUrgentInternalEvent(
        { type: 'quib-interaction', data: { subType, quibHash } },
        { type: 'quib-view', data: { quibHash } },
      );
    }
    trackEvent(SharedAmpEvent.ClickQuib, { type, quibHash, quibChannel });
    trackStatsigEvent({ action: actionOfClick[type], quibHash, quibChannel });
  };
};

export const QuibReactionType = {
  Action: 'action',
  Bookmark: 'bookmark',
  Delete: 'delete',
  Like: 'like',
  Quote: 'quote',
  Requib: 'requib',
  Report: 'report',
  Tip: 'tip',
} as const;

type QuibReaction = (typeof QuibReactionType)[keyof typeof QuibReactionType];

/**
 * Undefined means that the reaction has no Statsig action. The key must still be present, so
 * leaving one out is a deliberate choice.
 */
const actionOfReaction: Record<QuibReaction, StatsigActionName | undefined> = {
  action: StatsigAction.ClickQuibAction,
  bookmark: StatsigAction.ClickQuibBookmark,
  delete: undefined,
  like: StatsigAction.ClickQuibLike,
  quote: StatsigAction.ClickQuibQuote,
  requib: StatsigAction.ClickQuibRequib,
  report: StatsigAction.ClickQuibReport,
  tip: StatsigAction.ClickQuibTip,
};

type TrackedReaction = {
  quibHash: string;
  type: QuibReaction;
  /** The reaction was undone, e.g. an unlike. */
  undo: boolean;
  quibZun: number;
  actionUrl?: string;
};

export const useTrackQuibReaction = () => {
  const { trackEvent, trackStatsigEvent, trackUrgentInternalEvent } = useTrackEvent();

  return ({ quibHash, type, undo, quibZun, actionUrl }: TrackedReaction) => {
    const view = { type: 'quib-view' as const, data: { quibHash } };
    // An undone reaction still counts as a view of the quib, but not as an interaction.
    if (undo) trackUrgentInternalEvent(view);
    else trackUrgentInternalEvent(view, { type: 'quib-interaction', data: { subType: type, quibHash } });

    // Sent for a reaction and for its undoing alike; 'is remove' tells them apart.
    trackEvent(SharedAmpEvent.ReactToQuib, {
      type,
      'is remove': undo,
      'quib zun': quibZun,
      ...(actionUrl ? { 'action url': actionUrl } : {}),
    });
    const action = actionOfReaction[type];
    // Statsig hears only of reactions that were made, so an unlike sends nothing here.
    if (action && !undo) trackStatsigEvent({ action });
  };
};
