/*
 * Collects the lines that explain a quib's place in the feed, in a fixed order: following the
 * author, requibs, then the source. Each part yields an empty array when it doesn't apply, so the
 * parts can simply be spread together.
 */
import type { QuibRecord, UserMention } from '@/api/records/QuibRecord';

export type InfoLine = { icon: string; text: string };

const requibLabel = (requibbers: readonly UserMention[], viewerZun?: number): InfoLine[] => {
  // The viewer is named first wherever they are in the list; otherwise the first requibber is.
  const first = requibbers.find(({ zun }) => zun === viewerZun) ?? requibbers[0];
  if (!first) return [];
  const name = first.zun === viewerZun ? 'You' : first.displayName || first.username;
  // Filtering by zun instead of subtracting one ignores repeats of the named user: bo, bo, ann
  // leaves 1 other.
  const others = requibbers.filter(({ zun }) => zun !== first.zun).length;
  const company = others ? ` and ${others} ${others === 1 ? 'other' : 'others'}` : '';
  return [{ icon: 'sync', text: `${name}${company} requibbed` }];
};

const sourceLabel = ({ reason, channel }: QuibRecord): InfoLine[] => {
  switch (reason?.type) {
    case 'pinned-in-channel':
      // Without a channel name there is no line, but the reason still prevents the "Suggested
      // author" fallback.
      return channel?.name ? [{ icon: 'pin', text: `Pinned in ${channel.name}` }] : [];
    case 'popular-in-channel':
      return channel?.name ? [{ icon: 'north-star', text: `Recommended in ${channel.name} ` }] : [];
    case 'popular':
      return [{ icon: 'north-star', text: 'Trending' }];
    case 'follow-of-follow':
      return [{ icon: 'people', text: 'Liked by people you follow' }];
    case 'has-reply-by-followed':
      return [{ icon: 'people', text: 'Has replies by people you follow' }];
    default:
      return [];
  }
};

/** The known reasons why the feed shows a quib. */
export const quibInfoLines = (quib: QuibRecord, viewerZun?: number): InfoLine[] => {
  const lines = [
    ...(quib.author.viewerContext?.following
      ? [{ icon: 'people', text: 'You are following the quib author' }]
      : []),
    ...requibLabel(quib.requibs.requibbers ?? [], viewerZun),
    ...sourceLabel(quib),
  ];
  // A reason that has no label is still a reason: the author wasn't suggested.
  return lines.length || quib.reason ? lines : [{ icon: 'north-star', text: 'Suggested author' }];
};
