/*
 * Shows one stored draft as a row with two press areas: the summary reopens the draft in the
 * composer, the trash icon deletes it. The summary is built from the draft's own data, except for
 * the reply line, which looks up the parent quib to name its author. Deleting runs as an async
 * action, whose busy state drives the icon's colour and the button's loading state.
 */
import { StyleSheet, View } from 'react-native';
import { useDiscardDraftQuib } from '@/api/composer/drafts';
import type { DraftQuibstorm } from '@/api/records/DraftQuibstorm';
import { Press } from '@/components/buttons/Press';
import { Octicons } from '@/components/glyphs/glyphSets';
import { CommentFillIcon } from '@/components/quibs/header/icons';
import { Text2 } from '@/components/text/Text2';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { useToast } from '@/components/toasts/useToast';
import { trackError } from '@/errors/trackError';
import { useAsyncAction } from '@/errors/useAsyncAction';
import { createQuibParamsWithIntent } from '@/routing/routeParameters';
import { useNavigate } from '@/routing/useNavigationMethods';
import { resolveUsername } from '@/utilities/userNames';
import { useParentQuib } from '../useParentQuib';

/**
 * A component of its own, so that the parent lookup runs just for drafts that are replies; a hook
 * can't be called conditionally inside the row.
 */
const ReplyLine = ({ hash }: { hash: string }) => {
  const { colors } = useTheme();
  // Undefined while the parent isn't available, in which case the line says "Reply" without a
  // name.
  const author = useParentQuib(hash).parentQuib?.author;
  return (
    <View style={styles.reply}>
      <CommentFillIcon size={12} color={colors.textMuted} />
      <Text2 size="sm" color="muted">
        {author ? `Replying to ${resolveUsername(author)}` : 'Reply'}
      </Text2>
    </View>
  );
};

export const Draft = ({ draft, isLast }: { draft: DraftQuibstorm; isLast: boolean }) => {
  const { draftId, quibs, channelKey, parent } = draft;
  const { colors, atoms } = useTheme();
  const navigate = useNavigate();
  const toast = useToast();
  const discardDraft = useDiscardDraftQuib();
  // The action is keyed by the draft's id, so its state belongs to this draft rather than to a
  // position in the list.
  const discard = useAsyncAction(() => discardDraft({ draftId }), {
    key: draftId,
    // The row is still there after a failed deletion, so the user is told to try again.
    onError: error => {
      toast.show('Failed, please try again', { type: 'danger' });
      trackError(error);
    },
  });

  // Rebuilds the composer's parameters from the draft. Quibs stored without embeds get an empty
  // list, and just the text and embeds of each quib are handed over. The draft's id goes along to
  // tie the composer to this stored draft.
  const open = () =>
    navigate(
      'CreateQuib',
      createQuibParamsWithIntent({
        draftQuibs: quibs.map(({ text, embeds = [] }) => ({ text, embeds })),
        channelKey,
        activeDraftId: draftId,
        parentQuibHash: parent?.hash,
      }),
    );
  // The first quib with more than whitespace stands for the whole draft: texts of "  " and "gm"
  // show "gm". If all are blank this is undefined, and the press area needs the spoken label below
  // because it may have no text to read out.
  const text = quibs.find(quib => quib.text.trim())?.text;
  return (
    <View style={[styles.row, !isLast && atoms.borderB]}>
      <Press
        accessibilityLabel={text ? undefined : 'Draft without text'}
        onPress={open}
        style={styles.summary}
      >
        {parent && <ReplyLine hash={parent.hash} />}
        <Text2 numberOfLines={2}>{text}</Text2>
        {!!channelKey && (
          <Text2 size="sm" color="muted">
            /{channelKey}
          </Text2>
        )}
      </Press>
      <Press
        accessibilityLabel="Delete draft"
        loading={discard.isBusy}
        onPress={discard.run}
        style={styles.trash}
      >
        <Octicons name="trash" size={18} color={discard.isBusy ? colors.textFaint : colors.textMuted} />
      </Press>
    </View>
  );
};

/**
 * The summary takes the width left over by the fixed trash area, and its minimum height keeps a
 * draft without text easy to press.
 */
const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center' },
  summary: {
    flex: 1,
    minHeight: 64,
    justifyContent: 'center',
    gap: 2,
    paddingLeft: sizes.s4,
    paddingVertical: sizes.s3,
  },
  reply: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  trash: { width: 56, height: 56, alignItems: 'center', justifyContent: 'center' },
});
