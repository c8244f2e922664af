import { Suspense, useDeferredValue } from 'react';
import { StyleSheet, View } from 'react-native';
import Animated, { useAnimatedStyle, withTiming } from 'react-native-reanimated';
import { useSearchUsers } from '@/api/explore/searchUsers';
import type { UserRecord } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { Avatar } from '@/components/images/Avatar';
import { PagedList } from '@/components/lists/PagedList';
import { RetryableErrorBoundary } from '@/components/screen/RetryableErrorBoundary';
import { Empty } from '@/components/states/Empty';
import { FullScreenLoadingIndicator } from '@/components/states/FullScreenLoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { resolveUsername } from '@/utilities/userNames';
import { userKeyExtractor } from './userKeyExtractor';

type UserMentionAutocompleteProps = {
  /** What was typed after "@"; undefined while no mention is being typed. */
  mentionText?: string;
  onAutocompleteMention: (user: UserRecord) => void;
  prioritizeZuns?: readonly number[];
  /** Offered for a bare "@", and when the search finds nobody. */
  prefillUsers?: readonly UserRecord[];
};

const rowHeight = 68;
const listHeight = 4 * rowHeight;
const maxPrefillUsers = 10;
const emptyMessage = 'No users found';

const AutocompleteUser = ({ user, onPress }: { user: UserRecord; onPress: () => void }) => {
  const { styles: atoms } = useTheme();
  return (
    <Press withHaptic onPress={onPress} style={[styles.row, atoms.borderT]} pressedStyle={atoms.opacity75}>
      <Avatar pfpUrl={user.pfp?.url} diameter={36} />
      <View style={atoms.flex1}>
        {!!user.displayName && (
          <Text2 weight="bold" numberOfLines={1}>
            {user.displayName}
          </Text2>
        )}
        <Text2 color="muted" numberOfLines={1}>
          {resolveUsername(user)}
        </Text2>
      </View>
    </Press>
  );
};

const UserMentionAutocompleteContent = ({
  mentionText = '',
  onAutocompleteMention,
  prioritizeZuns,
  prefillUsers = [],
}: UserMentionAutocompleteProps) => {
  // Keeps the previous results on screen while the next ones load.
  const q = useDeferredValue(mentionText);
  const search = useSearchUsers({ q, excludeSelf: true, prioritizeZuns });
  const users = search.flatData?.length ? search.flatData : prefillUsers.slice(0, maxPrefillUsers);
  if (!users.length) return <Empty message={emptyMessage} />;
  return (
    <PagedList
      name="AutocompleteMentionContent"
      items={users}
      keyExtractor={userKeyExtractor}
      renderItem={({ item }) => <AutocompleteUser user={item} onPress={() => onAutocompleteMention(item)} />}
      emptyMessage={emptyMessage}
      query={search}
      keyboardShouldPersistTaps="always"
    />
  );
};

/** The users to choose from while a mention is typed. A failed search stays inside it and spares the draft. */
export const UserMentionAutocomplete = (props: UserMentionAutocompleteProps) => {
  const { colors } = useTheme();
  const isShown = !!props.mentionText || (props.mentionText === '' && !!props.prefillUsers?.length);
  const slide = useAnimatedStyle(() => ({
    opacity: withTiming(isShown ? 1 : 0, { duration: 100 }),
    transform: [{ translateY: withTiming(isShown ? 0 : listHeight, { duration: 100 }) }],
  }));
  return (
    <Animated.View
      style={[
        styles.container,
        { height: isShown ? listHeight : 0, backgroundColor: colors.bgDefault },
        slide,
      ]}
    >
      {isShown && (
        <RetryableErrorBoundary accepts={() => true}>
          <Suspense fallback={<FullScreenLoadingIndicator debugName="UserMentionAutocomplete" />}>
            <UserMentionAutocompleteContent {...props} />
          </Suspense>
        </RetryableErrorBoundary>
      )}
    </Animated.View>
  );
};

const styles = StyleSheet.create({
  container: { overflow: 'hidden', borderTopLeftRadius: 12, borderTopRightRadius: 12 },
  row: {
    height: rowHeight,
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    paddingHorizontal: sizes.s4,
  },
});
