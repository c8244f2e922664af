/*
 * Draws the chosen people as a row of avatars that scrolls sideways, each with a short name below
 * it. The strip keeps no list of its own: members come from the parent, and a remove button only
 * calls back to it.
 */
import { type ComponentRef, useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import type { UserRecord } from '@/api/records/UserRecord';
import { ScreenPanel } from '@/components/directQuibs/ScreenPanel';
import { QuibAvatar } from '@/components/images/QuibAvatar';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { resolveUsernameShort } from '@/utilities/userNames';
import { CornerRemoveButton } from '../groupPieces';

/** The people chosen so far. */
export const MemberStrip = ({
  members,
  onDrop,
}: {
  members: UserRecord[];
  /**
   * Without it the strip is read-only and has no remove buttons, as in the naming step of a new
   * group.
   */
  onDrop?: (user: UserRecord) => void;
}) => {
  // Used to scroll to the end when the content changes size, so that a person added last comes
  // into view.
  const scroller = useRef<ComponentRef<typeof ScrollView>>(null);
  // With nobody chosen, the whole panel goes and not just the avatars. The return must stay below
  // useRef, since hooks have to run in the same order on each render.
  if (!members.length) return null;
  // The text under an avatar is the part of the display name before the first space: `Ann Lee`
  // gives `Ann`. `||` also catches an empty part, as from a name that starts with a space, and
  // falls back to the short username.
  return (
    <ScreenPanel animated dangerouslyApplyExtraStyles={styles.panel}>
      <ScrollView
        ref={scroller}
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        contentContainerStyle={styles.members}
        onContentSizeChange={() => scroller.current?.scrollToEnd()}
      >
        {members.map(user => (
          <View key={user.zun} style={styles.member}>
            <View>
              <QuibAvatar user={user} avatarDiameter={48} disabled />
              {onDrop && (
                <CornerRemoveButton
                  label={`Remove ${resolveUsernameShort(user)}`}
                  onPress={() => onDrop(user)}
                />
              )}
            </View>
            <Text2 size="xs" color="faint" align="center" numberOfLines={1} style={styles.name}>
              {user.displayName?.split(' ')[0] || resolveUsernameShort(user)}
            </Text2>
          </View>
        ))}
      </ScrollView>
    </ScreenPanel>
  );
};

const styles = StyleSheet.create({
  panel: { marginHorizontal: sizes.s4, marginVertical: sizes.s1 },
  members: { gap: sizes.s1, paddingHorizontal: sizes.s2, paddingTop: sizes.s3, paddingBottom: sizes.s2 },
  member: { width: 64, alignItems: 'center', gap: sizes.s1 },
  name: { width: '100%' },
});
