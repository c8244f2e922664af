/*
 * Manages a group's invite link: sharing, copying, resetting it and setting who may join. Opening
 * the page makes sure that an invite exists, and its saved criteria seed the form. Save and reset
 * both validate the form and go through the same saving hook, but save passes the existing code
 * and then leaves, while reset omits the code and stays. Copying leaves the page too, once it has
 * succeeded.
 */
import { useEffect, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import { usePlaintextDirectQuibGroupInvite } from '@/api/directQuibs/groups';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { Press } from '@/components/buttons/Press';
import { displayLinkOf, inviteLinkOf } from '@/components/directQuibs/groups/inviteLink';
import { EditorPage } from '@/components/fields/EditorPage';
import { useHeaderSubmit } from '@/components/fields/useEditorSubmit';
import { Octicons } from '@/components/glyphs/glyphSets';
import { buildScreen, type ScreenProps } from '@/components/screen/buildScreen';
import { LoadingIndicator } from '@/components/states/LoadingIndicator';
import { Text2 } from '@/components/text/Text2';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useFailureToast } from '@/components/toasts/useFailureToast';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { askToConfirm } from '@/platform/askToConfirm';
import { shareUrl } from '@/platform/shareUrl';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { DirectQuibsPermissionSelector, Labelled, LinkBox } from '../groupPieces';
import { useCopyInviteLink, useSaveInvite } from '../useInviteLink';
import { inviteChanged } from './criteria';
import { NftRequirement, useNftRequirement } from './NftRequirement';

/**
 * These values go into the invite's criteria as they are, so they must match what the backend and
 * canJoin expect; canJoin tests for 'everyone' by name.
 */
const whoCanJoin = [
  { value: 'everyone', title: 'Everyone' },
  { value: 'follows', title: 'People I follow' },
] as const;

/** The group's invite. A missing one is created once per visit: a read that lags behind must not create more. */
const useInvite = (conversationId: string) => {
  const { zun } = useCurrentUser_UNSAFE();
  const { data, isFetching } = usePlaintextDirectQuibGroupInvite({ zun, conversationId });
  const saveInvite = useSaveInvite(conversationId);
  const onError = useFailureToast();
  const hasChecked = useRef(false);
  // Has no dependency list and so runs after each render; the ref is what limits it to one check.
  useEffect(() => {
    // While a fetch is running, a missing code proves nothing yet, so the check waits for a
    // settled answer.
    if (isFetching || hasChecked.current) return;
    // Set before the request starts, so renders during it can't create a second invite. A failed
    // creation shows a toast and isn't tried again until the screen is mounted anew.
    hasChecked.current = true;
    if (!data.inviteCode) saveInvite({ criteria: {} }).catch(onError);
  });
  return data;
};

const useInviteForm = (conversationId: string) => {
  const { inviteCode, criteria: saved = {} } = useInvite(conversationId);
  // Read from the saved criteria on the first render only, so later data doesn't overwrite the
  // user's choice. It may stay undefined, which the selector shows as 'everyone'.
  const [followers, setFollowers] = useState(saved.followers);
  const nft = useNftRequirement(saved);
  const saveInvite = useSaveInvite(conversationId);
  const navigateAfterWork = useNavigateAfterWork();
  const toast = useRootToast();
  const onError = useFailureToast();

  // Gives a falsy value when the collection requirement doesn't validate, and both actions stop on
  // that. An empty list is truthy in JavaScript, so asking for no collections still counts as
  // valid.
  const validCriteria = () => {
    const hasCollectionIds = nft.validate();
    return hasCollectionIds && { followers, hasCollectionIds };
  };
  const save = useAsyncAction(
    async () => {
      const criteria = validCriteria();
      // Returning false tells staysBusyIf that the screen is still open, so the button is freed.
      // Unchanged criteria also end here, without a request.
      if (!criteria || !inviteChanged(saved, criteria)) return false;
      // Passing the code ties the new criteria to the link already shared.
      await saveInvite({ inviteCode, criteria });
      return navigateAfterWork(({ goBack }) => goBack());
    },
    { onError, staysBusyIf: hasLeft => hasLeft },
  );
  const reset = useAsyncAction(
    async () => {
      // Validated before the question, so nobody is asked to confirm a reset that couldn't be
      // sent. The criteria are those in the form, including edits not yet saved.
      const criteria = validCriteria();
      const title = 'Are you sure you want to reset this link?';
      if (!criteria || !(await askToConfirm({ title, cancel: 'No', confirm: 'Yes', isDestructive: true })))
        return;
      // Leaves out inviteCode, just as useInvite does for a group that has no invite yet.
      await saveInvite({ criteria });
      toast.show('Group invite link updated', { placement: 'bottom' });
    },
    { onError },
  );
  return { inviteCode, followers, setFollowers, nft, save, reset };
};

const LinkButtons = ({ inviteCode }: { inviteCode?: string }) => {
  const copyLink = useCopyInviteLink(inviteCode);
  const navigateAfterWork = useNavigateAfterWork();
  // Goes back only if copying gave a truthy result; otherwise the page stays open for another try.
  const copy = async () => (await copyLink()) && navigateAfterWork(({ goBack }) => goBack());
  // A rejected share is recorded through trackError and shows no toast, unlike a failed save or
  // reset.
  const share = () =>
    shareUrl({ title: 'Invite link to DQ group chat', url: inviteLinkOf(inviteCode) }).catch(trackError);
  return (
    <View style={styles.buttons}>
      <ButtonV2 title="Share" variant="secondary" width="flex1" disabled={!inviteCode} onPress={share} />
      <ButtonV2 title="Copy" width="flex1" disabled={!inviteCode} onPress={copy} />
    </View>
  );
};

const DirectQuibsGroupInviteLink = ({ route }: ScreenProps<'DirectQuibsGroupInviteLink'>) => {
  const { colors } = useTheme();
  const { inviteCode, followers, setFollowers, nft, save, reset } = useInviteForm(
    route.params.conversationId,
  );
  // Save is disabled during a reset, since both write the same group's invite and the form's
  // inviteCode may be about to change.
  useHeaderSubmit({
    actionTextOverload: 'Save',
    disabled: reset.isBusy,
    loading: save.isBusy,
    onPress: save.run,
  });
  return (
    <EditorPage>
      <View style={[styles.badge, { backgroundColor: colors.bgLightPurple }]}>
        <Octicons name="link" size={32} color={colors.textAction} />
      </View>
      <Text2 color="muted" align="center" style={styles.intro}>
        Users will be able to join this group chat using the link below.
      </Text2>
      <Labelled label="Invite URL">
        <LinkBox text={displayLinkOf(inviteCode)}>
          <Press accessibilityLabel="Reset link" hitSlop={hitSlop} loading={reset.isBusy} onPress={reset.run}>
            {reset.isBusy ? <LoadingIndicator size={18} /> : <Octicons name="sync" size={18} />}
          </Press>
        </LinkBox>
      </Labelled>
      <LinkButtons inviteCode={inviteCode} />
      <Labelled label="Who can join">
        <DirectQuibsPermissionSelector
          options={whoCanJoin}
          value={followers ?? 'everyone'}
          onChange={setFollowers}
        />
      </Labelled>
      <Labelled label="Requirements">
        <NftRequirement {...nft} />
      </Labelled>
    </EditorPage>
  );
};

export const DirectQuibsGroupInviteLinkScreen = buildScreen(
  { name: 'DirectQuibsGroupInviteLink', avoidKeyboard: true },
  DirectQuibsGroupInviteLink,
);

const styles = StyleSheet.create({
  badge: {
    alignSelf: 'center',
    width: 80,
    height: 80,
    borderRadius: 40,
    alignItems: 'center',
    justifyContent: 'center',
  },
  intro: { paddingHorizontal: sizes.s6, marginBottom: sizes.s3 },
  buttons: { flexDirection: 'row', gap: sizes.s3, marginBottom: sizes.s2 },
});
