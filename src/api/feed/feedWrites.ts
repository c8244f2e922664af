import { defineWrite, endpoint } from '@/api/cache/write';

const ignore = () => {};

export const useSetSuggestedUsersSeen = defineWrite({
  call: ({ apiClient }, seen: { zuns: number[] }) =>
    apiClient.setSuggestedUsersAsSeen(seen).then(ignore, ignore),
});

export const useDismissSuggestedUsers = defineWrite({ call: endpoint('dismissSuggestedUsers') });
export const useDismissNewUserFollowsBanner = defineWrite({ call: endpoint('dismissNewUserFollowsBanner') });
