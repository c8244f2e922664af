/*
 * Draws the row of tab buttons and decides what a press does. A press is first emitted as an event
 * that listeners can cancel, and only then switches tabs or scrolls the current one to its top.
 * The bar gives way to an empty strip, as high as the bottom inset, while a number pad screen is
 * focused on a short display.
 */
import type { BottomTabBarProps } from '@react-navigation/bottom-tabs';
import { CommonActions, getFocusedRouteNameFromRoute } from '@react-navigation/native';
import { StyleSheet, View } from 'react-native';
import { useHasLineAboveTabs } from '@/components/screen/useNoLineAboveTabs';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useIsShortScreen } from '@/components/wallet/useIsShortScreen';
import type { TabName } from '@/routing/routes';
import { scrollFocusedLists } from '@/routing/scrollToTop';
import { useBottomTab } from '@/state/BottomTab';
import { useStableHandler } from '@/utilities/hooks';
import { TabButton } from './TabButton';
import { useTabBadges } from './useTabBadges';

const smallestButton = 44;

/** On a short screen their number pad needs the bar's room. */
const screensWithNumPad: unknown[] = ['WalletSend', 'WalletSwap'];

const styles = StyleSheet.create({ bar: { flexDirection: 'row' } });

/** The default for a tab press: switch to the tab, or go back to the top if it is already selected. */
const press = ({ state, navigation }: BottomTabBarProps, index: number) => {
  // An index without a route is ignored.
  const route = state.routes[index];
  if (!route) return;
  const event = navigation.emit({ type: 'tabPress', target: route.key, canPreventDefault: true });
  if (event.defaultPrevented) return;
  // The target keeps the action with this tab navigator. A press on the selected tab dispatches
  // nothing, since the stack inside reacts to the event itself. It checks for a prevented default
  // one frame later, which is why preventing it after emitting still works.
  if (index !== state.index) {
    navigation.dispatch({ ...CommonActions.navigate(route.name, route.params), target: state.key });
  } else if (scrollFocusedLists()) {
    // Otherwise the stack would pop to its first screen on the next frame.
    event.preventDefault();
  }
};

export const BottomTabBar = (props: BottomTabBarProps) => {
  const { state, descriptors, insets } = props;
  const { colors, atoms } = useTheme();
  const { bottomTabBarHeight } = useBottomTab();
  const marks = useTabBadges();
  // TabButton is memoized, so a handler that changed with every render would make every button
  // render again.
  const pressTab = useStableHandler((index: number) => press(props, index));
  const hasLine = useHasLineAboveTabs();
  const isShort = useIsShortScreen();
  const tab = state.routes[state.index];
  // This return has to stay below the hooks, which must run in every render. The focused name can
  // be undefined before the nested stack has a state, in which case the bar is shown.
  if (isShort && tab && screensWithNumPad.includes(getFocusedRouteNameFromRoute(tab)))
    return <View style={{ height: insets.bottom }} />;
  // The height includes the bottom padding, so the inset is added to the minimum. With a bar
  // height of 50 and an inset of 34, the result is max(50, 78) = 78, which leaves 44 for the
  // buttons.
  return (
    <View
      accessibilityRole="tablist"
      style={[
        styles.bar,
        hasLine && atoms.borderT,
        {
          backgroundColor: colors.bgTabBar,
          height: Math.max(bottomTabBarHeight, smallestButton + insets.bottom),
          paddingBottom: insets.bottom,
        },
      ]}
    >
      {state.routes.map((route, index) => (
        <TabButton
          key={route.key}
          tab={route.name as TabName}
          title={descriptors[route.key]?.options.title ?? route.name}
          isSelected={index === state.index}
          mark={marks[route.name as TabName]}
          index={index}
          onPress={pressTab}
        />
      ))}
    </View>
  );
};
