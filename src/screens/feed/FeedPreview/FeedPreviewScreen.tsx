import { useNavigation } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import { Suspense, useLayoutEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useChannel } from '@/api/channels/channels';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { AnimatedPressableCircle } from '@/components/buttons/AnimatedPressableCircle';
import { useHaptics } from '@/components/buttons/useHaptics';
import { Feed } from '@/components/feed/Feed';
import { Octicons } from '@/components/glyphs/glyphSets';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { RetryableErrorBoundary } from '@/components/screen/RetryableErrorBoundary';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { useTheme } from '@/components/theme/ThemeProvider';
import type { RouteParameters } from '@/routing/routes';
import { useNavigate } from '@/routing/useNavigationMethods';
import { ChannelButtons, ChannelTitle } from './ChannelHeader';

const styles = StyleSheet.create({
  screen: { flex: 1 },
  composeButton: { position: 'absolute', right: 16, bottom: 16 },
});

const useChannelInHeader = (channel: ChannelRecord) => {
  const navigation = useNavigation<NativeStackNavigationProp<RouteParameters>>();
  useLayoutEffect(() => {
    navigation.setOptions({
      headerShown: true,
      headerTitle: () => <ChannelTitle channel={channel} />,
      headerRight: () => channel.type === 'channel' && <ChannelButtons channel={channel} />,
    });
  }, [navigation, channel]);
};

const ComposeButton = () => {
  const { colors } = useTheme();
  const { triggerImpactAsync } = useHaptics();
  const navigate = useNavigate();
  const compose = () => {
    void triggerImpactAsync();
    navigate('CreateQuib', {});
  };
  return (
    <View style={styles.composeButton}>
      <AnimatedPressableCircle background="active" accessibilityLabel="New quib" onPress={compose}>
        <Octicons name="pencil" size={24} color={colors.textLight} />
      </AnimatedPressableCircle>
    </View>
  );
};

/** A single feed: a channel's or a built-in one. */
export const FeedPreviewScreenContent = ({ feedKey }: { feedKey: string }) => {
  const { data: channel } = useChannel({ key: feedKey });
  useChannelInHeader(channel);
  return (
    <View style={styles.screen}>
      <RetryableErrorBoundary>
        <Suspense fallback={<FullScreenLoadingIndicator debugName="FeedPreviewScreen" />}>
          <Feed
            feedKey={feedKey}
            feedType="default"
            enabled
            showQuibSourceLabels={channel.showQuibSourceLabels ?? false}
            showChannelTag={channel.showQuibTags ?? false}
          />
        </Suspense>
      </RetryableErrorBoundary>
      <ComposeButton />
    </View>
  );
};

const FeedPreviewRoute = ({ route }: ScreenProps<'FeedPreview'>) => (
  <FeedPreviewScreenContent feedKey={route.params.feedKey} />
);

export const FeedPreviewScreen = buildScreen({ name: 'FeedPreview' }, FeedPreviewRoute);
