/*
 * Puts the bottom tabs inside a drawer as its single screen. The drawer's navigation object is
 * handed to shared state, so that code outside the navigator can reach it.
 */
import { createDrawerNavigator } from '@react-navigation/drawer';
import { useState } from 'react';
import { useWindowDimensions } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useDrawer } from '@/state/Drawer';
import { BottomTabNavigator } from '../tabs/BottomTabNavigator';
import { InnerDrawerContent } from './InnerDrawerContent';

/**
 * In points. A window 375 wide gets a drawer of 0.84 × 375 = 315, while one 500 wide would get 420
 * and is held to 340.
 */
const widestDrawer = 340;

const Drawer = createDrawerNavigator();

export const DrawerNavigator = () => {
  const { colors } = useTheme();
  const { width: windowWidth } = useWindowDimensions();
  const { setNavigation, swipeEdgeWidth } = useDrawer();
  // Set by the first gesture and never reset, so the contents can load while the finger still
  // moves, and stay afterwards.
  const [wasSwiped, setWasSwiped] = useState(false);
  return (
    <Drawer.Navigator
      drawerContent={({ navigation }) => <InnerDrawerContent navigation={navigation} wasSwiped={wasSwiped} />}
      screenListeners={{ gestureStart: () => setWasSwiped(true) }}
      screenOptions={{
        headerShown: false,
        swipeEdgeWidth,
        drawerStyle: {
          width: Math.min(widestDrawer, 0.84 * windowWidth),
          backgroundColor: colors.bgAppStart,
        },
      }}
    >
      <Drawer.Screen
        name="BottomTabs"
        component={BottomTabNavigator}
        options={({ navigation }) => {
          // Deferred, because this runs while the drawer is rendering.
          setTimeout(() => setNavigation(navigation), 0);
          // The callback is used only to get at the navigation object, so there are no options to
          // set.
          return {};
        }}
      />
    </Drawer.Navigator>
  );
};
