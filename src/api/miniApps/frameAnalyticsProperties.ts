import type { UserRecord } from '@/api/records/UserRecord';
import { hostnameOf } from '@/utilities/hostOf';
import { resolveUsernameShort } from '@/utilities/userNames';

type Described = { frameUrl: string; frameName: string; author?: UserRecord };

/** The properties that every analytics event about a mini app carries. */
export const frameAnalyticsProperties = ({ frameUrl, frameName, author }: Described) => {
  const frameDomain = hostnameOf(frameUrl);
  const authorUsername = author && resolveUsernameShort(author);
  return {
    frameName,
    frameNameExt: author ? `${frameName} by ${authorUsername}` : frameDomain,
    frameUrl,
    frameDomain,
    authorZun: author?.zun,
    authorUsername,
  };
};
