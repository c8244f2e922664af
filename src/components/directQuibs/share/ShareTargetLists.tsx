/*
 * Draws the two ways of choosing recipients: a grid of tiles for suggested people and groups, and
 * a list of users matching a query. Neither keeps a selection of its own; both read it from props,
 * use the rules in `shareTargets` to decide what is ticked or disabled, and hand the pressed
 * target to `onToggle`. The grid reads its suggestions without a loading state and so needs a
 * boundary around it, whereas the search handles loading and failure itself.
 */
import { BottomSheetFlatList } from '@gorhom/bottom-sheet';
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useNonSuspenseSearchUsers } from '@/api/explore/searchUsers';
import type { ShareTarget } from '@/api/operations/quibs';
import { useShareQuib } from '@/api/quibs/shareQuib';
import type { UserRecord } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { DirectQuibsSlimUser } from '@/components/directQuibs/DirectQuibsSlimUser';
import { GroupConversationImage } from '@/components/directQuibs/GroupConversationImage';
import { SelectionMark } from '@/components/directQuibs/SelectionMark';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { Avatar } from '@/components/images/Avatar';
import { onEndReachedThreshold } from '@/components/lists/endReachedThresholds';
import { endOfSheetList } from '@/components/lists/NextPageFooter';
import { PromptScrollView } from '@/components/prompts/PromptScrollView';
import { Empty } from '@/components/states/Empty';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { userKeyExtractor } from '@/components/users/userKeyExtractor';
import { uniqueBy } from '@/utilities/uniqueBy';
import { resolveUsernameShort } from '@/utilities/userNames';
import { canSelect, gridTargets, hasTarget, targetId } from './shareTargets';

type Selecting = { selection: ShareTarget[]; onToggle: (target: ShareTarget) => void };

const diameter = 68;

const ShareTargetTile = ({
  target,
  row,
  selection,
  onToggle,
}: Selecting & { target: ShareTarget; row: number }) => {
  const { colors } = useTheme();
  const { trackEvent } = useAnalytics();
  const isSelected = hasTarget(selection, target);
  // A selected tile stays enabled even when the list is full, since pressing it is how a place is
  // freed. With 12 selected, all the unselected tiles are dimmed.
  const isDisabled = !canSelect(selection, target);
  const isUser = target.type === 'user';
  // `||` also passes over an empty string, so a user with a blank display name is shown by
  // username and an unnamed group as 'Group'.
  const name = isUser
    ? target.content.user.displayName || resolveUsernameShort(target.content.user)
    : target.content.conversation.name || 'Group';
  const toggle = () => {
    // `row` is the position in the flat list and not the visual line: the fifth tile reports 4
    // although it starts the second line. Events are sent for deselecting as well, because the
    // same press does both.
    if (isUser) trackEvent(SharedAmpEvent.ShareQuibSelectUser, { zun: targetId(target), row, index: 0 });
    else
      trackEvent(SharedAmpEvent.ShareQuibSelectGroupConvo, {
        conversationId: targetId(target),
        row,
        index: 0,
      });
    onToggle(target);
  };
  return (
    <Press
      accessibilityRole="checkbox"
      accessibilityLabel={name}
      aria-checked={isSelected}
      disabled={isDisabled}
      onPress={toggle}
      style={[styles.tile, isDisabled && styles.dimmed]}
    >
      <View>
        {isUser ? (
          <Avatar pfpUrl={target.content.user.pfp?.url} diameter={diameter} />
        ) : (
          <GroupConversationImage imageURL={target.content.conversation.photoUrl} diameter={diameter} />
        )}
        {isSelected && (
          <View style={[styles.badge, { backgroundColor: colors.bgSheet }]}>
            <SelectionMark isSelected />
          </View>
        )}
      </View>
      <Text2 size="xs" align="center" numberOfLines={2}>
        {name}
      </Text2>
    </Press>
  );
};

export const ShareTargetGrid = ({
  quibHash,
  picked,
  ...selecting
}: Selecting & { quibHash: string; picked: ShareTarget[] }) => {
  // A result without targets falls back to an empty list, and the grid can then still show the
  // picked and selected people.
  const { targets = [] } = useShareQuib({ quibHash }).data.result;
  // Taps are let through while the keyboard is up, so a tile responds to the first press instead
  // of merely dismissing the keyboard.
  return (
    <PromptScrollView keyboardShouldPersistTaps="handled">
      <View style={styles.grid}>
        {gridTargets(picked, targets, selecting.selection).map((target, row) => (
          <ShareTargetTile key={targetId(target)} target={target} row={row} {...selecting} />
        ))}
      </View>
    </PromptScrollView>
  );
};

const ResultRow = ({ user, selection, onToggle }: Selecting & { user: UserRecord }) => {
  // This object is new on each render, yet it still matches the selection because targets are
  // compared by id and not by reference.
  const target: ShareTarget = { type: 'user', content: { user } };
  const isSelected = hasTarget(selection, target);
  return (
    <DirectQuibsSlimUser
      user={user}
      isSelected={isSelected}
      disabled={!canSelect(selection, target)}
      userAction={<SelectionMark isSelected={isSelected} />}
      onUserPressCallback={() => onToggle(target)}
    />
  );
};

export const ShareSearchResults = ({ q, ...selecting }: Selecting & { q: string }) => {
  // The sender is excluded from the results, and `includeDirectQuibAbility` asks for the
  // information that `canSelect` relies on to disable people.
  const search = useNonSuspenseSearchUsers({ q, excludeSelf: true, includeDirectQuibAbility: true });
  if (search.isPending) return <LoadingIndicator style={styles.loading} />;
  // Missing data after the pending state is treated as a failed search. The check is on the data
  // and not on an error flag, so results already loaded stay visible if a later page fails.
  if (!search.flatData) return <LoadFailureIndicator retry={() => search.refetch()} />;
  // The same user can turn up on two pages, and `userKeyExtractor` supplies the list keys as well,
  // so duplicates are dropped by that very key. An empty result reaches this list too and shows
  // the empty message.
  return (
    <BottomSheetFlatList
      data={uniqueBy(search.flatData, userKeyExtractor)}
      keyExtractor={userKeyExtractor}
      renderItem={({ item }: { item: UserRecord }) => <ResultRow user={item} {...selecting} />}
      {...endOfSheetList(search)}
      onEndReachedThreshold={onEndReachedThreshold}
      ListEmptyComponent={<Empty justify="start" icon="search" message="No users found" />}
      keyboardShouldPersistTaps="handled"
    />
  );
};

/**
 * A quarter of the width puts four tiles on a line, so a full grid of 12 takes three lines. The
 * badge is a circle, its radius of 13 being half its side, and overlaps the picture's corner by 2
 * on each axis.
 */
const styles = StyleSheet.create({
  grid: { flexDirection: 'row', flexWrap: 'wrap', paddingHorizontal: sizes.s2 },
  tile: { width: '25%', minHeight: 112, alignItems: 'center', gap: sizes.s1, padding: sizes.s1 },
  dimmed: { opacity: 0.5 },
  badge: {
    position: 'absolute',
    right: -2,
    bottom: -2,
    width: 26,
    height: 26,
    borderRadius: 13,
    alignItems: 'center',
    justifyContent: 'center',
  },
  loading: { height: 80 },
});
