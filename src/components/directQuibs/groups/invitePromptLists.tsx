/*
 * Renders the picked people as removable chips and the search results as selectable rows. Neither
 * list holds the selection: both get `picked` from their parent and report presses through
 * `onToggle`. The results leave out the group's active members, and someone who is picked stays in
 * the list with a mark, so a second press there undoes the choice just as the chip does.
 */
import { BottomSheetFlatList } from '@gorhom/bottom-sheet';
import { useRef } from 'react';
import { type ScrollViewInstance, StyleSheet } from 'react-native';
import { useDirectQuibConversation } from '@/api/directQuibs/conversations';
import { useDirectQuibUsers } from '@/api/directQuibs/directQuibUsers';
import { getCanSendDirectQuibs, type UserRecord } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Avatar } from '@/components/images/Avatar';
import { NestedScrollView } from '@/components/layout/NestedScrollView';
import { onEndReachedThreshold } from '@/components/lists/endReachedThresholds';
import { endOfSheetList } from '@/components/lists/NextPageFooter';
import { Empty } from '@/components/states/Empty';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { userKeyExtractor } from '@/components/users/userKeyExtractor';
import { resolveUsernameShort } from '@/utilities/userNames';
import { DirectQuibsSlimUser } from '../DirectQuibsSlimUser';
import { SelectionMark } from '../SelectionMark';
import { activeMembers, inviteResults } from './members';

/**
 * The selection and its only way to change, passed unchanged from the prompt to each row.
 */
type Picking = { picked: UserRecord[]; onToggle: (user: UserRecord) => void };

export const PickedChips = ({ picked, onToggle }: Picking) => {
  const { colors } = useTheme();
  // New picks are appended, so the area scrolls to its end whenever its content changes size.
  // Otherwise a chip added beyond the visible rows would go unnoticed. The ref is null until the
  // view is mounted, hence the optional call.
  const scroller = useRef<ScrollViewInstance>(null);
  return (
    <NestedScrollView
      ref={scroller}
      style={styles.chipArea}
      contentContainerStyle={styles.chips}
      keyboardShouldPersistTaps="handled"
      onContentSizeChange={() => scroller.current?.scrollToEnd()}
    >
      {picked.map(user => (
        <Press
          key={user.zun}
          accessibilityLabel={`Remove ${resolveUsernameShort(user)}`}
          onPress={() => onToggle(user)}
          style={[styles.chip, { backgroundColor: colors.bgMuted }]}
        >
          <Avatar pfpUrl={user.pfp?.url} diameter={24} />
          <Text2 size="sm" numberOfLines={1} style={styles.chipName}>
            {user.displayName || resolveUsernameShort(user)}
          </Text2>
          <Octicons name="x" size={16} color={colors.textMuted} />
        </Press>
      ))}
    </NestedScrollView>
  );
};

const ResultRow = ({ user, picked, onToggle }: Picking & { user: UserRecord }) => {
  // Compared by `zun`, since a new search may return a different object for the same person.
  const isSelected = picked.some(({ zun }) => zun === user.zun);
  // People who can't be sent direct quibs are still listed, but their row is disabled.
  return (
    <DirectQuibsSlimUser
      user={user}
      isSelected={isSelected}
      disabled={!getCanSendDirectQuibs(user)}
      userAction={<SelectionMark isSelected={isSelected} />}
      onUserPressCallback={() => onToggle(user)}
    />
  );
};

export const InviteResults = ({
  conversationId,
  text,
  ...picking
}: Picking & { conversationId: string; text: string }) => {
  const conversation = useDirectQuibConversation({ conversationId }).data;
  // Until the conversation has loaded, nobody is excluded, so members may be listed for a moment.
  // People who left or were removed aren't excluded and can be found again.
  const excludeZuns = conversation ? activeMembers(conversation).map(({ zun }) => zun) : [];
  const search = useDirectQuibUsers({ q: text, excludeZuns });
  // The order matters: during the first load there is no data either, and that must not look like
  // a failure. Once there is data, it stays visible even if a later request fails.
  if (search.isPending) return <LoadingIndicator style={styles.loading} />;
  if (!search.flatData) return <LoadFailureIndicator retry={() => search.refetch()} />;
  // The exclusion is applied again to the loaded results, not just passed to the search, and names
  // starting with the text move to the top.
  return (
    <BottomSheetFlatList
      data={inviteResults(search.flatData, text, excludeZuns)}
      keyExtractor={userKeyExtractor}
      renderItem={({ item }: { item: UserRecord }) => <ResultRow user={item} {...picking} />}
      initialNumToRender={8}
      {...endOfSheetList(search)}
      onEndReachedThreshold={onEndReachedThreshold}
      ListEmptyComponent={<Empty justify="start" icon="search" message="No users found" />}
      keyboardShouldPersistTaps="handled"
    />
  );
};

/**
 * The chip area doesn't grow, which leaves the spare height to the results, and scrolls beyond 80.
 * Two rows of chips take 72 of that, leaving 8 for the gap between them. A chip's radius is half
 * its height, so its ends are round.
 */
const styles = StyleSheet.create({
  chipArea: { flexGrow: 0, maxHeight: 80 },
  // In browsers, the touch margins of the last row would count as content to scroll to.
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: sizes.s2, overflow: 'hidden' },
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    maxWidth: '100%',
    height: 36,
    paddingLeft: 6,
    paddingRight: 10,
    borderRadius: 18,
  },
  chipName: { flexShrink: 1 },
  loading: { height: 80 },
});
