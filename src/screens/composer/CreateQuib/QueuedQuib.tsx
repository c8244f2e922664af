/*
 * Draws one row of the thread: avatar, text field, embed previews and, where it applies, a remove
 * button. The row is given a local key and looks up its quib in the store, and edits, caret moves
 * and removals go back there as updates. Focus runs both ways: a focus request in the thread
 * focuses the field and is then passed to serveFocusRequest, and a field that gains focus makes
 * its quib the active one and has its row scrolled into view.
 */
import { type Ref, useEffect, useRef } from 'react';
import {
  type HostInstance,
  type LayoutChangeEvent,
  type LayoutRectangle,
  StyleSheet,
  type TextInputInstance,
  View,
} from 'react-native';
import { useGloballyCachedCurrentUser } from '@/account/useGloballyCachedCurrentUser';
import { Press } from '@/components/buttons/Press';
import { LinkifiedTextarea } from '@/components/fields/LinkifiedTextarea';
import { Octicons } from '@/components/glyphs/glyphSets';
import { Avatar } from '@/components/images/Avatar';
import { createQuibAvatarDiameter } from '@/components/images/imageAddresses';
import { QuibThreadLine } from '@/components/quibs/thread/QuibThreadLine';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { askToChoose } from '@/platform/askToChoose';
import { resolveUsername } from '@/utilities/userNames';
import { useParentQuib } from '../useParentQuib';
import { useComposer, useThreadValue } from './ComposerProvider';
import { QuibComposerEmbedsPreviews } from './previews/QuibComposerEmbedsPreviews';
import { isBlank, quibOf, removeQuib, serveFocusRequest, updateSelection } from './thread';
import { useAttachImage } from './useAttachImage';

const AuthorAvatar = ({ isActive }: { isActive: boolean }) => {
  const { colors, dark } = useTheme();
  const viewer = useGloballyCachedCurrentUser();
  const inactiveOpacity = dark ? 0.5 : 0.6;
  return (
    // The backdrop keeps the thread line from showing through.
    <View style={[styles.avatar, { backgroundColor: colors.bgAppStart }]}>
      <View style={!isActive && { opacity: inactiveOpacity }}>
        <Avatar pfpUrl={viewer?.pfp?.url} diameter={createQuibAvatarDiameter} />
      </View>
    </View>
  );
};

const ReplyingTo = () => {
  const { parentQuib } = useParentQuib(useThreadValue(thread => thread.parentQuibHash));
  // Without a parent, or until its author is known, the line is left out.
  if (!parentQuib?.author) return null;
  return (
    <Text2 size="sm" color="muted">
      Replying to {resolveUsername(parentQuib.author)}
    </Text2>
  );
};

const confirmRemoval = async () => {
  const choice = await askToChoose({
    title: 'Delete quib',
    message: 'Deleting this quib will cause your content to be lost.\n\nAre you sure you want to delete?',
    choices: {
      keep: { text: 'Cancel', style: 'cancel' },
      remove: { text: 'Delete', style: 'destructive', isPreferred: true },
    },
  });
  // Any answer other than 'remove' keeps the quib, so a new choice added to the dialog would do so
  // too unless it is handled here.
  return choice === 'remove';
};

const RemoveQuibButton = ({ localKey }: { localKey: number }) => {
  const { colors } = useTheme();
  const { store } = useComposer();
  const remove = async () => {
    // A blank quib has nothing to lose and goes without a question. Otherwise the update waits for
    // the answer and then works on the thread as it is at that time, so changes made while the
    // dialog was open are kept.
    if (isBlank(store.get(), localKey) || (await confirmRemoval()))
      store.update(thread => removeQuib(thread, localKey));
  };
  return (
    <Press accessibilityLabel="Remove quib" onPress={remove} style={styles.remove}>
      <Octicons name="x" size={16} color={colors.textMuted} />
    </Press>
  );
};

type QuibFieldProps = { localKey: number; placeholder: string; isActive: boolean; onFocus: () => void };

const QuibField = ({ localKey, placeholder, isActive, onFocus }: QuibFieldProps) => {
  const { colors } = useTheme();
  const { store, updateText } = useComposer();
  const { pasteImage } = useAttachImage();
  // The quib is read with optional access below, so the field can still render if no quib has this
  // key.
  const quib = useThreadValue(thread => quibOf(thread, localKey));
  // Picks out the request just for the field it names. With a request for key 2, the fields 0 and
  // 1 get undefined and don't react, and field 2 gets the request along with its selection. The
  // selection is forced on the input just while a request is present; otherwise it is undefined
  // and the input keeps its own caret.
  const focusRequest = useThreadValue(({ focusRequest: request }) =>
    request?.key === localKey ? request : undefined,
  );
  const input = useRef<TextInputInstance>(null);

  // Focusing has to wait for an effect, because the input of a newly added quib is set on the ref
  // only once it has been mounted.
  useEffect(() => {
    if (!focusRequest) return;
    input.current?.focus();
    // The request is compared by identity. If a newer one has taken its place, the thread is
    // returned as it is, so the newer request isn't served by mistake and gets its own run of this
    // effect.
    store.update(thread => (thread.focusRequest === focusRequest ? serveFocusRequest(thread) : thread));
  }, [focusRequest, store]);

  return (
    <LinkifiedTextarea
      ref={input}
      value={quib?.text}
      selection={focusRequest?.selection}
      placeholder={placeholder}
      minHeight={60}
      scrollEnabled={false}
      userMentions={quib?.userMentions.flatMap(user => user.username ?? [])}
      channelMentions={quib?.channelMentions.map(channel => channel.key)}
      textStyle={!isActive && { color: colors.textFaint }}
      containerStyle={styles.field}
      onChangeText={text => updateText(localKey, text)}
      onSelectionChange={({ nativeEvent: { selection } }) =>
        store.update(thread => updateSelection(thread, localKey, selection))
      }
      onFocus={onFocus}
      onImagePaste={({ pastedImageFile }) => void pasteImage(localKey, pastedImageFile)}
    />
  );
};

type QueuedQuibProps = {
  localKey: number;
  isFirst: boolean;
  isLast: boolean;
  /** Scrolls a frame into view. */
  reveal: (frame: LayoutRectangle) => void;
  /**
   * One ref shared by the rows and attached to the active one, which lets the list measure the
   * field being typed in.
   */
  activeField: Ref<HostInstance>;
};

/** One quib of the thread being written. */
export const QueuedQuib = ({ localKey, isFirst, isLast, reveal, activeField }: QueuedQuibProps) => {
  const { store } = useComposer();
  const isActive = useThreadValue(thread => thread.activeKey === localKey);
  // A lone quib gets no remove button. With more than one, each row keeps space for the button at
  // its right, active or not, so the text doesn't wrap anew when the focus moves.
  const isOnlyQuib = isFirst && isLast;
  // The row's last measured place, undefined until the first layout. It is a ref because nothing
  // drawn depends on it.
  const frame = useRef<LayoutRectangle>(undefined);

  // Called when the field gains focus, whether by touch or by a focus request. If the row has no
  // frame yet, the scrolling is left to measure.
  const activate = () => {
    store.update(thread => ({ ...thread, activeKey: localKey }));
    if (frame.current) reveal(frame.current);
  };
  const measure = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    // A new quib gets the focus before it has been measured.
    if (!frame.current && isActive) reveal(layout);
    // This must come after the check above, which takes an empty frame as the sign of a first
    // layout. Later layouts, such as a row growing with its text, just refresh the frame and don't
    // scroll.
    frame.current = layout;
  };

  return (
    <View style={styles.row} onLayout={measure}>
      {!isLast && (
        <QuibThreadLine
          threadPosition="create_quib_inline_replying_to"
          diameterOverride={createQuibAvatarDiameter}
        />
      )}
      <AuthorAvatar isActive={isActive} />
      <View style={styles.column}>
        <View ref={isActive ? activeField : undefined} style={!isOnlyQuib && styles.besideRemove}>
          {isFirst && <ReplyingTo />}
          <QuibField
            localKey={localKey}
            placeholder={isFirst ? 'What’s happening?' : 'Add another quib'}
            isActive={isActive}
            onFocus={activate}
          />
        </View>
        <QuibComposerEmbedsPreviews localKey={localKey} />
      </View>
      {isActive && !isOnlyQuib && <RemoveQuibButton localKey={localKey} />}
    </View>
  );
};

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: sizes.s2, paddingHorizontal: sizes.s3, paddingTop: sizes.s3 },
  avatar: { alignSelf: 'flex-start', borderRadius: createQuibAvatarDiameter / 2 },
  column: { flex: 1 },
  besideRemove: { paddingRight: sizes.s8 },
  field: { paddingTop: sizes.s2 },
  remove: {
    position: 'absolute',
    top: 10,
    right: 0,
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
