import type { BottomTabBarProps } from '@react-navigation/bottom-tabs';
import { CommonActions } from '@react-navigation/native';
import { Animated, StyleSheet } from 'react-native';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { TabName } from '@/routing/routes';
import { scrollListsInFront } from '@/routing/scrollToTop';
import { useBottomTab } from '@/state/BottomTab';
import { TabButton } from './TabButton';
import { useTabMarks } from './useTabMarks';

const smallestButton = 44;

const styles = StyleSheet.create({ bar: { flexDirection: 'row' } });

/** What a tab press does when no screen has taken it: go to the tab, or back to the top of the selected one. */
const press = ({ state, navigation }: BottomTabBarProps, index: number) => {
  const route = state.routes[index];
  if (!route) return;
  const event = navigation.emit({ type: 'tabPress', target: route.key, canPreventDefault: true });
  if (event.defaultPrevented) return;
  if (index !== state.index) {
    navigation.dispatch({ ...CommonActions.navigate(route.name, route.params), target: state.key });
  } else if (scrollListsInFront()) {
    // The stack would return to its first screen in the next frame.
    event.preventDefault();
  }
};

export const BottomTabBar = (props: BottomTabBarProps) => {
  const { state, descriptors, insets } = props;
  const { colors, styles: atoms } = useTheme();
  const { bottomTabBarHeight } = useBottomTab();
  const marks = useTabMarks();
  return (
    <Animated.View
      accessibilityRole="tablist"
      style={[
        styles.bar,
        atoms.borderT,
        {
          backgroundColor: colors.bgTabBar,
          height: Math.max(bottomTabBarHeight, smallestButton + insets.bottom),
          paddingBottom: insets.bottom,
        },
        descriptors[state.routes[state.index]?.key ?? '']?.options.tabBarStyle,
      ]}
    >
      {state.routes.map((route, index) => (
        <TabButton
          key={route.key}
          tab={route.name as TabName}
          title={descriptors[route.key]?.options.title ?? route.name}
          isSelected={index === state.index}
          mark={marks[route.name as TabName]}
          onPress={() => press(props, index)}
        />
      ))}
    </Animated.View>
  );
};
