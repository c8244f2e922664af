/*
 * Joins the channel and channel-list screens with the management screens into one table by route
 * name. The management table is spread last, so its entry would win if a name occurred in both.
 */
import type { ScreenTable } from '@/components/screen/buildScreen';
import { ChannelScreen } from './Channel/ChannelScreen';
import { ManageChannelsForCategoryScreen } from './ManageChannels/ManageChannelsForCategoryScreen';
import { ManageChannelsScreen } from './ManageChannels/ManageChannelsScreen';
import { channelManagementScreens } from './managementScreens';

export const channelsScreens = {
  Channel: () => ChannelScreen,
  ManageChannels: () => ManageChannelsScreen,
  ManageChannelsForCategory: () => ManageChannelsForCategoryScreen,
  ...channelManagementScreens,
} satisfies ScreenTable;
