import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useStarterPackListProps } from '@/components/explore/starterPackLists';
import { FlashList } from '@/components/lists/FlashList';
import { buildScreen } from '@/components/screen/buildScreen';
import { useOnFocus } from '@/routing/useOnFocus';

const StarterPacksScreenContent = () => {
  const { zun } = useCurrentUser_UNSAFE();
  const { trackEvent } = useAnalytics();
  useOnFocus(() => trackEvent(SharedAmpEvent.ViewStarterPacks));
  const listProps = useStarterPackListProps({ zun, isOnProfile: false });
  // A new pack is added at the top, and should be in view.
  return <FlashList {...listProps} maintainVisibleContentPosition={{ disabled: true }} />;
};

export const StarterPacksScreen = buildScreen({ name: 'StarterPacks' }, StarterPacksScreenContent);
