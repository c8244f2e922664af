/*
 * Shows a sheet in which people are searched for and picked, then added to a group, or in which
 * its invite link is shared. The group comes from the global prompt data, and without one an error
 * is shown instead. The search text and the picked people live in the content component, which
 * passes them down to the chips, the results and the add button. Chips and result rows change the
 * selection through the same `toggle`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { useFreshPlaintextDirectQuibGroupInvite } from '@/api/directQuibs/groups';
import type { UserRecord } from '@/api/records/UserRecord';
import { Button } from '@/components/buttons/Button';
import { LoadFailureIndicator } from '@/components/feed/LoadFailureIndicator';
import { SearchInput } from '@/components/fields/SearchInput';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { usePanelHeight } from '@/components/sheets/usePanelHeight';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { SheetInput } from '@/platform/SheetInput';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { directQuibInvitePromptKey } from '@/storage/promptKeys';
import { AddMembersButton, InviteLinkButtons } from './invitePromptButtons';
import { InviteResults, PickedChips } from './invitePromptLists';

/**
 * Stands in for the content when the prompt is opened without a conversation. It can only be
 * closed, as there is no group to retry with.
 */
const DirectQuibInvitePromptError = () => {
  const { close } = useSheet();
  return (
    <BottomSheetContentContainer style={styles.spaced}>
      <Text2 role="heading" size="lg" weight="semibold" align="center">
        Invite to group
      </Text2>
      <Text2 color="muted" align="center">
        Something went wrong. Please report this issue and try again.
      </Text2>
      <Button title="Cancel" size="sm" variant="muted" onPress={() => close()} />
    </BottomSheetContentContainer>
  );
};

const DirectQuibInvitePromptContent = ({ conversationId }: { conversationId: string }) => {
  const { atoms } = useTheme();
  const { zun } = useCurrentUser_UNSAFE();
  // The invite is requested as soon as the sheet's content appears, whether or not people are
  // picked later.
  const invite = useFreshPlaintextDirectQuibGroupInvite({ zun, conversationId });
  const [text, setText] = useState('');
  // Whole records are kept, not just ids, so that a chip can still show its name and picture after
  // the search text has changed and the person is no longer among the results.
  const [picked, setPicked] = useState<UserRecord[]>([]);
  const height = usePanelHeight(574);

  const inviteCode = invite.data?.inviteCode;
  // Removes the user if present and adds them at the end otherwise. With users 1 and 2 picked,
  // toggling 2 leaves one other, which is fewer than two, so [1] is kept. Toggling 3 leaves both,
  // so the result is [1, 2, 3].
  const toggle = (user: UserRecord) => {
    const others = picked.filter(other => other.zun !== user.zun);
    setPicked(others.length < picked.length ? others : [...picked, user]);
  };
  // The bottom of the panel shows one thing at a time. Picked people take precedence with the add
  // button, then comes the invite link if there is a code, then a retry if the request failed.
  // While the invite is loading, nothing is shown there.
  return (
    <BottomSheetContentContainer style={styles.spaced}>
      <Text2 role="heading" size="2xl" weight="semibold">
        Add to group
      </Text2>
      <View style={[styles.spaced, { height }]}>
        <SearchInput
          Input={SheetInput}
          placeholder="Search"
          align="left"
          autoCorrect={false}
          value={text}
          onChangeText={setText}
        />
        {picked.length > 0 && <PickedChips picked={picked} onToggle={toggle} />}
        <View style={[styles.results, atoms.borderB]}>
          <InviteResults conversationId={conversationId} text={text} picked={picked} onToggle={toggle} />
        </View>
        {picked.length ? (
          <AddMembersButton conversationId={conversationId} picked={picked} />
        ) : inviteCode ? (
          <InviteLinkButtons inviteCode={inviteCode} />
        ) : (
          invite.isError && <LoadFailureIndicator retry={invite.refetch} />
        )}
      </View>
    </BottomSheetContentContainer>
  );
};

/** Adds people to a group, or hands out its invite link. */
export const DirectQuibInvitePrompt = () => {
  const conversationId = useGlobalPrompts().globalData.directQuibInvite?.conversationId;
  // The key remounts the content when the conversation changes, so people picked for one group
  // can't be added to another.
  return (
    <GlobalPrompt storageKey={directQuibInvitePromptKey}>
      {conversationId ? (
        <DirectQuibInvitePromptContent key={conversationId} conversationId={conversationId} />
      ) : (
        <DirectQuibInvitePromptError />
      )}
    </GlobalPrompt>
  );
};

/**
 * The results take the height that the other parts leave, and the negative margin lets their rows
 * extend past the sides of the panel.
 */
const styles = StyleSheet.create({
  spaced: { gap: sizes.s3 },
  results: { flex: 1, marginHorizontal: -sizes.s4, overflow: 'hidden' },
});
