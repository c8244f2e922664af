/*
 * Lets a user edit a group's photo, name, description and invite permission on one page. The
 * conversation is loaded first and then seeds local form state, which changes nothing on the
 * server until Save in the header hands it to useSaveGroup. The invite link is apart from this:
 * its field reads the invite by itself and acts at once when pressed, without waiting for Save.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { usePlaintextDirectQuibGroupInvite } from '@/api/directQuibs/groups';
import type { DirectQuibConversation } from '@/api/records/DirectQuibConversation';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { GroupConversationImage } from '@/components/directQuibs/GroupConversationImage';
import { displayLinkOf } from '@/components/directQuibs/groups/inviteLink';
import { EditorPage } from '@/components/fields/EditorPage';
import { TextInput } from '@/components/fields/TextInput';
import { useHeaderSubmit } from '@/components/fields/useEditorSubmit';
import { ChevronRightIcon } from '@/components/glyphs/glyphSets';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { usePickPfp } from '@/components/users/usePickPfp';
import {
  CornerRemoveButton,
  DirectQuibsPermissionSelector,
  Labelled,
  LinkBox,
  maxGroupNameLength,
  WithConversation,
} from '../groupPieces';
import { useOpenInviteLink } from '../useInviteLink';
import { useSaveGroup } from './useSaveGroup';

/**
 * The group stores a boolean, not these values: GroupForm maps membersCanInvite to 'everyone' or
 * 'admins' for the selector and back again on change.
 */
const whoCanAdd = [
  { value: 'everyone', title: 'Everyone' },
  { value: 'admins', title: 'Admins' },
] as const;

/**
 * Takes the whole result of usePickPfp as props. During an upload the spinner lies over the
 * picture, the remove button is gone and the pick button is disabled, so the photo can't be
 * changed again from here until the upload ends.
 */
const PhotoEditor = ({ pfp, pick, clear, isUploading }: ReturnType<typeof usePickPfp>) => (
  <View style={styles.photo}>
    <View>
      <GroupConversationImage imageURL={pfp} diameter={108} />
      {isUploading && <LoadingIndicator size="large" style={StyleSheet.absoluteFill} />}
      {!!pfp && !isUploading && (
        <View style={styles.corner}>
          <CornerRemoveButton label="Remove image" onPress={clear} />
        </View>
      )}
    </View>
    <ButtonV2
      title={pfp ? 'Change image' : 'Add image'}
      variant="secondary"
      height="sm"
      disabled={isUploading}
      onPress={pick}
    />
  </View>
);

const InviteLinkField = ({ conversationId }: { conversationId: string }) => {
  const { zun } = useCurrentUser_UNSAFE();
  // Looks the invite up by conversation, where the invite screen looks it up by code. A group
  // without an invite has no inviteCode, and the label and text below then offer to create one.
  const { inviteCode } = usePlaintextDirectQuibGroupInvite({ zun, conversationId }).data;
  // The same press serves both cases, since the hook is told whether a code exists. The spinner
  // takes the chevron's place while it works.
  const { run, isBusy } = useOpenInviteLink(conversationId, inviteCode);
  return (
    <Press
      accessibilityLabel={inviteCode ? `Invite link, ${displayLinkOf(inviteCode)}` : 'Create invite link'}
      hitSlop={0}
      loading={isBusy}
      onPress={run}
    >
      <LinkBox text={displayLinkOf(inviteCode) || 'Create invite link'}>
        {isBusy ? <LoadingIndicator /> : <ChevronRightIcon />}
      </LinkBox>
    </Press>
  );
};

const SectionTitle = ({ title }: { title: string }) => (
  <Text2 role="heading" size="lg" weight="semibold" style={styles.section}>
    {title}
  </Text2>
);

/**
 * Expects a loaded group, because the state below reads it on the first render only. A later
 * refetch of the same group leaves the user's edits alone, while useSaveGroup still compares them
 * with the newest record it is given.
 */
const GroupForm = ({ group }: { group: DirectQuibConversation }) => {
  const [name, setName] = useState(group.name ?? '');
  const [description, setDescription] = useState(group.description ?? '');
  // An unset preference becomes false, so the selector starts at 'admins'.
  const [membersCanInvite, setMembersCanInvite] = useState(!!group.groupPreferences?.membersCanInvite);
  const photo = usePickPfp('direct-quib-group-image', group.photoUrl || undefined);
  // Takes the current form values on each render, so save.run works with what is on the page. The
  // photo is whatever the picker holds at that time.
  const save = useSaveGroup(group, { name, description, membersCanInvite, photoUrl: photo.pfp });
  // Save waits for a running upload, as photo.pfp may not be the final picture before that. A name
  // of three spaces trims to nothing and so keeps the button disabled.
  useHeaderSubmit({
    actionTextOverload: 'Save',
    disabled: photo.isUploading || !name.trim(),
    loading: save.isBusy,
    onPress: save.run,
  });
  return (
    <EditorPage>
      <PhotoEditor {...photo} />
      <SectionTitle title="General" />
      <Labelled label="Group name">
        <TextInput
          accessibilityLabel="Group name"
          placeholder="Add group name"
          autoCapitalize="sentences"
          autoCorrect={false}
          maxLength={maxGroupNameLength}
          value={name}
          onChangeText={setName}
        />
      </Labelled>
      <Labelled label="Description">
        <TextInput
          accessibilityLabel="Description"
          placeholder="Add group description"
          autoCapitalize="sentences"
          maxLength={128}
          value={description}
          onChangeText={setDescription}
        />
      </Labelled>
      <Labelled label="Invite link">
        <InviteLinkField conversationId={group.conversationId} />
      </Labelled>
      <SectionTitle title="Permissions" />
      <Labelled label="Who can add users">
        <DirectQuibsPermissionSelector
          options={whoCanAdd}
          value={membersCanInvite ? 'everyone' : 'admins'}
          onChange={value => setMembersCanInvite(value === 'everyone')}
        />
      </Labelled>
    </EditorPage>
  );
};

/**
 * WithConversation calls its child with the conversation, so the form mounts with real values to
 * start from. The key remounts it when the id changes; otherwise the text typed for one group
 * would stay in the fields of the next.
 */
const DirectQuibsGroupEdit = ({
  route: {
    params: { conversationId },
  },
}: ScreenProps<'DirectQuibsGroupEdit'>) => (
  <WithConversation conversationId={conversationId}>
    {group => <GroupForm key={conversationId} group={group} />}
  </WithConversation>
);

export const DirectQuibsGroupEditScreen = buildScreen(
  { name: 'DirectQuibsGroupEdit', avoidKeyboard: true },
  DirectQuibsGroupEdit,
);

const styles = StyleSheet.create({
  photo: { alignItems: 'center', gap: sizes.s3 },
  corner: { position: 'absolute', top: sizes.s2, right: sizes.s2 },
  section: { marginTop: sizes.s2 },
});
