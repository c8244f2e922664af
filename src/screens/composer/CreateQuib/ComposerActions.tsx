/*
 * Draws the bar under the composer's text: media, further actions, the length counter and, unless
 * the quib is a reply, the channel row and the button that adds another quib. The buttons don't
 * hold thread state. They select small values from the composer's store and change the thread
 * through store updates or through hooks such as `usePickMedia`, so each part renders only when
 * its own value changes.
 */
import { Keyboard, StyleSheet, View } from 'react-native';
import { Press } from '@/components/buttons/Press';
import { CircleProgressIndicator } from '@/components/glyphs/CircleProgressIndicator';
import { Octicons } from '@/components/glyphs/glyphSets';
import { ExternalQuibActionIcon } from '@/components/quibs/actions/icons';
import { Text2 } from '@/components/text/Text2';
import { hairlineBorderWidth, sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { ClearOfToasts } from '@/components/toasts/ClearOfToasts';
import { useGlobalPrompts } from '@/state/GlobalPrompts';
import { useUserAppContext } from '@/state/UserAppContext';
import { quibComposerActionsPromptKey } from '@/storage/promptKeys';
import { quibByteLength, quibCounter } from '../quibLength';
import { useComposer, useThreadValue } from './ComposerProvider';
import { ChannelRow } from './channels/ChannelRow';
import { getRemainingEmbedsCount } from './embeds';
import { activeText, addQuib, canAddQuib, embedsOf } from './thread';
import { usePickMedia } from './usePickMedia';

const Counter = () => {
  const { colors } = useTheme();
  // Selects the length and not the text, so the counter renders again only when the number of
  // bytes changes. It follows the active quib, not the whole thread.
  const length = useThreadValue(thread => quibByteLength(activeText(thread)));
  // The user's context is passed in along with the length, so the same text can give a different
  // counter for another user.
  const counter = quibCounter(length, useUserAppContext());
  // The number can go below zero: 5 bytes over the limit shows as -5, in the danger colour. The
  // other kind of counter is drawn as a ring.
  if (counter.kind === 'number')
    return (
      <Text2 size="sm" color={counter.left < 0 ? 'danger' : 'muted'} aria-live="polite">
        {counter.left}
      </Text2>
    );
  return (
    <CircleProgressIndicator
      progress={counter.fill}
      startSide="top"
      stroke={counter.isWarning ? colors.textWarning : colors.progressRing}
      strokeAlternate={colors.borderDefault}
    />
  );
};

/**
 * True while the active quib can take at least one more embed. Returning a boolean rather than the
 * count spares the buttons a render when the count goes from 2 to 1; they change only when it
 * reaches or leaves 0.
 */
const useHasRoom = () =>
  useThreadValue(thread => getRemainingEmbedsCount(embedsOf(thread, thread.activeKey)) > 0);

/**
 * Without room the button is dimmed but not disabled, so a press still reaches `pickMedia`, which
 * has to cope with a full quib.
 */
const MediaButton = () => {
  const { colors } = useTheme();
  const hasRoom = useHasRoom();
  const pickMedia = usePickMedia();
  return (
    <Press
      accessibilityLabel="Add media"
      onPress={pickMedia}
      style={[styles.tool, !hasRoom && styles.dimmed]}
    >
      <Octicons name="image" size={20} color={hasRoom ? colors.textMuted : colors.textFaint} />
    </Press>
  );
};

const ActionsButton = () => {
  const { colors } = useTheme();
  // Only the icon's colour depends on the room. The prompt can be opened either way, and the
  // button isn't dimmed like the media button.
  const hasRoom = useHasRoom();
  const { showGlobalPrompt } = useGlobalPrompts();
  const open = () => {
    // The keyboard goes first, so that it doesn't stay up over the prompt.
    Keyboard.dismiss();
    showGlobalPrompt({ key: quibComposerActionsPromptKey });
  };
  return (
    <Press accessibilityLabel="Composer actions" onPress={open} style={styles.tool}>
      <ExternalQuibActionIcon color={hasRoom ? colors.textMuted : colors.textFaint} />
    </Press>
  );
};

/**
 * Here `canAddQuib` really disables the button, unlike the media button. `addQuib` is handed to
 * the store as a function from thread to thread, so it works on the thread as it is at the press
 * and not on one captured at render.
 */
const QueueButton = () => {
  const { colors } = useTheme();
  const { store } = useComposer();
  const isEnabled = useThreadValue(canAddQuib);
  return (
    <>
      <View style={[styles.divider, { borderColor: colors.borderDefault }]} />
      <Press
        accessibilityLabel="Add a quib"
        disabled={!isEnabled}
        onPress={() => store.update(addQuib)}
        style={[styles.tool, !isEnabled && styles.dimmed]}
      >
        <Octicons name="plus-circle" size={20} color={isEnabled ? colors.textAction : colors.textMuted} />
      </Press>
    </>
  );
};

/** The composer's bottom bar. */
export const ComposerActions = ({ isReply }: { isReply: boolean }) => {
  // A reply has neither the channel row nor the queue button. The `spaced` style then adds a top
  // margin where the channel row would have been. The counter's automatic left margin pushes it,
  // and the queue button after it, to the right edge.
  const { atoms } = useTheme();
  return (
    <>
      {!isReply && <ChannelRow />}
      <View style={[styles.tools, atoms.borderT, atoms.borderB, isReply && styles.spaced]}>
        <ClearOfToasts />
        <MediaButton />
        <ActionsButton />
        <View style={styles.counter}>
          <Counter />
        </View>
        {!isReply && <QueueButton />}
      </View>
    </>
  );
};

const styles = StyleSheet.create({
  tools: { flexDirection: 'row', alignItems: 'center', paddingHorizontal: sizes.s1 },
  spaced: { marginTop: sizes.s2 },
  tool: { width: 48, height: 48, alignItems: 'center', justifyContent: 'center' },
  dimmed: { opacity: 0.25 },
  counter: { marginLeft: 'auto', paddingHorizontal: sizes.s3 },
  divider: { height: 24, borderLeftWidth: hairlineBorderWidth },
});
