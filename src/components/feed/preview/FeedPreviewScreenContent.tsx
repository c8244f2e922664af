/*
 * Loads a feed's channel record, puts it into the navigation header and shows the feed below, with
 * a compose button on top. The record also decides which labels the quibs carry. Loading and
 * errors of the feed are handled inside the screen, so the header and the compose button stay in
 * place meanwhile.
 */
import { useNavigation } from '@react-navigation/native';
import type { NativeStackNavigationProp } from '@react-navigation/native-stack';
import { Suspense, useLayoutEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { useChannel } from '@/api/channels/channels';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { aboveComposeButton, ComposeButton } from '@/components/feed/ComposeButton';
import { Feed } from '@/components/feed/Feed';
import { RetryableErrorBoundary } from '@/components/screen/RetryableErrorBoundary';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import type { RouteParameters } from '@/routing/routes';
import { ChannelButtons, ChannelTitle } from './ChannelHeader';

const styles = StyleSheet.create({
  screen: { flex: 1 },
});

const useChannelInHeader = (channel: ChannelRecord) => {
  const navigation = useNavigation<NativeStackNavigationProp<RouteParameters>>();
  // Other types, such as built-in feeds, get a centred title and no buttons.
  const hasButtons = channel.type === 'channel';
  // A layout effect sets the options before the screen is painted. The header functions close over
  // the channel, so a new record has to set them again.
  useLayoutEffect(() => {
    navigation.setOptions({
      headerShown: true,
      headerTitle: () => <ChannelTitle channel={channel} />,
      // The buttons leave too little room for a centred name.
      headerTitleAlign: hasButtons ? 'left' : 'center',
      headerRight: () => hasButtons && <ChannelButtons channel={channel} />,
    });
  }, [navigation, channel, hasButtons]);
};

/** A single feed: a channel's or a built-in one. */
export const FeedPreviewScreenContent = ({ feedKey }: { feedKey: string }) => {
  // This read happens outside the boundaries below, which cover only what they contain; the code
  // after it needs the record to be present.
  const { data: channel } = useChannel({ key: feedKey });
  useChannelInHeader(channel);
  return (
    <View style={styles.screen}>
      <RetryableErrorBoundary containerStyle={aboveComposeButton}>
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
