/*
 * Adds a muted word or edits where an existing one applies, depending on whether the route carries
 * a keyword. The switches show a merge of defaults, the stored record and the user's own changes,
 * so data that arrives late doesn't undo a change. Saving sends the trimmed word with the merged
 * properties, then shows a toast, records an event and closes the screen.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { SharedAmpEvent } from '@/analytics/events';
import { type TrackEvent, useAnalytics } from '@/analytics/useAnalytics';
import type { MutedKeywordRecord } from '@/api/operations/settings';
import { useAddMuteKeyword, useMutedKeyword, useMutedKeywords } from '@/api/settings/mutedKeywords';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { TextInput } from '@/components/fields/TextInput';
import type { ScreenProps } from '@/components/screen/buildScreen';
import { buildScreen } from '@/components/screen/buildScreen';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useRootToast } from '@/components/toasts/useRootToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { useNavigateAfterWork } from '@/routing/useNavigateAfterWork';
import { SettingSwitch, SettingsHeading, SettingsPage } from '../settingsLayout';

type Properties = MutedKeywordRecord['properties'];

/**
 * Starting point for a new word. No switch here changes notifications, so a new word sends false
 * and an existing one sends back its stored value.
 */
const defaults: Properties = { frames: true, channels: false, notifications: false };

const MutedKeywordScreenContent = ({ route }: ScreenProps<'MutedKeyword'>) => {
  // Undefined when adding. When editing, the text field is locked to this word and the button
  // reads "Save".
  const existing = route.params?.keyword;
  const { mutedKeywords } = useMutedKeywords().data.result;
  const word = useMutedKeyword({ keyword: existing });
  // A cached copy of the word can be older than the list.
  const fresh = word.isFetchedAfterMount && word.isSuccess ? word.data.mutedKeyword : undefined;
  const addMuteKeyword = useAddMuteKeyword();
  const navigateAfterWork = useNavigateAfterWork();
  const { trackEvent } = useAnalytics();
  const toast = useRootToast();
  const [text, setText] = useState(existing ?? '');
  // Holds just the switches the user has changed. Copying all the properties into state would
  // freeze them before the fresh record arrives.
  const [touched, setTouched] = useState<Partial<Properties>>({});
  const [isDuplicate, setIsDuplicate] = useState(false);
  const [failure, setFailure] = useState<string>();

  // Fallback while the fresh record isn't available. Nothing matches when a new word is being
  // added.
  const listed = mutedKeywords.find(({ keyword }) => keyword === existing);
  // Later spreads win, and spreading undefined adds nothing. If the list has channels false, the
  // fresh record has frames and channels true, and the user has switched frames off, the result is
  // frames false and channels true. The fresh record replaces the listed one as a whole.
  const properties = { ...defaults, ...(fresh ?? listed)?.properties, ...touched };
  // The trimmed form is what gets validated, saved and shown in messages; the field keeps the text
  // as typed.
  const keyword = text.trim();

  // Typing clears an earlier failure and checks for duplicates again. The match is exact after
  // trimming, so " gm " collides with "gm" but "GM" doesn't. An existing word isn't flagged as its
  // own duplicate, because the locked field never triggers this.
  const type = (next: string) => {
    setText(next);
    setFailure(undefined);
    setIsDuplicate(mutedKeywords.some(other => other.keyword === next.trim()));
  };

  // Returns a handler for one switch. The event is sent when the switch goes on, not when it goes
  // off.
  const toggle = (name: 'frames' | 'channels', event: Parameters<TrackEvent>[0]) => (isOn: boolean) => {
    if (isOn) trackEvent(event);
    // Merges into the latest state, so changing one switch keeps an earlier change to the other.
    setTouched(others => ({ ...others, [name]: isOn }));
  };

  const save = useAsyncAction(
    async () => {
      // Blank input ends the action quietly, matching the disabled button.
      if (!keyword) return;
      setFailure(undefined);
      // New and existing words both go through this call. If it rejects, the toast, the event and
      // the navigation are skipped and onError sets the message shown in the form.
      await addMuteKeyword({ keyword, properties });
      toast.show(`${keyword} muted`, { placement: 'bottom' });
      trackEvent(SharedAmpEvent.MuteKeyword, { newKeywordValue: keyword });
      await navigateAfterWork(({ pop }) => pop());
    },
    {
      onError: error => {
        trackError(error);
        setFailure(`Error: unable to mute ${keyword}`);
      },
    },
  );

  // The duplicate message takes precedence over a failed save, and the two share one line of the
  // form.
  const error = isDuplicate ? 'This keyword has already been muted.' : failure;
  return (
    <>
      <SettingsPage>
        <View style={styles.field}>
          <Text2 weight="semibold">Muted word</Text2>
          <TextInput
            accessibilityLabel="Muted word"
            placeholder="Enter word or phrase..."
            maxLength={256}
            editable={!existing}
            value={text}
            onChangeText={type}
          />
        </View>
        {!!error && (
          <Text2 size="sm" color="danger" role="alert">
            {error}
          </Text2>
        )}
        <View style={styles.targets}>
          <SettingsHeading title="Apply mute to" />
        </View>
        <SettingSwitch
          title="Frames"
          text="Quibs with frame URLs matching won't appear in your home feed."
          value={properties.frames}
          onChange={toggle('frames', SharedAmpEvent.ApplyMutedWordToFrames)}
        />
        <SettingSwitch
          title="Channels"
          text="Quibs with channel names matching won't appear in your home feed."
          value={properties.channels}
          onChange={toggle('channels', SharedAmpEvent.ApplyMutedWordToChannels)}
        />
      </SettingsPage>
      <View style={styles.footer}>
        <ButtonV2
          title={existing ? 'Save' : 'Mute'}
          loading={save.isBusy}
          disabled={isDuplicate || !keyword}
          onPress={() => save.run()}
        />
      </View>
    </>
  );
};

export const MutedKeywordScreen = buildScreen(
  { name: 'MutedKeyword', avoidKeyboard: true, isModal: true },
  MutedKeywordScreenContent,
);

const styles = StyleSheet.create({
  field: { gap: sizes.s2 },
  targets: { marginTop: sizes.s4 },
  footer: { padding: sizes.s4 },
});
