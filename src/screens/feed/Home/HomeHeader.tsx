import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated from 'react-native-reanimated';
import { emitResetFeedShellState } from '@/components/feed/shell/resetFeedShellState';
import { useMinimalShellHeaderTransform, useShellLayout } from '@/components/feed/shell/Shell';
import { TopBar } from '@/components/screen/useTopBar';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ClearOfToasts } from '@/components/toasts/ClearOfToasts';
import { HomeInviteButton } from './HomeInviteButton';
import type { PinnedFeedInfo } from './homePages';
import { TabBar } from './TabBar';

const styles = StyleSheet.create({
  header: { position: 'absolute', top: 0, left: 0, right: 0, zIndex: 1 },
  line: { position: 'absolute', left: 0, right: 0, bottom: 0 },
});

/** Overlays the pages, slides away on scroll, and reports its height to the shell. */
const HomeHeaderWrapper = ({ children }: PropsWithChildren) => {
  const { colors, atoms } = useTheme();
  const { headerHeight } = useShellLayout();
  const hideOnScrollStyle = useMinimalShellHeaderTransform();
  return (
    <Animated.View
      onLayout={event => headerHeight?.set(event.nativeEvent.layout.height)}
      style={[styles.header, { backgroundColor: colors.bgAppStart }, hideOnScrollStyle]}
    >
      <ClearOfToasts />
      <TopBar title={null} rightIcon={<HomeInviteButton />} />
      {children}
      <View style={[styles.line, atoms.borderB]} />
    </Animated.View>
  );
};

type HomeHeaderProps = {
  feeds: readonly PinnedFeedInfo[];
  selectedPage: number;
  onSelect: (page: number) => void;
};

export const HomeHeader = ({ feeds, selectedPage, onSelect }: HomeHeaderProps) => (
  <HomeHeaderWrapper>
    <TabBar
      items={feeds}
      selectedPage={selectedPage}
      onSelect={onSelect}
      onPressSelected={emitResetFeedShellState}
    />
  </HomeHeaderWrapper>
);
