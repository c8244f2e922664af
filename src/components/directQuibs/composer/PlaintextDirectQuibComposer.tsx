/*
 * Lets the viewer write a message, attach media, mention members and answer a quib. The text lives
 * in `useComposerText`, and link previews, mention suggestions and sending are all derived from
 * it. Both ways of sending, text and media, pass through `handOver`, which wraps the actual send.
 * The remaining props form the send context, which goes whole to `useSendMessage`. State such as
 * the text's origin is set at mounting, which is why each conversation needs its own instance.
 */
import { type ComponentProps, useRef, useState } from 'react';
import { Platform, StyleSheet, type TextInputInstance } from 'react-native';
import { useCurrentUser_UNSAFE } from '@/account/signedIn';
import type { UserRecord } from '@/api/records/UserRecord';
import { Press } from '@/components/buttons/Press';
import { useArrivalGuard } from '@/components/buttons/useTapGuard';
import { ClearableTextInput, type ClearableTextInputHandle } from '@/components/fields/ClearableTextInput';
import { Octicons } from '@/components/glyphs/glyphSets';
import { getGenericAutocompleteMentionInfo, MAX_DIRECT_QUIB_TEXT_LENGTH } from '@/components/quibs/layout';
import { mentionRegexForAutocomplete } from '@/components/quibs/text/mentionPatterns';
import { useNoLineAboveTabs } from '@/components/screen/useNoLineAboveTabs';
import { hitSlop } from '@/components/theme/hitSlop';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { directQuibFontSize } from '@/components/theme/typeScale';
import { ClearOfToasts } from '@/components/toasts/ClearOfToasts';
import { useRootToast } from '@/components/toasts/useRootToast';
import { UserMentionAutocomplete } from '@/components/users/UserMentionAutocomplete';
import { Box } from '@/platform/Box';
import { useStableHandler } from '@/utilities/hooks';
import { DirectQuibReplyTo } from '../message/DirectQuibReplyTo';
import { DirectQuibsComposerEmbedPreviews } from './DirectQuibsComposerEmbedPreviews';
import { SendButton } from './SendButton';
import { useAttachMedia } from './useAttachMedia';
import { useComposerText } from './useComposerText';
import { getDirectQuibsComposerInstance, useLinkMetadata } from './useLinkMetadata';
import { type SendContext, useSendMessage } from './useSendMessage';

type ComposerProps = SendContext & {
  conversationName: string;
  /** The current members, including the viewer. */
  conversationParticipants: UserRecord[];
  intentText?: string;
  onInputBlur?: () => void;
};

/**
 * In milliseconds, as `performance.now()` counts.
 */
const doubleTapWindow = 500;
const tooLong = `Direct quibs can't be more than ${MAX_DIRECT_QUIB_TEXT_LENGTH} characters`;

const useMentions = (text: string, setText: (text: string) => void) => {
  const [selection, setSelection] = useState<{ start: number; end: number }>();
  // Worked out afresh on each render from the text and the caret, so there is no separate state to
  // keep in step.
  const mention = getGenericAutocompleteMentionInfo(text, selection, '@', mentionRegexForAutocomplete);
  const insert = ({ username }: UserRecord) => {
    if (!mention || !username) return;
    const upToCaret = `${text.slice(0, mention.replace.start)}${username} `;
    setText(upToCaret + text.slice(mention.replace.end));
    setSelection(undefined);
  };
  /** Until the caret moves or the text changes. */
  const close = () => setSelection(undefined);
  return { mentionText: mention?.text.toLowerCase(), insert, setSelection, close };
};

const ReplyCard = ({ replyTo, onDismissReplyTo }: Pick<SendContext, 'replyTo' | 'onDismissReplyTo'>) => {
  const { zun } = useCurrentUser_UNSAFE();
  // Without the sender's details there is no card, though the reply still goes along in the send
  // context.
  if (!replyTo?.senderContext) return null;
  return (
    <DirectQuibReplyTo
      directQuibMessageId={replyTo.messageId}
      directQuibMessage={replyTo.message}
      directQuibSender={replyTo.senderContext}
      directQuibMetadata={replyTo.metadata}
      directQuibTimestamp={replyTo.serverTimestamp}
      currentUserZun={zun}
      renderingInComposer
      renderingInSelfDirectQuib
      composerDismissReplyPress={onDismissReplyTo}
    />
  );
};

/** For a text that a link has written: a mini app can open one where people are tapping. */
const GuardedSendButton = (props: ComponentProps<typeof SendButton>) => (
  <SendButton {...props} guard={useArrivalGuard()} />
);

/** The bar at the foot of a conversation. Key it by the conversation. */
export const PlaintextDirectQuibComposer = ({
  conversationName,
  conversationParticipants,
  intentText,
  onInputBlur,
  ...context
}: ComposerProps) => {
  const { colors, atoms } = useTheme();
  const viewer = useCurrentUser_UNSAFE();
  const toast = useRootToast();
  const field = useRef<ClearableTextInputHandle>(null);
  const input = useRef<TextInputInstance>(null);
  const lastSent = useRef({ message: '', at: 0 });
  // Stays after sending, which clears the link's text.
  const [isFromLink] = useState(!!intentText);
  // The choice can't change while mounted; a different component type here would remount the
  // button.
  const Send = isFromLink ? GuardedSendButton : SendButton;
  useNoLineAboveTabs();

  // Leaves out the viewer, who is neither a recipient nor a suggestion for a mention.
  const recipients = conversationParticipants.filter(({ zun }) => zun !== viewer.zun);
  const recipientZuns = recipients.map(({ zun }) => zun);
  const { text, setText, replaceText, handOver } = useComposerText(context.conversationId, intentText);
  const { sendText, sendMedia } = useSendMessage(context, recipientZuns, text);
  const links = useLinkMetadata(text);
  const mentions = useMentions(text, setText);
  // A caption typed before picking media is given as the text, and `replaceText` lets the hook
  // write it back.
  const media = useAttachMedia({
    conversationName,
    normalizedText: text,
    keepCaption: replaceText,
    send: message => handOver(() => sendMedia(message)),
  });
  // Spaces alone become an empty string, which disables the button. The button's limit applies to
  // this trimmed text, the warning's to the raw text.
  const message = text.trim();

  const change = (next: string) => {
    setText(next);
    // The field accepts one character more than the limit, so that typing can get here and the
    // writer learns why the button is disabled. The fixed id identifies the warning as the same
    // toast on each further keystroke.
    if (next.length > MAX_DIRECT_QUIB_TEXT_LENGTH) toast.show(tooLong, { id: 'direct-quib-warn' });
  };
  const send = () => {
    const at = performance.now();
    // Drops the second tap of a double tap. If "ok" went at 1000 ms, another "ok" at 1300 is
    // ignored and one at 1600 is sent; different text goes at once. An ignored tap doesn't update
    // the time, so repeated tapping can't extend the window.
    if (message === lastSent.current.message && at - lastSent.current.at < doubleTapWindow) return;
    lastSent.current = { message, at };
    // The message and its metadata were captured by this render, so emptying the field first loses
    // nothing and its returned value isn't needed.
    void handOver(() => {
      void field.current?.getValueAndReset();
      return sendText({ message, metadata: links.sendable });
    });
    // In a browser, the button may have been reached by the keyboard.
    if (Platform.OS === 'web' && !input.current?.isFocused()) input.current?.focus();
  };
  // Stable, so that typing and sending re-render only the field and the send button.
  const attach = useStableHandler(() => {
    // Gives up the focus, and with it the keyboard, before the picker opens.
    input.current?.blur();
    void media.pick();
  });
  const mention = useStableHandler((user: UserRecord) => {
    mentions.insert(user);
    // Choosing a name can take the focus from the field, so it is given back shortly after the
    // insertion.
    setTimeout(() => input.current?.focus(), 50);
  });

  return (
    <Box style={[styles.bar, atoms.borderT, { backgroundColor: colors.bgAppStart }]}>
      <ClearOfToasts />
      {links.hasLinks && (
        <DirectQuibsComposerEmbedPreviews isLoading={links.isLoading} metadata={links.shown} />
      )}
      <UserMentionAutocomplete
        mentionText={mentions.mentionText}
        prioritizeZuns={recipientZuns}
        prefillUsers={recipients.filter(({ username }) => username)}
        onAutocompleteMention={mention}
      />
      <Box style={styles.row}>
        <Press
          accessibilityLabel="Add a photo or video"
          withHaptic
          hitSlop={hitSlop}
          onPress={attach}
          style={styles.slot}
        >
          <Octicons name="plus" size={26} color={colors.textAction} />
        </Press>
        <Box style={[styles.box, { backgroundColor: colors.bgInputElevated }]}>
          <ReplyCard replyTo={context.replyTo} onDismissReplyTo={context.onDismissReplyTo} />
          <ClearableTextInput
            ref={field}
            pasteInputRef={input}
            placeholder="Write a message"
            value={text}
            // Several unsent messages can come back at once, and Android would cut them.
            maxLength={Math.max(MAX_DIRECT_QUIB_TEXT_LENGTH + 1, text.length)}
            minHeight={fieldHeight}
            maxHeight={180}
            linkifyInstance={getDirectQuibsComposerInstance()}
            textStyle={styles.text}
            inputStyle={styles.input}
            onChangeText={change}
            onSelectionChange={({ nativeEvent }) => mentions.setSelection(nativeEvent.selection)}
            onKeyPress={({ nativeEvent }) => nativeEvent.key === 'Escape' && mentions.close()}
            onImagePaste={media.paste}
            onBlur={onInputBlur}
          />
        </Box>
        <Box style={styles.slot}>
          <Send
            diameter={30}
            disabled={!message || message.length > MAX_DIRECT_QUIB_TEXT_LENGTH}
            onPress={send}
          />
        </Box>
      </Box>
    </Box>
  );
};

/**
 * Read by the component only when it renders, but by the styles below at once, so it must stay
 * above them. The side slots share this height and the row aligns to its end, which keeps both
 * buttons level with the last line as the field grows.
 */
const fieldHeight = 38;

const styles = StyleSheet.create({
  // With the list of names in it, which shrinks.
  bar: { flexShrink: 1 },
  row: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    gap: sizes.s4,
    paddingHorizontal: sizes.s4,
    paddingVertical: sizes.s2,
  },
  slot: { height: fieldHeight, justifyContent: 'center' },
  box: { flex: 1, borderRadius: 20, overflow: 'hidden' },
  text: { fontSize: directQuibFontSize },
  input: { paddingHorizontal: sizes.s4, paddingVertical: sizes.s2 },
});
