/*
 * Maps route names to screens through functions, so a screen is handed over only when its entry is
 * called. The satisfies check validates the table without widening its keys.
 */
import type { ScreenTable } from '@/components/screen/buildScreen';
import { BookmarksScreen } from './Bookmarks/BookmarksScreen';
import { FeedDetailsScreen } from './FeedDetails/FeedDetailsScreen';
import { FeedPreviewScreen } from './FeedPreview/FeedPreviewScreen';
import { HomeScreen } from './Home/HomeScreen';
import { TrendingFeedScreen } from './TrendingFeed/TrendingFeedScreen';

export const feedScreens = {
  Bookmarks: () => BookmarksScreen,
  Feed: () => HomeScreen,
  FeedDetails: () => FeedDetailsScreen,
  FeedPreview: () => FeedPreviewScreen,
  TrendingFeed: () => TrendingFeedScreen,
} satisfies ScreenTable;
