import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import { ChannelTagPressable } from '@/components/quibs/header/ChannelTagPressable';
import { BackButton } from '@/components/screen/BackButton';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useNavigateToFeed } from '@/routing/useNavigationMethods';

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  title: { flexShrink: 0, marginLeft: sizes.s1 },
});

/** Headers give their left side all the width it asks for. */
const spaceBeside = 24;

/** Says which channel the conversation is in, and leads there. */
export const QuibScreenHeaderLeft = ({ quibChannel }: { quibChannel?: ChannelRecord }) => {
  const navigateToFeed = useNavigateToFeed();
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
