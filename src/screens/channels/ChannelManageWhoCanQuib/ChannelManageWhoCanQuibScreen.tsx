/*
 * Lets an owner choose who can quib in a channel and saves each choice as soon as it is tapped.
 * The selection shows the pending choice first and the last saved one otherwise, so a tap is
 * visible at once and a failure falls back by itself. Updates form a chain held in a ref.
 */
import { useRef, useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';
import { useChannel } from '@/api/channels/channels';
import { useUpdateChannel } from '@/api/channels/ownedChannels';
import { SelectOne } from '@/components/fields/SelectOne';
import type { ScreenProps } from '@/components/screen/buildScreen';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';

const options = [
  { value: 'everyone', title: 'Everyone', subtitle: 'Everyone can quib and reply' },
  { value: 'members', title: 'Members only', subtitle: 'Only members can quib, everyone can reply' },
] as const;

/**
 * Derived from the options, so a value can't be offered without being part of the type.
 */
type Choice = (typeof options)[number]['value'];

const ChannelManageWhoCanQuibScreenContent = ({ route }: ScreenProps<'ChannelManageWhoCanQuib'>) => {
  const key = route.params.channelKey;
  const { publicQuibbing } = useChannel({ key }).data;
  // The record only seeds this state on the first render; after that, successful updates move it.
  const [saved, setSaved] = useState<Choice>(publicQuibbing ? 'everyone' : 'members');
  const [pending, setPending] = useState<{ value: Choice }>();
  const lastUpdate = useRef<Promise<unknown>>(undefined);
  const updateChannel = useUpdateChannel();
  const toast = useRootToast();

  const choose = (value: Choice) => {
    // A new object per tap serves as its identity. After the taps members, everyone, members, the
    // first update to finish finds the third object pending, not its own, and leaves it there
    // although both values are equal.
    const choice = { value };
    setPending(choice);
    // One after the other, so that the server ends up with the last choice.
    lastUpdate.current = Promise.resolve(lastUpdate.current)
      .then(() => updateChannel({ key, publicQuibbing: value === 'everyone' }))
      .then(
        () => setSaved(value),
        cause => {
          // Handling the failure here turns it into a fulfilled step, so the next queued choice
          // still runs. `saved` keeps its old value.
          trackError(new Error('Failed to update channel', { cause }));
          toast.show('Failed to update channel', { type: 'danger', placement: 'top' });
        },
      )
      .then(() => setPending(current => (current === choice ? undefined : current)));
  };
  return (
    <ScrollView contentContainerStyle={styles.content}>
      <SelectOne options={options} value={pending?.value ?? saved} onChange={choose} />
      <View style={styles.notes}>
        <Text2 size="sm" color="muted">
          Quibs and replies from members are always shown.
        </Text2>
        <Text2 size="sm" color="muted">
          Brimlark will decide which quibs and replies from non-members are shown.
        </Text2>
      </View>
    </ScrollView>
  );
};

export const ChannelManageWhoCanQuibScreen = buildScreen(
  { name: 'ChannelManageWhoCanQuib', avoidKeyboard: true },
  ChannelManageWhoCanQuibScreenContent,
);

const styles = StyleSheet.create({
  content: { gap: sizes.s3, padding: sizes.s4 },
  notes: { gap: sizes.s3 },
});
