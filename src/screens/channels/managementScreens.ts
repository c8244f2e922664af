/*
 * Maps route names to the screens for creating, editing and running a channel. The table is spread
 * into the one for all channel screens, so its names share a namespace with those. `satisfies`
 * checks the entries against `ScreenTable` but keeps the exact names in the type, which a plain
 * annotation would widen to that of the table.
 */
import type { ScreenTable } from '@/components/screen/buildScreen';
import { ChannelManageScreen } from './ChannelManage/ChannelManageScreen';
import { ChannelManageBannedUsersScreen } from './ChannelManageBannedUsers/ChannelManageBannedUsersScreen';
import { ChannelManageDetailsScreen } from './ChannelManageDetails/ChannelManageDetailsScreen';
import { ChannelManageInviteLinkScreen } from './ChannelManageInviteLink/ChannelManageInviteLinkScreen';
import { ChannelManageInvitesScreen } from './ChannelManageInvites/ChannelManageInvitesScreen';
import { ChannelManageMembersScreen } from './ChannelManageMembers/ChannelManageMembersScreen';
import { ChannelManageWhoCanQuibScreen } from './ChannelManageWhoCanQuib/ChannelManageWhoCanQuibScreen';
import { ChannelUsersScreen } from './ChannelUsers/ChannelUsersScreen';
import { CreateChannelScreen } from './CreateChannel/CreateChannelScreen';
import { EditChannelDescriptionScreen, EditChannelNameScreen } from './EditChannel/attributeScreens';
import { EditChannelScreen } from './EditChannel/EditChannelScreen';

/** The screens for creating and running a channel. */
export const channelManagementScreens = {
  // Each entry is a function, so the imported screen is read when the function is called and not
  // while this table is being built. The table can therefore be created even if an import cycle
  // has left a screen uninitialised at that moment.
  ChannelManage: () => ChannelManageScreen,
  ChannelManageBannedUsers: () => ChannelManageBannedUsersScreen,
  ChannelManageDetails: () => ChannelManageDetailsScreen,
  ChannelManageInviteLink: () => ChannelManageInviteLinkScreen,
  ChannelManageInvites: () => ChannelManageInvitesScreen,
  ChannelManageMembers: () => ChannelManageMembersScreen,
  ChannelManageWhoCanQuib: () => ChannelManageWhoCanQuibScreen,
  ChannelUsers: () => ChannelUsersScreen,
  CreateChannel: () => CreateChannelScreen,
  EditChannel: () => EditChannelScreen,
  EditChannelDescription: () => EditChannelDescriptionScreen,
  EditChannelName: () => EditChannelNameScreen,
} satisfies ScreenTable;
