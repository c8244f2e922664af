import { FeedPreviewScreenContent } from '@/components/feed/preview/FeedPreviewScreenContent';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';

const FeedPreviewRoute = ({ route }: ScreenProps<'FeedPreview'>) => (
  <FeedPreviewScreenContent feedKey={route.params.feedKey} />
);

export const FeedPreviewScreen = buildScreen({ name: 'FeedPreview' }, FeedPreviewRoute);
