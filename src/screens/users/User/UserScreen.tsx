/*
 * Finds the user a route asks for and hands the result to `UserScreenWithUser`. `UserScreen`
 * prefers a `zun` and otherwise looks up the username, going over to the `zun` lookup if that name
 * stops matching; `CurrentUserScreen` takes the signed-in user's `zun`.
 */
import { useState } from 'react';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import {
  useKnownUser,
  useNonSuspenseUserByZunWithRefreshOnMount,
  useUserByUsernameWithRefreshOnMount,
  useUserWithRefreshOnMount,
} from '@/api/users/users';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { ReplaceWithNotFound } from '@/routing/ReplaceWithNotFound';
import type { ProfileTab } from './profileView';
import { UserScreenWithUser } from './UserScreenWithUser';

type WithTab = { initialTab?: ProfileTab };

/** Shows what the cache knows of the user until the lookup succeeds. */
const ProfileByZun = ({ zun, initialTab }: WithTab & { zun: number }) => {
  const knownUser = useKnownUser({ zun });
  const { data, error } = useNonSuspenseUserByZunWithRefreshOnMount({ zun });
  // Undefined data means no answer yet. Null counts as an answer, and leads to the not-found page
  // even if a user was cached.
  const isKnown = data !== undefined || !!knownUser;
  // An error is thrown only when there is nothing to show; a cached user stays on screen despite
  // it.
  if (!isKnown && error) throw error;
  if (!isKnown) return <FullScreenLoadingIndicator debugName="UserScreen" />;
  // The cached user comes without quality, badness or extras, which arrive with the lookup.
  const result = data === undefined ? { user: knownUser } : data?.result;
  return result ? <UserScreenWithUser {...result} initialTab={initialTab} /> : <ReplaceWithNotFound />;
};

const ProfileByUsername = ({ username, initialTab }: WithTab & { username: string }) => {
  const result = useUserByUsernameWithRefreshOnMount({ username }).data?.result;
  // The state keeps the `zun` of the first render, whatever later lookups of the name return.
  const [zun] = useState(result?.user.zun);
  if (zun === undefined) return <ReplaceWithNotFound />;
  // The user may give up the name while the profile is open.
  if (result?.user.zun !== zun) return <ProfileByZun zun={zun} initialTab={initialTab} />;
  return <UserScreenWithUser {...result} initialTab={initialTab} />;
};

const UserScreenContent = ({ route }: ScreenProps<'User'>) => {
  const { zun, username, initialTab } = route.params;
  // The key remounts the profile for another user, so state such as the selected tab isn't carried
  // over.
  if (zun) return <ProfileByZun key={zun} zun={zun} initialTab={initialTab} />;
  if (!username) throw new Error('Missing zun or username.');
  return <ProfileByUsername key={username} username={username} initialTab={initialTab} />;
};

export const UserScreen = buildScreen({ name: 'User' }, UserScreenContent);

const CurrentUserScreenContent = ({ route }: ScreenProps<'CurrentUser'>) => {
  const { zun } = useCurrentUser_UNSAFE();
  const { data } = useUserWithRefreshOnMount({ zun });
  return <UserScreenWithUser {...data.result} initialTab={route.params?.initialTab} />;
};

export const CurrentUserScreen = buildScreen({ name: 'CurrentUser' }, CurrentUserScreenContent);
