/*
 * Draws the head of a conversation's details: a large picture, a heading and some fainter text
 * beneath it. The isGroup flag decides where the content comes from. A group supplies its own
 * photo, name and description, while a one-to-one conversation is shown through the person on the
 * other side, with that user's avatar, username and bio.
 */
import { StyleSheet, View } from 'react-native';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { GroupConversationImage } from '@/components/directQuibs/GroupConversationImage';
import { Avatar } from '@/components/images/Avatar';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { Bio } from '@/components/users/Bio';
import { resolveUsername } from '@/utilities/userNames';

const diameter = 108;

export const DirectQuibsConversationDetailsInfoRow = ({
  conversation,
}: {
  conversation: DirectQuibConversation;
}) => {
  const { isGroup, name, description, photoUrl, viewerContext } = conversation;
  // Stays undefined for a group even if the viewer context holds a value, so the heading and the
  // bio below can test this alone. A one-to-one conversation without a viewer context gets
  // undefined too: its heading falls back to the conversation's name and the bio is left out.
  const counterParty = isGroup ? undefined : viewerContext?.counterParty;
  return (
    <View style={styles.info}>
      {isGroup ? (
        <GroupConversationImage imageURL={photoUrl} diameter={diameter} />
      ) : (
        <Avatar pfpUrl={counterParty?.pfp?.url} diameter={diameter} />
      )}
      <Text2 role="heading" size="2xl" weight="semibold" align="center" numberOfLines={2} style={styles.name}>
        {counterParty ? resolveUsername(counterParty) : name}
      </Text2>
      {counterParty && (
        <Bio
          user={counterParty}
          color="faint"
          align="center"
          options={{ applyInvertedLinkStyles: [styles.link] }}
        />
      )}
      {isGroup && !!description && (
        <Text2 color="faint" align="center">
          {description}
        </Text2>
      )}
    </View>
  );
};

const styles = StyleSheet.create({
  info: { alignItems: 'center', gap: sizes.s1, padding: sizes.s4 },
  name: { marginTop: sizes.s2 },
  link: { textDecorationLine: 'underline' },
});
