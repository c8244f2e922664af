import type { StarterPackRecord } from '@/api/records/StarterPackRecord';
import { webOrigin } from '@/settings';

export const packLink = ({ id, creator: { username } }: Pick<StarterPackRecord, 'id' | 'creator'>) =>
  `${webOrigin}/${username ? `${username}/pack` : '~/starter-packs'}/${encodeURI(id)}`;

/** An id from a link. One that isn't valid percent-encoding, such as "50%", stands for itself. */
export const decodePackId = (id: string) => {
  try {
    return decodeURI(id);
  } catch {
    return id;
  }
};
