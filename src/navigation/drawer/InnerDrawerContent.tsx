import { type DrawerContentComponentProps, useDrawerStatus } from '@react-navigation/drawer';
import { Platform, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';
import { MobileAmpEvent, SharedAmpEvent } from '@/app/analytics/events';
import { useAnalytics } from '@/app/analytics/useAnalytics';
import { useBottomTab } from '@/app/contexts/BottomTab';
import { useCanAccessZints } from '@/app/contexts/useCanAccessZints';
import { Icon as StarterPackIcon } from '@/components/glyphs/drawings';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { Zint } from '@/components/glyphs/Zint';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { RouteName, RouteParameters, TabName } from '../routes';
import { useNavigateToNestedScreen } from '../useNavigationMethods';
import { AccountHeader } from './AccountHeader';
import { FeedSections } from './FeedSections';
import { MenuItem } from './MenuItem';

const styles = StyleSheet.create({ fill: { flex: 1 }, menu: { paddingVertical: 8 } });

// In the browser the closed drawer must not be reached by the keyboard. It vanishes when it has slid away.
const browserStyles = {
  open: { visibility: 'visible', transition: 'visibility 0.3s' } as ViewStyle,
  closed: { visibility: 'hidden', transition: 'visibility 0.3s' } as ViewStyle,
};

/** The user, the ways to what is theirs, and their feeds. Everything opens in the tab that lies below. */
export const InnerDrawerContent = ({ navigation }: DrawerContentComponentProps) => {
  const { colors, styles: atoms } = useTheme();
  const { top } = useSafeAreaInsets();
  const drawerStatus = useDrawerStatus();
  const { focusedBottomTabRef } = useBottomTab();
  const { trackEvent } = useAnalytics();
  const canAccessZints = useCanAccessZints();
  const navigateToNestedScreen = useNavigateToNestedScreen();

  const open = <Name extends RouteName>(name: Name, params: RouteParameters[Name]) => {
    navigation.closeDrawer();
    navigateToNestedScreen((focusedBottomTabRef.current || 'HomeTab') as TabName, name, params);
  };

  const header = (
    <View>
      <AccountHeader
        onProfilePress={() => open('CurrentUser', {})}
        onSettingsPress={() => open('Settings', {})}
      />
      <View style={[styles.menu, atoms.borderT, atoms.borderB]}>
        <MenuItem
          icon={<Ionicons name="bookmark-outline" size={22} />}
          label="Bookmarks"
          onPress={() => open('Bookmarks', {})}
        />
        {canAccessZints && (
          <MenuItem
            icon={<Zint size={21} fill={colors.textDefault} />}
            label="Zints"
            onPress={() => open('Zints', {})}
          />
        )}
        <MenuItem
          icon={<StarterPackIcon size={23} />}
          label="Starter Packs"
          onPress={() => open('StarterPacks', {})}
        />
        <MenuItem
          icon={<Ionicons name="options-outline" size={22} />}
          label="Manage channels"
          onPress={() => {
            trackEvent(SharedAmpEvent.ClickManageChannelsOnNav);
            open('ManageChannels', {});
          }}
        />
        <MenuItem
          icon={<Ionicons name="add-circle-outline" size={23} />}
          label="Create a channel"
          onPress={() => open('CreateChannel', {})}
        />
      </View>
    </View>
  );

  return (
    <View
      aria-hidden={drawerStatus === 'closed'}
      style={[
        styles.fill,
        { paddingTop: top, backgroundColor: colors.bgAppStart },
        Platform.OS === 'web' && browserStyles[drawerStatus],
      ]}
    >
      <FeedSections
        header={header}
        onFeedPress={feedKey => {
          trackEvent(MobileAmpEvent.PressChannelNavDrawer, { feedKey });
          open('Channel', { channelKey: feedKey });
        }}
      />
    </View>
  );
};
