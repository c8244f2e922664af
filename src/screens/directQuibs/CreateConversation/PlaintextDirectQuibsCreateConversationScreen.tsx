/*
 * Lets the viewer choose whom to write to, or go on to make a group. The screen keeps the search
 * text and hands it to the user picker, with the row for a new group as the picker's child.
 * Picking a user leads straight to the conversation screen, while the row leads to the screen for
 * adding members.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { MobileAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { UserRecord } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useNavigate, usePush } from '@/routing/useNavigationMethods';
import { buildNonGroupConversationId } from '@/utilities/conversationIds';
import { UserPicker } from '../UserPicker';

const NewGroupRow = () => {
  const { colors, dark, atoms } = useTheme();
  const { trackEvent } = useAnalytics();
  const push = usePush();
  const press = () => {
    trackEvent(MobileAmpEvent.PressNewGroupConversation);
    // The empty params mean that there is no group yet. The details screen pushes the same route
    // with a `conversationId` and the zuns to exclude when it adds to an existing one.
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

const PlaintextDirectQuibsCreateConversationScreenContent = () => {
  const [text, setText] = useState('');
  const viewer = useCurrentUser_UNSAFE();
  const navigate = useNavigate();
  // Sends no request itself. The id is worked out from the two participants' zuns, and the route
  // gets the picked user's record and `create: true` along with it, so the conversation screen has
  // what it needs even if the conversation doesn't exist yet.
  const open = (user: UserRecord) => {
    const conversationId = buildNonGroupConversationId({ participantZuns: [user.zun, viewer.zun] });
    navigate('PlaintextDirectQuibsConversation', { conversationId, counterParty: user, create: true });
  };
  return (
    <UserPicker text={text} onChangeText={setText} label="Suggested" onPick={open}>
      <NewGroupRow />
    </UserPicker>
  );
};

export const PlaintextDirectQuibsCreateConversationScreen = buildScreen(
  { name: 'PlaintextDirectQuibsCreateConversation', avoidKeyboard: true },
  PlaintextDirectQuibsCreateConversationScreenContent,
);

const styles = StyleSheet.create({
  newGroup: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: sizes.s3,
    minHeight: 56,
    paddingHorizontal: sizes.s4,
  },
  badge: { width: 36, height: 36, borderRadius: 18, alignItems: 'center', justifyContent: 'center' },
});
