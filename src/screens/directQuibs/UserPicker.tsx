/*
 * Lets the viewer search for a person and hands the chosen one to the caller. The caller owns the
 * text, and a delayed copy of it becomes the query. Results are freed of duplicates and drawn as
 * rows that report a press through `onPick`. Without any rows, `ListPlaceholder` decides between
 * loading, failure and the empty message.
 */
import type { PropsWithChildren } from 'react';
import { StyleSheet, View } from 'react-native';
import { AmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useDirectQuibUsers } from '@/api/directQuibs/directQuibUsers';
import type { UserRecord } from '@/api/records/UserRecord';
import { useHaptics } from '@/components/buttons/useHaptics';
import { DirectQuibsSlimUser } from '@/components/directQuibs/DirectQuibsSlimUser';
import { ScreenPanel } from '@/components/directQuibs/ScreenPanel';
import { SearchInput } from '@/components/fields/SearchInput';
import { PagedList } from '@/components/lists/PagedList';
import { Empty } from '@/components/states/Empty';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { userKeyExtractor } from '@/components/users/userKeyExtractor';
import { useDebouncedValue } from '@/utilities/hooks';
import { uniqueBy } from '@/utilities/uniqueBy';
import { ListPlaceholder } from './ListPlaceholder';

type Picking = {
  /**
   * Passed along with the search text to the user query; the rows are not filtered again here.
   */
  excludeZuns?: number[];
  /** Shown above the results. */
  label?: string;
  /**
   * Called after the haptics and the analytics event have been set off. What happens to the user
   * next is up to the caller.
   */
  onPick: (user: UserRecord) => void;
};

const noUsers = 'No users found to start a conversation.';

const MaybeDisabledUser = ({ user, onPick }: { user: UserRecord } & Pick<Picking, 'onPick'>) => {
  const { triggerImpactAsync } = useHaptics();
  const { trackEvent } = useAnalytics();
  const pick = () => {
    void triggerImpactAsync();
    trackEvent(AmpEvent.ClickSearchDirectQuibUser);
    onPick(user);
  };
  // A missing `viewerContext` disables the row just as a false permission does, so sending has to
  // be explicitly allowed.
  return (
    <DirectQuibsSlimUser
      user={user}
      disabled={!user.viewerContext?.canSendDirectQuibs}
      onUserPressCallback={pick}
    />
  );
};

const PlaintextDirectQuibUsers = ({ q, excludeZuns, label, onPick }: Picking & { q: string }) => {
  const { atoms } = useTheme();
  const query = useDirectQuibUsers({ q, excludeZuns });
  // The same user may turn up on two pages. Two rows would then share one key, which React needs
  // to be unique.
  const users = uniqueBy(query.flatData ?? [], userKeyExtractor);
  // Checked before the query's state, so an error that arrives while rows are present doesn't
  // replace them with the failure screen.
  if (!users.length) {
    return (
      // The keyboard may cover the middle.
      <ListPlaceholder query={query} justify="start">
        <Empty icon="search" message={noUsers} justify="start" />
      </ListPlaceholder>
    );
  }
  // With `keyboardShouldPersistTaps` set to `handled`, the first tap on a row picks the user;
  // otherwise it would only close the keyboard.
  return (
    <ScreenPanel dangerouslyApplyExtraStyles={atoms.flex1}>
      {label && (
        <Text2 size="sm" color="faint" style={styles.padded}>
          {label}
        </Text2>
      )}
      <PagedList
        name="DirectQuibUsers"
        items={users}
        renderItem={({ item }) => <MaybeDisabledUser user={item} onPick={onPick} />}
        keyExtractor={userKeyExtractor}
        emptyMessage={noUsers}
        query={query}
        keyboardShouldPersistTaps="handled"
      />
    </ScreenPanel>
  );
};

/**
 * `text` and `onChangeText` make the field controlled: a caller that ignores changes would freeze
 * it.
 */
type UserPickerProps = PropsWithChildren<Picking & { text: string; onChangeText: (text: string) => void }>;

/** A search for people to write to. `children` go between the field and the results. */
export const UserPicker = ({ text, onChangeText, children, ...picking }: UserPickerProps) => {
  // The field shows `text` at once while the results follow `q`. As `q` is also the key of the
  // results, each settled query starts with a new list. An empty `q` is queried too, so people can
  // be offered before anything is typed.
  const q = useDebouncedValue({ value: text });
  return (
    <>
      <View style={styles.padded}>
        <SearchInput
          placeholder="Search"
          align="left"
          autoCorrect={false}
          autoCapitalize="none"
          value={text}
          onChangeText={onChangeText}
        />
      </View>
      {children}
      <PlaintextDirectQuibUsers key={q} q={q} {...picking} />
    </>
  );
};

const styles = StyleSheet.create({ padded: { paddingHorizontal: sizes.s4, paddingVertical: sizes.s2 } });
