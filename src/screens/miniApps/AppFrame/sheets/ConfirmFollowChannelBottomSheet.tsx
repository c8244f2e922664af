/*
 * Asks whether to follow a channel, or says that the user already does. It writes nothing itself:
 * confirming reports the state the user saw, and the caller decides what to do. Local state keeps
 * the question steady while the follow is being written.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useChannel, useGloballyCachedChannel } from '@/api/channels/channels';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { GuardedButton } from '@/components/buttons/GuardedButton';
import { ChannelPicture } from '@/components/channels/ChannelPicture';
import { renderChannelKey } from '@/components/quibs/text/linkifyText';
import { BottomSheetContentContainer } from '@/components/sheets/BottomSheetContentContainer';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';

const countOf = (noun: string, count = 1) => `${count.toLocaleString()} ${noun}${count > 1 ? 's' : ''}`;

type SheetProps = {
  channelKey: string;
  /**
   * The flag tells whether the channel was already followed when the user confirmed, not the
   * result of confirming.
   */
  onConfirm: (state: { isFollowing: boolean }) => unknown;
  onCancel: () => void;
};

export const ConfirmFollowChannelBottomSheet = ({ channelKey, onConfirm, onCancel }: SheetProps) => {
  // The read by key supplies the fallback for the globally cached record, so changes made to that
  // record elsewhere show up here.
  const channel = useGloballyCachedChannel({ fallback: useChannel({ key: channelKey }).data });
  // Nothing in this component sets it back after a follow, so it holds until the sheet is
  // unmounted.
  const [isWriting, setIsWriting] = useState(false);
  // The write marks the channel as followed before the backend has agreed.
  const isFollowing = !!channel.viewerContext?.following && !isWriting;
  const key = renderChannelKey(channel.key);

  const confirm = () => {
    // Set only if there is something to write; for a channel already followed, Continue shows no
    // loading state. Otherwise, once the cached channel turns to followed, true && !true is still
    // false, and the title stays Follow instead of jumping to Continue.
    setIsWriting(!isFollowing);
    // Uses the value from the render that the user pressed in, which the state update above does
    // not alter.
    onConfirm({ isFollowing });
  };

  // Cancel is left out when the channel is already followed, as there is nothing to decline, and
  // is disabled during a write.
  return (
    <BottomSheetContentContainer style={styles.content}>
      <View style={styles.channel}>
        <ChannelPicture imageUrl={channel.imageUrl} diameter={80} />
        <Text2 role="heading" size="2xl" weight="semibold" align="center" numberOfLines={2}>
          {channel.name}
        </Text2>
        <Text2 size="sm" color="faint">
          {`${countOf('member', channel.memberCount)} · ${countOf('follower', channel.followerCount)}`}
        </Text2>
        {!!channel.description && (
          <Text2 color="muted" align="center" numberOfLines={5}>
            {channel.description}
          </Text2>
        )}
      </View>
      <Text2 size="lg" align="center" style={styles.question}>
        {isFollowing ? `You are already following ${key}` : `Do you want to follow ${key}?`}
      </Text2>
      <GuardedButton title={isFollowing ? 'Continue' : 'Follow'} loading={isWriting} onPress={confirm} />
      {!isFollowing && (
        <ButtonV2 title="Cancel" variant="faint-text" disabled={isWriting} onPress={onCancel} />
      )}
    </BottomSheetContentContainer>
  );
};

const styles = StyleSheet.create({
  content: { gap: sizes.s1 },
  channel: { alignItems: 'center', gap: sizes.s2 },
  question: { marginTop: sizes.s5, marginBottom: sizes.s3 },
});
