/*
 * Shows a single category of the user's channels as a screen of its own, with the category taken
 * from the route, and reports a view when it opens and again whenever the category changes.
 */
import { useEffect } from 'react';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { UserChannelCategory } from '@/api/channels/channelLists';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { ManageChannelsForCategory } from './ManageChannelsForCategory';

const CategoryRoute = ({ route }: ScreenProps<'ManageChannelsForCategory'>) => {
  const { category } = route.params;
  const { trackEvent } = useAnalytics();
  useEffect(() => {
    trackEvent(SharedAmpEvent.ViewManageChannelsCategory, { category });
  }, [trackEvent, category]);
  // The server refuses a category that it doesn't know.
  return <ManageChannelsForCategory key={category} category={category as UserChannelCategory} />;
};

export const ManageChannelsForCategoryScreen = buildScreen(
  { name: 'ManageChannelsForCategory', avoidKeyboard: true },
  CategoryRoute,
);
