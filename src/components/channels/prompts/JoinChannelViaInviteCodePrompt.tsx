/*
 * Asks whether to join a channel through an invite link and carries out the join. The link comes
 * from the global prompt data, and without one the prompt is not wanted and has no content. On
 * success the sheet closes and the channel opens; a banned user is passed on to the
 * restricted-access prompt, and other failures become a toast. Since the request may outlast the
 * sheet, closing and navigating depend on the content still being mounted.
 */
import { StyleSheet, View } from 'react-native';
import { useJoinChannelViaCode } from '@/api/channels/channelInvites';
import { useChannel } from '@/api/channels/channels';
import { getFirstApiErrorBody, isHandledFetchError } from '@/api/client/apiErrors';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { GuardedButton } from '@/components/buttons/GuardedButton';
import { ChannelPicture } from '@/components/channels/ChannelPicture';
import { GlobalPrompt } from '@/components/prompts/GlobalPrompt';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useNavigate } from '@/routing/useNavigationMethods';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import {
  joinChannelViaInviteCodePrompt,
  joinChannelViaInviteCodeRestrictedPrompt,
} from '@/storage/promptKeys';
import { useIsMounted } from '@/utilities/hooks';
import { countsLine } from './promptTexts';

type InviteLink = { channelKey: string; inviteCode: string };

/** Lets this sheet leave before the next one opens. */
const restrictedPromptDelay = 500;

/**
 * The channel name is passed in just for the success toast; the request itself needs only the
 * link.
 */
const useJoin = (link: InviteLink, channelName: string) => {
  const joinChannel = useJoinChannelViaCode();
  const { showGlobalPrompt } = useGlobalPrompts();
  const { close } = useSheet();
  const navigate = useNavigate();
  const toast = useRootToast();
  const isMounted = useIsMounted();

  // Passes the same link along, because the restricted prompt reads the channel key from the
  // global prompt data.
  const showRestricted = () =>
    showGlobalPrompt({
      key: joinChannelViaInviteCodeRestrictedPrompt,
      globalPromptData: { joinChannelViaInviteCode: link },
    });

  const onError = (error: unknown) => {
    const reason = getFirstApiErrorBody(error)?.reason;
    // A ban is an expected answer, so it is neither tracked nor shown as a toast. If the user has
    // already closed the sheet, nothing more happens.
    if (reason === 'banned_from_channel') {
      if (!isMounted()) return;
      close();
      // Started after close and not tied to this component's lifetime, since the sheet is on its
      // way out when the timer fires.
      setTimeout(showRestricted, restrictedPromptDelay);
      return;
    }
    // Errors that isHandledFetchError recognises are not reported, but the user still sees a toast
    // for them.
    if (!isHandledFetchError(error)) trackError(error);
    const message =
      reason === 'invalid_invite_code' ? 'Invite code is no longer valid' : 'Failed, try again.';
    // At the bottom it would cover the sheet's buttons.
    toast.show(message, { type: 'danger', placement: 'top' });
  };

  return useAsyncAction(
    async () => {
      // The toast below comes before the mounted check, so someone who has closed the sheet still
      // learns that they joined.
      await joinChannel(link);
      toast.show(`You've joined ${channelName}`, { type: 'success' });
      // Whoever has closed the sheet meanwhile may be anywhere, such as in "Send".
      if (!isMounted()) return;
      close();
      navigate('Channel', { channelKey: link.channelKey });
    },
    { onError },
  );
};

const JoinChannelViaInviteCodePromptContent = ({ link }: { link: InviteLink }) => {
  const { data: channel } = useChannel({ key: link.channelKey });
  const { description } = channel;
  // A null or undefined name falls back to the key; the result serves as both heading and toast
  // text.
  const name = channel.name ?? channel.key;
  const { run: join, isBusy } = useJoin(link, name);
  const { close } = useSheet();
  return (
    <BottomSheetContentContainer>
      <View style={styles.channel}>
        <ChannelPicture imageUrl={channel.imageUrl} diameter={80} />
        <Text2 size="2xl" weight="semibold" align="center" accessibilityRole="header">
          {name}
        </Text2>
        <Text2 size="sm" color="faint">
          {countsLine(channel)}
        </Text2>
        {!!description && (
          <Text2 color="muted" align="center" numberOfLines={6}>
            {description}
          </Text2>
        )}
      </View>
      <GuardedButton title={isBusy ? 'Joining' : 'Join channel'} disabled={isBusy} onPress={join} />
      <ButtonV2 title="Not now" variant="faint-text" onPress={() => close()} />
    </BottomSheetContentContainer>
  );
};

/**
 * Content is mounted only with a link, so the channel query has a key to ask for. Keying by
 * channel gives a link to another channel a fresh mount, with no busy state left over.
 */
export const JoinChannelViaInviteCodePrompt = () => {
  const link = useGlobalPrompts().globalData.joinChannelViaInviteCode;
  return (
    <GlobalPrompt
      storageKey={joinChannelViaInviteCodePrompt}
      isWanted={!!link}
      displayedInModalPresentationScreen
    >
      {link && <JoinChannelViaInviteCodePromptContent key={link.channelKey} link={link} />}
    </GlobalPrompt>
  );
};

const styles = StyleSheet.create({
  channel: { alignItems: 'center', gap: sizes.s2, marginBottom: sizes.s6 },
});
