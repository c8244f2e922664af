/*
 * Keeps a bar of pills and a swipeable pager in step by making the navigator's state the one
 * source of the shown page. A pill press, a swipe or a press of the surrounding tab asks that
 * state to jump, and the new index flows back down to the pager and the bar. The cause of a jump
 * is noted in a ref before the dispatch, and an effect reads it once the state has changed. The
 * wrapper at the end turns each item into a route.
 */
import {
  createNavigatorFactory,
  type ParamListBase,
  type TabActionHelpers,
  TabActions,
  type TabNavigationState,
  TabRouter,
  type TabRouterOptions,
  useNavigationBuilder,
} from '@react-navigation/native';
import {
  type ComponentType,
  Fragment,
  type ReactNode,
  Suspense,
  useEffect,
  useEffectEvent,
  useRef,
} from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { RetryableErrorBoundary } from '@/components/screen/RetryableErrorBoundary';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { sizes } from '@/components/theme/sizes';
import { ClearOfToasts } from '@/components/toasts/ClearOfToasts';
import { useOnTabPress } from '@/routing/useOnTabPress';
import { ControlledPager } from './ControlledPager';
import { FlatListWithScrollIntoView } from './FlatListWithScrollIntoView';
import type { TabProps } from './PillTab';

type PagerItem = {
  /** Also the name of the page's route. */
  key: string;
  Tab: ComponentType<TabProps>;
  /**
   * Without it, the page shows a spinner.
   */
  DeprecatedPreRenderedBody?: ComponentType;
};

type PageChangeCause = 'nav' | 'tab' | 'swipe';

type TabViewProps = {
  items: readonly PagerItem[];
  tabBarWrapperStyle?: StyleProp<ViewStyle>;
  tabBarStyle?: StyleProp<ViewStyle>;
};

type PillNavigatorProps = TabViewProps & {
  /** One `Screen` for each item, in the same order. */
  children: ReactNode;
  initialRouteName?: string;
  screenOptions?: object;
  /** Called at mount and after each change of page. */
  onKeyChanged?: (key: string, cause: PageChangeCause) => void;
};

const styles = StyleSheet.create({ fill: { flex: 1 }, spinner: { marginTop: sizes.s4 } });

/**
 * What is left in `options` (children, initial route, screen options) goes to the navigation
 * builder, so a new prop of the view itself must be taken out here.
 */
const PillNavigator = ({
  items,
  tabBarWrapperStyle,
  tabBarStyle,
  onKeyChanged,
  ...options
}: PillNavigatorProps) => {
  const { state, navigation, descriptors, NavigationContent } = useNavigationBuilder<
    TabNavigationState<ParamListBase>,
    TabRouterOptions,
    TabActionHelpers<ParamListBase>,
    object,
    { tabPress: { data: undefined } }
    // Going back leaves the screen, whichever page is shown.
  >(TabRouter, { ...options, backBehavior: 'none' });
  const shownKey = state.routes[state.index]?.name;
  // Holds the cause between the dispatch and the effect that reports it. A ref, because changing
  // it must not render.
  const cause = useRef<PageChangeCause>('nav');

  // An effect event sees the latest callback, so a parent that passes a new function at each
  // render doesn't cause a second report.
  const report = useEffectEvent((key: string) => onKeyChanged?.(key, cause.current));
  useEffect(() => {
    if (shownKey !== undefined) report(shownKey);
    // Back to the default, so that a later jump made from elsewhere isn't reported as a tap or a
    // swipe.
    cause.current = 'nav';
  }, [shownKey]);

  const show = (index: number, reason: PageChangeCause) => {
    const route = state.routes[index];
    // The rendered state can lag behind, so the current index is read from `navigation`. Returning
    // before the cause is set matters too: a jump that changes nothing would leave its cause for
    // the next one.
    if (!route || index === navigation.getState().index) return;
    cause.current = reason;
    // The target keeps the action in this navigator, even if another one has a route of the same
    // name.
    navigation.dispatch({ ...TabActions.jumpTo(route.name), target: state.key });
  };

  const pressPill = (key: string) => {
    const index = state.routeNames.indexOf(key);
    // Sent even if the page is already shown: that is how a second press of the same pill scrolls
    // its list to the top.
    navigation.emit({ type: 'tabPress', target: state.routes[index]?.key });
    show(index, 'tab');
  };

  useOnTabPress(event => {
    // On the first page the press keeps its default action.
    if (state.index === 0) return;
    event.preventDefault();
    show(0, 'tab');
    navigation.emit({ type: 'tabPress' });
  });

  return (
    <NavigationContent>
      <View style={styles.fill}>
        <View style={tabBarWrapperStyle}>
          <ClearOfToasts />
          <FlatListWithScrollIntoView
            data={items}
            selectedKey={shownKey}
            contentContainerStyle={tabBarStyle}
            renderItem={({ item, isActive }) => (
              <item.Tab isActive={isActive} onPress={() => pressPill(item.key)} />
            )}
          />
        </View>
        <ControlledPager index={state.index} onSwipe={index => show(index, 'swipe')}>
          {state.routes.map(route => (
            <Fragment key={route.key}>{descriptors[route.key]?.render()}</Fragment>
          ))}
        </ControlledPager>
      </View>
    </NavigationContent>
  );
};

/** Swipeable pages under a bar of pills. Each page is a route, with its own focus and `tabPress` events. */
export const TabViewInner: {
  Navigator: ComponentType<PillNavigatorProps>;
  Screen: ComponentType<{ name: string; children: () => ReactNode }>;
} = createNavigatorFactory(PillNavigator)();

/**
 * The boundary is outside `Suspense`, so it also catches a body that fails to load, and the other
 * pages stay up.
 */
const Page = ({ Body }: { Body?: ComponentType }) =>
  Body ? (
    <RetryableErrorBoundary>
      <Suspense fallback={<FullScreenLoadingIndicator />}>
        <Body />
      </Suspense>
    </RetryableErrorBoundary>
  ) : (
    <LoadingIndicator style={styles.spinner} />
  );

/** A pill pager whose pages load and fail independently. */
export const TabView = (props: TabViewProps) => (
  <TabViewInner.Navigator {...props}>
    {props.items.map(item => (
      <TabViewInner.Screen key={item.key} name={item.key}>
        {() => <Page Body={item.DeprecatedPreRenderedBody} />}
      </TabViewInner.Screen>
    ))}
  </TabViewInner.Navigator>
);
