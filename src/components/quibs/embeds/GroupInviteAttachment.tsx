/*
 * Renders a group invitation as a card with the group's picture on the left, its words in the
 * middle and a Join button on the right. The button only navigates to the invite screen with the
 * code; nothing is joined here. `slim` shrinks the picture, text, icon and button together, and by
 * default drops the description too.
 */
import { StyleSheet, useWindowDimensions, View } from 'react-native';
import type { GroupInviteEmbed } from '@/api/records/QuibEmbeds';
import { Button } from '@/components/buttons/Button';
import { GroupConversationImage } from '@/components/directQuibs/GroupConversationImage';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useNavigate } from '@/routing/useNavigationMethods';
import { formatShorthandNumber } from '@/utilities/numbers';

/** An invitation to a group conversation. */
export const GroupInviteAttachment = ({
  groupInvite: { inviteCode, imageUrl, name, description, numParticipants },
  disabled = false,
  slim = false,
  hasDescription = !slim,
  hideButton = false,
}: {
  groupInvite: GroupInviteEmbed;
  disabled?: boolean;
  slim?: boolean;
  /**
   * Follows `slim` unless given, so a slim card can still ask for its description. The default
   * reads `slim`, which therefore has to be destructured before it.
   */
  hasDescription?: boolean;
  hideButton?: boolean;
}) => {
  const { colors, atoms } = useTheme();
  const navigate = useNavigate();
  // Shared by the number and the word after it, so that both keep the same size.
  const countSize = slim ? 'xs' : 'sm';
  // Between the picture and the button, larger text needs a second line.
  const lines = useWindowDimensions().fontScale > 1 ? 2 : 1;
  // The height is a minimum, 60 or 94, so the card can grow when large text takes a second line.
  // An empty description is left out by `!!`, which also keeps a bare empty string from being
  // rendered outside a text. The members row is skipped when the count is missing or zero.
  return (
    <View
      style={[styles.card, atoms.border, { minHeight: slim ? 60 : 94, backgroundColor: colors.bgAppStart }]}
    >
      <GroupConversationImage roundedSize="lg" imageURL={imageUrl} diameter={slim ? 50 : 80} />
      <View style={styles.words}>
        <Text2 size={slim ? 'sm' : 'lg'} weight="semibold" numberOfLines={lines}>
          {name}
        </Text2>
        {hasDescription && !!description && (
          <Text2 size={slim ? 'xs' : 'sm'} numberOfLines={2} style={styles.description}>
            {description}
          </Text2>
        )}
        {typeof numParticipants === 'number' && numParticipants > 0 && (
          <View style={styles.members}>
            <Octicons name="people" size={slim ? 12 : 14} color={colors.textMuted} />
            <Text2 size={countSize} color="muted" numberOfLines={lines} style={styles.count}>
              <Text2 size={countSize} color="muted" weight="semibold">
                {formatShorthandNumber(numParticipants)}
              </Text2>{' '}
              members
            </Text2>
          </View>
        )}
      </View>
      {!hideButton && (
        <Button
          variant="normal"
          title="Join"
          octiconName="comment"
          size={slim ? 'xs' : 'sm'}
          disabled={disabled}
          onPress={() => navigate('DirectQuibsGroupInvite', { inviteCode })}
        />
      )}
    </View>
  );
};

/**
 * `words` takes the width left between the picture and the button. `count` needs `flexShrink`
 * because React Native's default is 0, and a long count would run out of its row instead of
 * wrapping or being cut.
 */
const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    marginTop: sizes.s2,
    marginBottom: 2,
    paddingVertical: sizes.s1,
    paddingLeft: sizes.s1,
    paddingRight: sizes.s3,
    borderRadius: 12,
  },
  words: { flex: 1, gap: 1 },
  description: { maxWidth: '95%' },
  members: { flexDirection: 'row', alignItems: 'center', gap: sizes.s1 },
  count: { flexShrink: 1 },
});
