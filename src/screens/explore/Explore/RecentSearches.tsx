/*
 * Lists recent search texts and recently viewed profiles, with a way to remove one entry or all of
 * them. The two histories come from separate hooks, and each row passes its own text or `zun` back
 * to the matching hook to be removed. Profiles are stored as bare `zun` numbers, so each profile
 * row looks up its user record itself. Pressing a search hands the text to the caller, while
 * pressing a profile navigates from here.
 */
import { ScrollView, StyleSheet, View } from 'react-native';
import { useCurrentUser } from '@/account/signedIn';
import { useRecentSearchQueries } from '@/api/explore/recentSearchQueries';
import type { UserRecord } from '@/api/records/UserRecord';
import { useGloballyCachedUser, useUserByZun } from '@/api/users/users';
import { Press } from '@/components/buttons/Press';
import { Ionicons, Octicons } from '@/components/glyphs/glyphSets';
import { Avatar } from '@/components/images/Avatar';
import { OptionalSection } from '@/components/screen/OptionalSection';
import { Link } from '@/components/text/Link';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { UserDisplayNameUsername } from '@/components/users/UserDisplayNameUsername';
import { usePush } from '@/routing/useNavigationMethods';
import { useUnfocusInputs } from '@/state/UnfocusInputs';
import { useRecentlyViewedUsers } from '@/state/useRecentlyViewedUsers';
import { resolveUsername } from '@/utilities/userNames';
import { LinkRow } from './searchItems';

/**
 * The label includes the name of the entry, so that a screen reader can tell apart the otherwise
 * identical buttons of a list.
 */
const CloseButton = ({ name, onPress }: { name: string; onPress: () => void }) => {
  const { colors } = useTheme();
  return (
    <Press accessibilityLabel={`Remove ${name}`} onPress={onPress} style={styles.close}>
      <Ionicons name="close" size={20} color={colors.textFaint} />
    </Press>
  );
};

/**
 * Both directions give "You follow each other", one direction gives "You follow" or "Follows you".
 * With neither, or without a `viewerContext`, the result is undefined and the row leaves the line
 * out.
 */
const describeRelation = ({ viewerContext }: UserRecord) => {
  if (viewerContext?.following) return viewerContext.followedBy ? 'You follow each other' : 'You follow';
  return viewerContext?.followedBy ? 'Follows you' : undefined;
};

const RecentlyViewedUserRow = ({ zun, onClose }: { zun: number; onClose: () => void }) => {
  const { colors } = useTheme();
  const push = usePush();
  // The fetched record is the fallback for the cached one. The inner hook is called in the
  // argument itself, so both hooks run on every render, ahead of the early return below.
  const user = useGloballyCachedUser({ fallback: useUserByZun({ zun }).data?.result?.user });
  // A row without a record takes no space, and so also offers no button to remove it.
  if (!user) return null;
  // Shared by the row and the name inside it, so both lead to the same profile.
  const open = () => push('User', { zun, username: user.username });
  const relation = describeRelation(user);
  return (
    <LinkRow centered onPress={open}>
      <Avatar pfpUrl={user.pfp?.url} />
      <View style={styles.fill}>
        <UserDisplayNameUsername user={user} hideFollowsYou onUserPressCallback={open} />
        {relation && (
          <View style={styles.relation}>
            <Octicons name="person-fill" size={14} color={colors.textFaint} />
            <Text2 size="sm" color="faint">
              {relation}
            </Text2>
          </View>
        )}
      </View>
      <CloseButton name={resolveUsername(user)} onPress={onClose} />
    </LinkRow>
  );
};

/** What the empty search field offers: the last searches, then the last profiles visited. */
export const RecentSearches = ({ onSearchPress }: { onSearchPress: (q: string) => void }) => {
  const { atoms } = useTheme();
  const { unfocusInputs } = useUnfocusInputs();
  // Without a current user the hook receives undefined in place of a `zun`.
  const searches = useRecentSearchQueries(useCurrentUser()?.zun);
  const viewed = useRecentlyViewedUsers();
  const queries = searches.getRecentSearchQueries();
  const zuns = viewed.getRecentlyViewedUsers();
  // One list is enough to keep the heading. With both empty, the heading and "Clear all" go too.
  if (!queries.length && !zuns.length) return null;

  // The single link stands above both lists, so it has to empty both histories.
  const clearAll = () => {
    searches.clearAllRecentSearchQueries();
    viewed.clearAllRecentlyViewedUsers();
  };
  // "handled" lets a first tap reach a row while the keyboard is up, instead of being spent on
  // closing it. The touch itself unfocuses the inputs. Search texts serve as React keys, so the
  // same text may not occur twice in `queries`.
  return (
    <>
      <View style={[styles.header, atoms.borderB]}>
        <Text2 role="heading" weight="semibold">
          Recent
        </Text2>
        <View>
          <Link title="Clear all" onPress={clearAll} />
        </View>
      </View>
      <ScrollView keyboardShouldPersistTaps="handled" onTouchStart={unfocusInputs}>
        {queries.map(q => (
          <LinkRow key={q} centered onPress={() => onSearchPress(q)}>
            <Ionicons name="search-outline" size={20} />
            <Text2 numberOfLines={1} style={styles.fill}>
              {q}
            </Text2>
            <CloseButton name={q} onPress={() => searches.clearRecentSearchQuery({ q })} />
          </LinkRow>
        ))}
        {zuns.map(zun => (
          <OptionalSection key={zun}>
            <RecentlyViewedUserRow zun={zun} onClose={() => viewed.clearRecentlyViewedUser({ zun })} />
          </OptionalSection>
        ))}
      </ScrollView>
    </>
  );
};

/**
 * The close button is 44 square around an icon of 20. Its negative margin cancels the row's
 * vertical padding, also `sizes.s3`, so the large touch area does not make the row taller.
 * `marginLeft` overrides the margin on one side, which keeps the button from sliding over the
 * text.
 */
const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    minHeight: 44,
    paddingHorizontal: sizes.s4,
  },
  fill: { flex: 1 },
  relation: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1 },
  close: {
    width: 44,
    height: 44,
    margin: -sizes.s3,
    marginLeft: 0,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
