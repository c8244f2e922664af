/*
 * Draws a user's picture from the global user cache, with the user context passed in as the
 * fallback. A user without a picture gives Avatar an undefined URL.
 */
import type { DirectQuibUserContext } from '@/api/records/DirectQuibMessage';
import { useGloballyCachedUser } from '@/api/users/users';
import { Avatar } from '@/components/images/Avatar';

/** Only the picture: what surrounds it takes the press. */
export const DirectQuibAvatar = ({
  user,
  diameter = 24,
}: {
  user: DirectQuibUserContext;
  diameter?: number;
}) => {
  const { pfp } = useGloballyCachedUser({ fallback: user });
  return <Avatar pfpUrl={pfp?.url} diameter={diameter} shouldFadeIn={false} useSimplerRemoteImageBase />;
};
