import { type DrawerContentComponentProps, useDrawerStatus } from '@react-navigation/drawer';
import { useRef } from 'react';
import { type HostInstance, Platform, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { Deferred } from '@/components/screen/Deferred';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useModalFocus } from '@/platform/useModalFocus';
import type { TabName } from '@/routing/routes';
import { useNavigateToNestedScreen } from '@/routing/useNavigationMethods';
import { useBottomTab } from '@/state/BottomTab';
import { deferModule } from '@/utilities/deferModule';
import { useWasEverTrue } from '@/utilities/hooks';
import { DrawerMenu, type OpenFromDrawer } from './DrawerMenu';

// Keeps the list out of the start-up scripts.
export const deferredFeedSections = deferModule(() => import('./FeedSections'));

const styles = StyleSheet.create({ drawer: { flex: 1 } });

// In the browser, hide the closed drawer after it slides out, so that it can't get keyboard focus.
const browserStyles = {
  open: { visibility: 'visible', transition: 'visibility 0.3s' } as ViewStyle,
  closed: { visibility: 'hidden', transition: 'visibility 0.3s' } as ViewStyle,
};

type InnerDrawerContentProps = Pick<DrawerContentComponentProps, 'navigation'> & {
  /** A swipe reveals the drawer before it counts as open. */
  wasSwiped: boolean;
};

/** Empty until the drawer is first opened, so that it adds nothing to start-up. */
export const InnerDrawerContent = ({ navigation, wasSwiped }: InnerDrawerContentProps) => {
  const { colors } = useTheme();
  const { top } = useSafeAreaInsets();
  const { trackEvent } = useAnalytics();
  const { focusedBottomTabRef } = useBottomTab();
  const navigateToNestedScreen = useNavigateToNestedScreen();
  const drawerStatus = useDrawerStatus();
  const wasRevealed = useWasEverTrue(drawerStatus === 'open' || wasSwiped);
  const drawer = useRef<HostInstance>(null);
  useModalFocus(drawer, drawerStatus === 'open');

  const open: OpenFromDrawer = (name, params) => {
    navigation.closeDrawer();
    // Navigate in a separate tick, or the browser history would merge both changes into one entry.
    const tab = (focusedBottomTabRef.current || 'HomeTab') as TabName;
    setTimeout(() => navigateToNestedScreen(tab, name, params), 0);
  };
  const openFeed = (feedKey: string) => {
    trackEvent(MobileAmpEvent.PressChannelNavDrawer, { feedKey });
    open('Channel', { channelKey: feedKey });
  };

  return (
    <View
      ref={drawer}
      aria-hidden={drawerStatus === 'closed'}
      style={[
        styles.drawer,
        { paddingTop: top, backgroundColor: colors.bgAppStart },
        Platform.OS === 'web' && browserStyles[drawerStatus],
      ]}
    >
      {wasRevealed && (
        <Deferred module={deferredFeedSections}>
          {({ FeedSections }) => (
            <FeedSections
              header={<DrawerMenu open={open} close={() => navigation.closeDrawer()} />}
              onFeedPress={openFeed}
            />
          )}
        </Deferred>
      )}
    </View>
  );
};
