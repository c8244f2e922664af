import { AmpEvent } from '@/analytics/events';
import type { ConnectedAccount, UserRecord } from '@/api/records/UserRecord';
import type { UserQualityValue } from '@/api/records/UserResult';
import type { RouteParameters } from '@/routing/routes';
import { webOrigin } from '@/settings';

export type ProfileTab = NonNullable<RouteParameters['User']['initialTab']>;

const viewEvents: Record<ProfileTab, string> = {
  quibs: AmpEvent.ViewProfileFeed,
  quibsAndReplies: AmpEvent.ViewProfileSecondaryFeed,
  likes: AmpEvent.ViewProfileLikes,
  starterPacks: AmpEvent.ViewProfileStarterPacks,
};

export const getAmpEventNamePerRoute = (tab: ProfileTab) => viewEvents[tab];

/** Which of the header's optional rows are shown. */
export const headerFlags = (user: UserRecord, isCurrentUser: boolean) => {
  const isOpenToViewer = !isCurrentUser && !user.viewerContext?.invisible;
  return {
    hasChips: isCurrentUser || (isOpenToViewer && !!(user.streak || user.connectedAccounts?.length)),
    hasActions: isOpenToViewer,
    hasFollowersYouKnow: !isCurrentUser && user.followerCount !== 0,
  };
};

/** "Austin, TX, USA" becomes "Austin"; a name of one or two parts stays whole. */
export const shortPlace = (description: string) => /^([^,\n]*),.*, .*$/.exec(description)?.[1] ?? description;

export const findXAccount = (accounts: readonly ConnectedAccount[] | undefined) =>
  accounts?.find(({ platform }) => platform === 'x');

export const getProfileShare = ({ zun, username }: UserRecord) =>
  username
    ? { title: `@${username} on Brimlark`, url: `${webOrigin}/${username}` }
    : { title: 'Brimlark', url: `vellomire://profiles/${zun}` };

export const qualityTitle = (quality: UserQualityValue | undefined, badness: number | undefined) => {
  const name = quality ?? 'unknown';
  return `${name.charAt(0).toUpperCase()}${name.slice(1).toLowerCase()}${badness ? ` (${badness})` : ''}`;
};
