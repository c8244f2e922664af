/*
 * Renders the left end of a thread's header: a back button, a title and, once a channel is given,
 * a tag that opens that channel's feed. Without a channel the title is just "Conversation" and no
 * tag is drawn.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { ChannelTagPressable } from '@/components/quibs/header/ChannelTagPressable';
import { BackButton } from '@/components/screen/BackButton';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useNavigateToFeed } from '@/routing/useNavigationMethods';

/**
 * `flexShrink: 0` keeps the title whole when the row reaches its maximum width.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  title: { flexShrink: 0, marginLeft: sizes.s1 },
});

/** The header doesn't limit the width of its left element. */
const spaceBeside = 24;

/** Shows the conversation's channel and links to it. */
export const QuibScreenHeaderLeft = ({ quibChannel }: { quibChannel?: ChannelRecord }) => {
  const navigateToFeed = useNavigateToFeed();
  // The hook renders the row again when the window changes size, so the limit follows a rotation:
  // a window 390 wide allows a row of 366.
  const { width } = useWindowDimensions();
  return (
    <View style={[styles.row, { maxWidth: width - spaceBeside }]}>
      <BackButton />
      <Text2 size="lg" weight="semibold" accessibilityRole="header" style={styles.title}>
        Conversation{quibChannel && ' in'}
      </Text2>
      {quibChannel && (
        <ChannelTagPressable
          channel={quibChannel}
          size="threads"
          onPress={() => navigateToFeed(quibChannel.key)}
        />
      )}
    </View>
  );
};
