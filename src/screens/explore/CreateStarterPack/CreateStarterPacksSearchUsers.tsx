import { useEffect, useEffectEvent, useState } from 'react';
import { Pressable, StyleSheet, View } from 'react-native';
import { useSearchUsersForStarterPacks } from '@/api/explore/search';
import type { UserRecord } from '@/api/records/UserRecord';
import { SearchInput } from '@/components/fields/SearchInput';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Avatar } from '@/components/images/Avatar';
import { PagedList } from '@/components/lists/PagedList';
import { useUpdateHeaderOptions } from '@/components/screen/LeftAlignedHeader';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { UserDisplayNameUsername } from '@/components/users/UserDisplayNameUsername';
import { userKeyExtractor } from '@/components/users/userKeyExtractor';
import { uniqueBy } from '@/utilities/uniqueBy';
import { Section } from '../Section';
import type { StepProps } from './wizard';

const SelectableUser = ({
  user,
  isSelected,
  dispatch,
}: { user: UserRecord; isSelected: boolean } & Pick<StepProps, 'dispatch'>) => {
  const { colors, atoms } = useTheme();
  const toggle = () =>
    dispatch(isSelected ? { type: 'RemoveUser', zun: user.zun } : { type: 'AddUser', user });
  return (
    <Pressable role="checkbox" aria-checked={isSelected} onPress={toggle} style={[styles.row, atoms.borderB]}>
      <Avatar pfpUrl={user.pfp?.url} diameter={36} />
      <View style={atoms.flex1}>
        <UserDisplayNameUsername user={user} disabled />
      </View>
      <View style={[styles.box, { backgroundColor: isSelected ? colors.actionPrimary : colors.bgHover }]}>
        {isSelected && <Octicons name="check" size={16} color={colors.textLight} />}
      </View>
    </Pressable>
  );
};

const StarterPackMultipleSelectList = ({
  searchQuery,
  state,
  dispatch,
}: StepProps & { searchQuery: string }) => {
  const search = useSearchUsersForStarterPacks({ search: searchQuery });
  const selected = new Set(state.users.map(({ zun }) => zun));
  return (
    <PagedList
      name="StarterPackMultipleSelectList"
      items={uniqueBy(search.flatData ?? [], userKeyExtractor)}
      query={search}
      keyExtractor={userKeyExtractor}
      emptyIcon="search"
      emptyMessage="No users match your query."
      renderItem={({ item }) => (
        <SelectableUser user={item} isSelected={selected.has(item.zun)} dispatch={dispatch} />
      )}
      onEndReachedThreshold={1}
      keyboardShouldPersistTaps="handled"
    />
  );
};

export const CreateStarterPacksSearchUsers = ({ state, dispatch }: StepProps) => {
  const [text, setText] = useState('');
  const updateHeader = useEffectEvent(useUpdateHeaderOptions());
  useEffect(() => {
    updateHeader({ onBackPress: () => dispatch({ type: 'Back' }) });
    return () => updateHeader({});
  }, [dispatch]);
  return (
    <>
      <View style={styles.search}>
        <SearchInput
          placeholder="Search"
          align="left"
          width="100%"
          autoCorrect={false}
          value={text}
          onChangeText={setText}
        />
      </View>
      <Section key={text} name="StarterPackMultipleSelectList">
        <StarterPackMultipleSelectList searchQuery={text} state={state} dispatch={dispatch} />
      </Section>
    </>
  );
};

const styles = StyleSheet.create({
  search: { paddingHorizontal: sizes.s4, paddingVertical: sizes.s2 },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    paddingHorizontal: sizes.s4,
    paddingVertical: sizes.s1,
  },
  box: { width: 24, height: 24, borderRadius: 6, alignItems: 'center', justifyContent: 'center' },
});
