/*
 * Draws a row of titles with a line that slides under the selected one. Two builders adapt
 * different navigator props to the same inner bar: one addresses tabs by key, the other by name.
 * Each tab reports its width after layout, and the line's place is summed from these widths. A
 * builder returns a new component type at each call, so calling it during rendering would remount
 * the bar and lose the widths.
 */
import { useState } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Animated, { useAnimatedStyle, withDelay, withTiming } from 'react-native-reanimated';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ClearOfToasts } from '@/components/toasts/ClearOfToasts';

type BarOptions = { containerStyle?: StyleProp<ViewStyle> };

type UnderlinedTabsProps = BarOptions & {
  /**
   * Also the React keys of the tabs, so no two may be equal.
   */
  titles: readonly string[];
  index: number;
  tabStyle: ViewStyle;
  /**
   * Not called for the tab that is already selected.
   */
  onSelect: (index: number) => void;
};

/** With larger system text, up to which the four titles of a profile fit on a small phone. */
const maxTitleGrowth = 1.2;

const Underline = ({ offset, width }: { offset: number; width: number }) => {
  const { colors } = useTheme();
  // A changed offset starts a new 200 ms slide from wherever the line is, while its width changes
  // at once.
  const slide = useAnimatedStyle(() => ({
    transform: [{ translateX: withTiming(offset, { duration: 200 }) }],
  }));
  return (
    <Animated.View style={[styles.underline, { width, backgroundColor: colors.tabViewActiveTint }, slide]} />
  );
};

const UnderlinedTabs = ({ titles, index, tabStyle, onSelect, containerStyle }: UnderlinedTabsProps) => {
  const { atoms } = useTheme();
  // Keyed by position, since layout events may come in any order. The functional update keeps
  // widths that arrive in the same batch.
  const [widths, setWidths] = useState<Readonly<Record<number, number>>>({});
  // Until the last width is in, the offset below could be too small, so the line is neither
  // mounted nor visible.
  const isMeasured = titles.every((_, at) => at in widths);
  // The widths of the tabs before the selected one: with 80, 100 and 90, index 2 gives 180.
  const offset = titles.slice(0, index).reduce((sum, _, at) => sum + (widths[at] ?? 0), 0);
  const fade = useAnimatedStyle(() => ({
    opacity: isMeasured ? withDelay(100, withTiming(1, { duration: 250 })) : 0,
  }));
  return (
    <View style={[atoms.borderB, containerStyle]}>
      <ClearOfToasts />
      <View accessibilityRole="tablist" style={styles.row}>
        {titles.map((title, at) => (
          <Pressable
            key={title}
            accessibilityRole="tab"
            aria-selected={at === index}
            onPress={() => at !== index && onSelect(at)}
            onLayout={({ nativeEvent: { layout } }) => setWidths(known => ({ ...known, [at]: layout.width }))}
            style={({ pressed }) => [styles.tab, tabStyle, pressed && styles.pressed]}
          >
            <Text2
              size="sm"
              weight="semibold"
              color="muted"
              align="center"
              numberOfLines={1}
              maxFontSizeMultiplier={maxTitleGrowth}
            >
              {title}
            </Text2>
          </Pressable>
        ))}
      </View>
      <Animated.View style={fade}>
        {isMeasured && <Underline offset={offset} width={widths[index] ?? 0} />}
      </Animated.View>
    </View>
  );
};

export type TabBarProps = {
  navigationState: { index: number; routes: readonly { key: string; title: string }[] };
  jumpTo: (key: string) => void;
};

/** A bar of equally wide tabs. Call it outside of rendering. */
export const buildTabBar =
  (options?: BarOptions) =>
  ({ navigationState: { index, routes }, jumpTo }: TabBarProps) => (
    <UnderlinedTabs
      {...options}
      titles={routes.map(route => route.title)}
      index={index}
      tabStyle={styles.equal}
      onSelect={at => routes[at] && jumpTo(routes[at].key)}
    />
  );

export type CollapsibleTabBarProps = {
  index: number;
  tabNames: readonly string[];
  onTabPress: (name: string) => void;
};

/** A bar whose tabs share the space left over by their titles. Call it outside of rendering. */
export const buildCollapsibleTabBar =
  (options?: BarOptions) =>
  ({ index, tabNames, onTabPress }: CollapsibleTabBarProps) => (
    <UnderlinedTabs
      {...options}
      titles={tabNames}
      index={index}
      tabStyle={styles.growing}
      onSelect={at => tabNames[at] && onTabPress(tabNames[at])}
    />
  );

/**
 * `equal` starts each tab from zero width, `growing` from the width of its title. Padding aside,
 * titles of 60 and 100 in a row of 300 give 150 and 150 with the first, 130 and 170 with the
 * second.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row' },
  tab: { minHeight: 44, justifyContent: 'center', paddingVertical: sizes.s2 },
  equal: { flex: 1 },
  growing: { flexGrow: 1, flexShrink: 1, paddingHorizontal: sizes.s1 },
  pressed: { opacity: 0.6 },
  underline: { position: 'absolute', left: 0, bottom: 0, height: 2 },
});
