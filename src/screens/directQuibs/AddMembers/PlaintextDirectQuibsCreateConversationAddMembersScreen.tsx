/*
 * Lets the user choose people, then creates a group with them or invites them to an existing one.
 * A conversation id in the route params selects the invitation; without one, a flow of two steps
 * leads from choosing to naming. Both share useMemberChoice and the picker, and both submit from
 * the header with the hooks from submits.
 */
import { useNavigation } from '@react-navigation/native';
import { useLayoutEffect, useState } from 'react';
import type { UserRecord } from '@/api/records/UserRecord';
import { useHeaderSubmit } from '@/components/fields/useEditorSubmit';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { HeaderCancelText, HeaderLeftText } from '@/components/screen/HeaderLeftText';
import { usePickPfp } from '@/components/users/usePickPfp';
import { uniqueBy } from '@/utilities/uniqueBy';
import { UserPicker } from '../UserPicker';
import { MemberStrip } from './MemberStrip';
import { NameStep } from './NameStep';
import { useCreateGroup, useInviteMembers } from './submits';

const useMemberChoice = () => {
  const [members, setMembers] = useState<UserRecord[]>([]);
  const [text, setText] = useState('');
  return {
    members,
    text,
    setText,
    pick: (user: UserRecord) => {
      // The picker is told to leave out people already chosen. Comparing by zun guards the list
      // itself as well: with 7 and 9 chosen, picking 9 again still leaves two members.
      setMembers(uniqueBy([...members, user], ({ zun }) => zun));
      // Empties the search, so the next person can be typed at once.
      setText('');
    },
    drop: (user: UserRecord) => setMembers(members.filter(({ zun }) => zun !== user.zun)),
  };
};

type MemberStepProps = ReturnType<typeof useMemberChoice> & { excludeZuns?: number[] };

/**
 * The picker leaves out the caller's people and those already chosen: `[3]` from the route and a
 * chosen 7 give `[3, 7]`. A dropped member can therefore be picked again.
 */
const MemberStep = ({ members, text, setText, pick, drop, excludeZuns = [] }: MemberStepProps) => (
  <UserPicker
    text={text}
    onChangeText={setText}
    excludeZuns={[...excludeZuns, ...members.map(({ zun }) => zun)]}
    onPick={pick}
  >
    <MemberStrip members={members} onDrop={drop} />
  </UserPicker>
);

const NewGroup = () => {
  const navigation = useNavigation();
  // The choice, the name and the photo are all held here, above the switch between the steps, so
  // going back from naming loses none of them.
  const choice = useMemberChoice();
  const { members } = choice;
  const [isNaming, setIsNaming] = useState(false);
  const [name, setName] = useState('');
  const photo = usePickPfp('direct-quib-group-img');
  const create = useCreateGroup({ members, name, photoUrl: photo.pfp });

  // A layout effect runs before the screen is painted, which keeps the old title from showing over
  // the new step.
  useLayoutEffect(() => {
    navigation.setOptions({
      title: isNaming ? 'New Group' : 'Add to group',
      headerLeft: () =>
        isNaming ? <HeaderLeftText title="Back" onPress={() => setIsNaming(false)} /> : <HeaderCancelText />,
    });
  }, [navigation, isNaming]);
  // "Next" needs at least one member. "Create" needs a name that isn't blank, so three spaces keep
  // it disabled, and it also waits for a running upload. A photo is optional.
  useHeaderSubmit(
    isNaming
      ? {
          actionTextOverload: 'Create',
          disabled: !name.trim() || photo.isUploading,
          loading: create.isBusy,
          onPress: create.run,
        }
      : { actionTextOverload: 'Next', disabled: !members.length, onPress: () => setIsNaming(true) },
  );

  if (!isNaming) return <MemberStep {...choice} />;
  // The strip gets no `onDrop` here, so the members can be changed only by going back a step.
  return (
    <>
      <NameStep name={name} onChangeName={setName} photo={photo} />
      <MemberStrip members={members} />
    </>
  );
};

const AddToGroup = ({ conversationId, excludeZuns }: { conversationId: string; excludeZuns?: number[] }) => {
  const choice = useMemberChoice();
  const { members } = choice;
  const invite = useInviteMembers(conversationId, members);
  useHeaderSubmit({
    actionTextOverload: 'Invite',
    disabled: !members.length,
    loading: invite.isBusy,
    onPress: invite.run,
  });
  return <MemberStep {...choice} excludeZuns={excludeZuns} />;
};

/**
 * An empty conversation id counts as none and starts a new group. The flows call different hooks,
 * so each is a component of its own rather than a branch within one. `excludeZuns` matters only
 * for an invitation.
 */
const PlaintextDirectQuibsCreateConversationAddMembersScreenContent = ({
  route: {
    params: { conversationId, excludeZuns },
  },
}: ScreenProps<'PlaintextDirectQuibsCreateConversationAddMembers'>) =>
  conversationId ? <AddToGroup conversationId={conversationId} excludeZuns={excludeZuns} /> : <NewGroup />;

export const PlaintextDirectQuibsCreateConversationAddMembersScreen = buildScreen(
  {
    name: 'PlaintextDirectQuibsCreateConversationAddMembers',
    avoidKeyboard: true,
    isModal: true,
  },
  PlaintextDirectQuibsCreateConversationAddMembersScreenContent,
);
