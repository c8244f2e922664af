/*
 * Supplies the rows that scroll with the inbox above its conversations: a search lookalike, the
 * filter pills and the link to message requests. They hold no state of their own. The filter comes
 * in as a prop and changes go out through a callback, while the other two rows push a screen. The
 * exported heights let the inbox work out its offsets without measuring the rows.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import type { DirectQuibInboxFilter } from '@/api/records/DirectQuibConversation';
import { Press } from '@/components/buttons/Press';
import { useHaptics } from '@/components/buttons/useHaptics';
import { RequestsIcon } from '@/components/directQuibs/icons';
import { INBOX_AVATAR_DIAMETER } from '@/components/directQuibs/inbox/PlaintextDirectQuibConversationListItem';
import { Ionicons } from '@/components/glyphs/glyphSets';
import { FilterPills } from '@/components/tabs/FilterPills';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';

/**
 * The row's style takes its height from here, and the inbox uses the same number to hide the row
 * by scrolling. A fixed height put in the style instead would leave part of the row showing or cut
 * into the next one.
 */
export const searchRowHeight = 48;
/**
 * No style below enforces this height. It has to be kept in step by hand when the pills or their
 * padding change.
 */
export const filterRowHeight = 52;

/**
 * The ids other than `all` are passed on unchanged as filter values, so they must match
 * `DirectQuibInboxFilter`.
 */
const pills = [
  { id: 'all', label: 'All' },
  { id: 'unread', label: 'Unread' },
  { id: 'group', label: 'Groups' },
  { id: '1-1', label: '1:1s' },
] as const;

/** Looks like a search field, and opens the search screen. */
export const InboxHeaderSearchPressable = () => {
  const { colors, atoms } = useTheme();
  const push = usePush();
  return (
    <Press
      accessibilityLabel="Search direct quibs"
      onPress={() => push('DirectQuibsSearch')}
      style={styles.searchRow}
      pressedStyle={atoms.opacity75}
    >
      <View style={[styles.searchBox, atoms.roundedLg, { backgroundColor: colors.bgInputElevated }]}>
        <Ionicons name="search-outline" size={16} color={colors.textFaint} />
        <Text2 color="faint"> Search</Text2>
      </View>
    </Press>
  );
};

export const InboxHeaderFilters = ({
  filter,
  onFilterChange,
}: {
  /**
   * Undefined stands for no filter, and the `all` pill is then the active one.
   */
  filter?: DirectQuibInboxFilter;
  onFilterChange: (filter: DirectQuibInboxFilter | undefined) => void;
}) => {
  const { atoms } = useTheme();
  const { triggerImpactAsync } = useHaptics();
  return (
    <View style={atoms.borderB}>
      <ScrollView horizontal showsHorizontalScrollIndicator={false} contentContainerStyle={styles.filters}>
        <FilterPills
          pills={pills}
          activePillId={filter ?? 'all'}
          onActivePillChange={({ pillId }) => {
            // Not awaited, so the filter changes without waiting for the haptics.
            void triggerImpactAsync();
            // Pressing "All" reports undefined, pressing "Groups" reports `group`.
            onFilterChange(pillId === 'all' ? undefined : pillId);
          }}
        />
      </ScrollView>
    </View>
  );
};

export const InboxHeaderRequestsPressable = ({
  count,
  hasUnread,
}: {
  count?: number;
  hasUnread?: boolean;
}) => {
  const { colors, atoms } = useTheme();
  const push = usePush();
  // Only a known zero hides the row. While the count is undefined the row stays, with no number
  // beside it.
  if (count === 0) return null;
  return (
    <Press onPress={() => push('DirectQuibsRequests')} style={styles.requests} pressedStyle={atoms.opacity75}>
      <View style={styles.requestsIcon}>
        <RequestsIcon size={24} fill={colors.textFaint} />
      </View>
      <Text2 weight="medium" style={atoms.flex1}>
        Requests
      </Text2>
      <Text2 color="faint">{count?.toLocaleString()}</Text2>
      {hasUnread && (
        <View
          role="img"
          aria-label="Unread"
          style={[styles.dot, { backgroundColor: colors.bgActionPrimary }]}
        />
      )}
    </Press>
  );
};

/**
 * The 36 high box sits at the bottom of its 48 high row, which leaves 12 above it. The requests
 * icon is centred in a column as wide as an inbox avatar, to line up with the rows below.
 */
const styles = StyleSheet.create({
  searchRow: { height: searchRowHeight, justifyContent: 'flex-end', paddingHorizontal: sizes.s3 },
  searchBox: { flexDirection: 'row', alignItems: 'center', height: 36, paddingHorizontal: sizes.s3 },
  filters: { paddingHorizontal: sizes.s3, paddingVertical: sizes.s2 },
  requests: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    minHeight: 52,
    paddingHorizontal: sizes.s3,
  },
  requestsIcon: { width: INBOX_AVATAR_DIAMETER, alignItems: 'center' },
  dot: { width: 8, height: 8, borderRadius: 4 },
});
