import { renderWithApi } from '@/testing/renderWithApi';
import { useDisableChannelNotifications } from './channels/channelNotifications';
import { buildChannelKey } from './channels/channels';
import { buildUserPreferencesKey, useSetUserPreferences } from './settings/userPreferences';
import { buildUserUsernamesKey, buildVerificationsKey } from './users/accountDetails';
import { useSetUserUsername } from './users/userProfile';
import { useDeleteVerification } from './users/verifications';

const useWrites = () => {
  const muteChannel = useDisableChannelNotifications();
  const setPreferences = useSetUserPreferences();
  const setUsername = useSetUserUsername();
  const deleteVerification = useDeleteVerification();
  return {
    'DELETE /v2/channel-notifications': () => muteChannel({ channelKey: 'memes' }),
    'PATCH /v2/user-preferences': () => setPreferences({ preferences: { pushFollows: false } }),
    'PUT /v2/set-user-username': () => setUsername({ zun: 1, username: 'ann.eth' }),
    'DELETE /v2/verifications': () =>
      deleteVerification({ zun: 1, signerAddress: '0x2', protocol: 'ethereum' }),
  };
};

test.each([
  ['DELETE /v2/channel-notifications', buildChannelKey({ key: 'memes' })],
  ['PATCH /v2/user-preferences', buildUserPreferencesKey()],
  ['PUT /v2/set-user-username', buildUserUsernamesKey()],
  ['DELETE /v2/verifications', buildVerificationsKey({ zun: 1 })],
] as const)('%s may have worked without a response, so its record is refetched', async (operation, key) => {
  const { result, queryClient } = await renderWithApi(useWrites, { [operation]: { status: 504 } });
  queryClient.setQueryData(key, {});
  await expect(result.current[operation]()).rejects.toThrow();
  expect(queryClient.getQueryState(key)?.isInvalidated).toBe(true);
});
