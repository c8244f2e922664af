import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { AmpEvent, MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import { useDirectQuibUsers } from '@/api/directQuibs/directQuibUsers';
import type { UserRecord } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { useHaptics } from '@/components/buttons/useHaptics';
import { DirectQuibsSlimUser } from '@/components/directQuibs/DirectQuibsSlimUser';
import { ScreenPanel } from '@/components/directQuibs/ScreenPanel';
import { SearchInput } from '@/components/fields/SearchInput';
import { Octicons } from '@/components/glyphs/glyphSets';
import { PagedList } from '@/components/lists/PagedList';
import { buildScreen } from '@/components/screen/buildScreen';
import { Empty } from '@/components/states/Empty';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { userKeyExtractor } from '@/components/users/userKeyExtractor';
import { useNavigate, usePush } from '@/routing/useNavigationMethods';
import { buildNonGroupConversationId } from '@/utilities/conversationIds';
import { useDebouncedValue } from '@/utilities/hooks';
import { uniqueBy } from '@/utilities/uniqueBy';
import { ListPlaceholder } from '../ListPlaceholder';

const noUsers = 'No users found to start a conversation.';

const NewGroupRow = () => {
  const { colors, dark, styles: atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const push = usePush();
  const press = () => {
    trackEvent(MobileAmpEvent.PressNewGroupConversation);
    push('PlaintextDirectQuibsCreateConversationAddMembers', {});
  };
  return (
    <Press onPress={press} style={styles.newGroup} pressedStyle={atoms.opacity75}>
      <View style={[styles.badge, atoms.border, { backgroundColor: colors.bgPillTabActive }]}>
        <Octicons name="people" size={16} color={dark ? colors.textLight : colors.textAction} />
      </View>
      <Text2 color="primary" weight="medium">
        Create a new group
      </Text2>
    </Press>
  );
};

const MaybeDisabledUser = ({ user }: { user: UserRecord }) => {
  const viewer = useCurrentUser_UNSAFE();
  const { triggerImpactAsync } = useHaptics();
  const { trackEvent } = useAnalytics();
  const navigate = useNavigate();
  const open = () => {
    void triggerImpactAsync();
    trackEvent(AmpEvent.ClickSearchDirectQuibUser);
    const conversationId = buildNonGroupConversationId({ participantZuns: [user.zun, viewer.zun] });
    navigate('PlaintextDirectQuibsConversation', { conversationId, counterParty: user, create: true });
  };
  return (
    <DirectQuibsSlimUser
      user={user}
      disabled={!user.viewerContext?.canSendDirectQuibs}
      onUserPressCallback={open}
    />
  );
};

const renderUser = ({ item }: { item: UserRecord }) => <MaybeDisabledUser user={item} />;

const PlaintextDirectQuibUsers = ({ q }: { q: string }) => {
  const { styles: atoms } = useTheme();
  const query = useDirectQuibUsers({ q });
  const users = uniqueBy(query.flatData ?? [], userKeyExtractor);
  if (!users.length) {
    return (
      <ListPlaceholder query={query}>
        <Empty message={noUsers} justify="start" />
      </ListPlaceholder>
    );
  }
  return (
    <ScreenPanel dangerouslyApplyExtraStyles={atoms.flex1}>
      <Text2 size="sm" color="faint" style={styles.label}>
        Suggested
      </Text2>
      <PagedList
        name="DirectQuibUsers"
        items={users}
        renderItem={renderUser}
        keyExtractor={userKeyExtractor}
        emptyMessage={noUsers}
        query={query}
        keyboardShouldPersistTaps="handled"
      />
    </ScreenPanel>
  );
};

const PlaintextDirectQuibsCreateConversationScreenContent = () => {
  const [text, setText] = useState('');
  const q = useDebouncedValue({ value: text });
  return (
    <>
      <View style={styles.search}>
        <SearchInput
          placeholder="Search"
          align="left"
          autoCorrect={false}
          autoCapitalize="none"
          value={text}
          onChangeText={setText}
        />
      </View>
      <NewGroupRow />
      <PlaintextDirectQuibUsers key={q} q={q} />
    </>
  );
};

export const PlaintextDirectQuibsCreateConversationScreen = buildScreen(
  { name: 'PlaintextDirectQuibsCreateConversation', avoidKeyboard: true },
  PlaintextDirectQuibsCreateConversationScreenContent,
);

const styles = StyleSheet.create({
  search: { paddingHorizontal: sizes.s4, paddingVertical: sizes.s2 },
  newGroup: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    minHeight: 56,
    paddingHorizontal: sizes.s4,
  },
  badge: { width: 36, height: 36, borderRadius: 18, alignItems: 'center', justifyContent: 'center' },
  label: { paddingHorizontal: sizes.s4, paddingVertical: sizes.s2 },
});
