/*
 * Shows a line of text, in place of a field, that says who may write in the conversation. The
 * wording depends only on the two props.
 */
import { View } from 'react-native';
import type { UserRecord } from '@/api/records/UserRecord';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { resolveUsername } from '@/utilities/userNames';

type DisabledComposerProps = { conversationIsGroup: boolean; conversationCounterParty?: UserRecord };

/**
 * The group test comes first, so a counterparty passed along with a group is ignored. Otherwise
 * the counterparty is named if known, and a general sentence serves while it is undefined.
 */
const reasonOf = ({ conversationIsGroup, conversationCounterParty }: DisabledComposerProps) => {
  if (conversationIsGroup) return 'Only admins can send messages';
  return conversationCounterParty
    ? `Only ${resolveUsername(conversationCounterParty)} can send messages`
    : 'You are not allowed to send messages';
};

/** Takes the composer's place when the viewer may only read. */
export const PlaintextDirectQuibDisabledComposer = (props: DisabledComposerProps) => {
  const { colors } = useTheme();
  return (
    <View style={{ padding: sizes.s4, backgroundColor: colors.bgAppEnd }}>
      <Text2 size="sm" color="faint" align="center">
        {reasonOf(props)}
      </Text2>
    </View>
  );
};
