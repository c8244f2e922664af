/*
 * Shows the result tabs for one search text as a tab bar above a swipeable pager. The selected
 * index is owned by the caller: a tap on the bar and a swipe both report a tab key through
 * `setTab`, and the new index comes back as a prop.
 */
import { View } from 'react-native';
import { ControlledPager } from '@/components/tabs/ControlledPager';
import { buildTabBar } from '@/components/tabs/tabBars';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useUnfocusInputs } from '@/state/UnfocusInputs';
import { Section } from '../Section';
import { resultTabs } from './exploreState';
import { type SceneProps, SearchChannels, SearchRecent, SearchTop, SearchUsers } from './scenes';

const TabBar = buildTabBar();

/**
 * Looked up by the keys of `resultTabs`, so a new tab needs an entry here under the same key.
 */
const scenes = { top: SearchTop, recent: SearchRecent, users: SearchUsers, channels: SearchChannels };

export const SearchResults = ({ q, tabIndex, setTab }: SceneProps & { tabIndex: number }) => {
  const { atoms } = useTheme();
  const { unfocusInputs } = useUnfocusInputs();
  // The bar and the pager both follow the order of `resultTabs`, which is what lets one index
  // serve both.
  return (
    <>
      <TabBar navigationState={{ index: tabIndex, routes: resultTabs }} jumpTo={setTab} />
      <ControlledPager lazy index={tabIndex} onSwipe={index => setTab(resultTabs[index]?.key)}>
        {resultTabs.map(({ key }) => {
          const Scene = scenes[key];
          return (
            <View key={key} style={atoms.flex1} onTouchStart={unfocusInputs}>
              {/* Another text starts at the top, and without the previous one's failure. */}
              <Section key={q} name="SearchComp">
                <Scene q={q} setTab={setTab} />
              </Section>
            </View>
          );
        })}
      </ControlledPager>
    </>
  );
};
