/*
 * Lets the user choose recipients for a quib, from a grid of suggestions or by searching, and send
 * it with a note. The panel owns the selection, the note and the search text; the lists and the
 * send bar receive them as props and report changes back. A search pick clears the query, which
 * returns the user to the grid with the picked person in it. Targets and note left unsent earlier
 * are the starting values.
 */
import { type PropsWithChildren, useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { AmpEvent, SharedAmpEvent } from '@/analytics/events';
import { useAnalytics } from '@/analytics/useAnalytics';
import type { ShareTarget } from '@/api/operations/quibs';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { ButtonV2 } from '@/components/buttons/ButtonV2';
import { useHaptics } from '@/components/buttons/useHaptics';
import { SearchInput } from '@/components/fields/SearchInput';
import { TextInput } from '@/components/fields/TextInput';
import { useSheet } from '@/components/sheets/CurrentSheet';
import { SheetBoundary } from '@/components/sheets/SheetBoundary';
import { usePanelHeight } from '@/components/sheets/usePanelHeight';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { EnteringView } from '@/platform/EnteringView';
import { useUnfocusInputs } from '@/state/UnfocusInputs';
import { useOnMount } from '@/utilities/hooks';
import { ShareSearchResults, ShareTargetGrid } from './ShareTargetLists';
import { hasTarget, toggleTarget } from './shareTargets';
import { useSendQuib } from './useSendQuib';

const maxHeight = 520;

const SendBar = ({
  sendQuib,
  selection,
  note,
  isSearching,
  onNoteChange,
}: {
  sendQuib: ReturnType<typeof useSendQuib>['sendQuib'];
  selection: ShareTarget[];
  note: string;
  isSearching: boolean;
  onNoteChange: (note: string) => void;
}) => {
  const { close } = useSheet();
  const { trackEvent } = useAnalytics();
  const { triggerImpactAsync } = useHaptics();
  // The button can still be pressed while the sheet slides away.
  const hasSent = useRef(false);
  const send = () => {
    // A ref is used because it changes at once; a state value would still read false for a second
    // press handled before the next render.
    if (hasSent.current) return;
    hasSent.current = true;
    void triggerImpactAsync();
    trackEvent(SharedAmpEvent.ShareQuibDirectQuib, { targets: selection.length });
    // Sending is not awaited, so the sheet closes immediately and the work goes on without this
    // component.
    void sendQuib(selection, note);
    close();
  };
  // During a search the note field is hidden by style and stays mounted, so it is not created
  // again, with its `autoFocus`, when the query is cleared.
  return (
    <View style={styles.sendBar}>
      <TextInput
        autoFocus
        variant="well"
        // A small phone has no room for it beside the results and the keyboard.
        containerStyle={isSearching && styles.hidden}
        autoCapitalize="sentences"
        clearButtonMode="never"
        accessibilityLabel="Add a message"
        placeholder="Add a message..."
        value={note}
        onChangeText={onNoteChange}
      />
      <ButtonV2 title={selection.length === 1 ? 'Send' : 'Send separately'} onPress={send} />
    </View>
  );
};

/** Picks people and groups to send a quib to. `children` fill the bottom bar until somebody is searched for or selected. */
export const SendQuibPanel = ({ quib, children }: PropsWithChildren<{ quib: QuibRecord }>) => {
  const { atoms } = useTheme();
  const { sendQuib, unsentNote, unsentTargets } = useSendQuib(quib);
  const [selection, setSelection] = useState(unsentTargets);
  // `picked` grows and is not reduced by deselecting, so somebody found by search keeps a place at
  // the front of the grid after being unticked. `selection` holds just those who will receive the
  // quib.
  const [picked, setPicked] = useState(unsentTargets);
  const [q, setQ] = useState('');
  const [note, setNote] = useState(unsentNote);
  const { trackEvent } = useAnalytics();
  const { triggerImpactAsync } = useHaptics();
  const { unfocusInputs } = useUnfocusInputs();
  const { setFollowsKeyboard } = useSheet();
  useOnMount(() => setFollowsKeyboard(true));
  const height = usePanelHeight(maxHeight);

  const toggle = (target: ShareTarget) => setSelection(current => toggleTarget(current, target));
  // Picking a person a second time from the results does not add them to `picked` again, but still
  // toggles them, which deselects them. The grid's own taps go to `toggle` directly, since its
  // tiles need no new place and no search to clear.
  const pick = (target: ShareTarget) => {
    void triggerImpactAsync();
    trackEvent(AmpEvent.ClickSearchDirectQuibUser);
    if (!hasTarget(picked, target)) setPicked([...picked, target]);
    toggle(target);
    setQ('');
    unfocusInputs();
  };

  // The bar has three outcomes: the send bar as soon as one target is selected, `children` with no
  // selection and no query, and nothing while searching with no selection. In the last case the
  // border and the wrapper below disappear too.
  const bar = selection.length ? (
    <SendBar sendQuib={sendQuib} selection={selection} note={note} isSearching={!!q} onNoteChange={setNote} />
  ) : (
    // Beside the keyboard of a small phone, they would leave no room for the results.
    !q && children
  );
  // The key changes between 'share' and 'send', so the entering view mounts anew when the bar
  // switches kind but not when a second target is added. The note survives the switch because the
  // panel holds it.
  return (
    <View style={[styles.panel, { height }]}>
      <SearchInput placeholder="Search" align="left" autoCorrect={false} value={q} onChangeText={setQ} />
      <View style={[styles.targets, !!bar && atoms.borderB]}>
        {q ? (
          <ShareSearchResults q={q} selection={selection} onToggle={pick} />
        ) : (
          <SheetBoundary>
            <ShareTargetGrid quibHash={quib.hash} picked={picked} selection={selection} onToggle={toggle} />
          </SheetBoundary>
        )}
      </View>
      {bar && (
        <EnteringView key={selection.length ? 'send' : 'share'} isEntering>
          {bar}
        </EnteringView>
      )}
    </View>
  );
};

/**
 * The negative margin lets the lists reach `sizes.s4` beyond the panel on both sides, while the
 * inputs keep its width.
 */
const styles = StyleSheet.create({
  panel: { gap: sizes.s3 },
  targets: { flex: 1, marginHorizontal: -sizes.s4, overflow: 'hidden' },
  sendBar: { gap: sizes.s2 },
  hidden: { display: 'none' },
});
