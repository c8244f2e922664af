import { ScrollView, StyleSheet, View } from 'react-native';
import { useChannelDetails } from '@/api/channels/channels';
import type { UserRecord } from '@/api/records/UserRecord';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { User } from '@/components/users/User';

const styles = StyleSheet.create({
  cards: { gap: sizes.s3, padding: sizes.s4 },
  card: { gap: sizes.s3, padding: sizes.s4 },
});

const Role = ({ title, user, nobody }: { title: string; user?: UserRecord; nobody: string }) => {
  const { colors, atoms } = useTheme();
  return (
    <View style={[styles.card, atoms.roundedLg, atoms.border, { backgroundColor: colors.bgFaint }]}>
      <Text2 weight="semibold" accessibilityRole="header">
        {title}
      </Text2>
      {user ? (
        <User
          user={user}
          hideBio
          hideFollowsYou
          userActionOverride={null}
          withNoWrapperStyles
          withNoBorderBottomStyle
        />
      ) : (
        <Text2 color="muted">{nobody}</Text2>
      )}
    </View>
  );
};

const FeedDetailsScreenContent = ({ route }: ScreenProps<'FeedDetails'>) => {
  const { lead, moderator } = useChannelDetails({ key: route.params.feedKey }).data;
  return (
    <ScrollView contentContainerStyle={styles.cards}>
      <Role title="Owner" user={lead} nobody="No owner" />
      <Role title="Moderator" user={moderator} nobody="No moderator" />
    </ScrollView>
  );
};

export const FeedDetailsScreen = buildScreen({ name: 'FeedDetails' }, FeedDetailsScreenContent);
