/*
 * Builds the muted line that says what a reply answers. With a known parent author it names them
 * with a link to their profile, or quotes the parent's text instead; without one it shows a fixed
 * text for a URL parent and nothing for any other. The flags only change the words around that
 * middle part.
 */
import { StyleSheet } from 'react-native';
import { QuibClickType, useTrackQuibClick } from '@/analytics/quibTracking';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { Text2 } from '@/components/text/Text2';
import { TextWithPress } from '@/components/text/TextWithPress';
import { sizes } from '@/components/theme/sizes';
import { useTheme } from '@/components/theme/ThemeProvider';
import { usePush } from '@/routing/useNavigationMethods';
import { useUserLinkHelpers } from '@/state/UserLinkHelpers';
import { cutText } from '@/utilities/text';
import { resolveUsername } from '@/utilities/userNames';

const maxParentTextLength = 29;

/**
 * The 3 stands for the dots, so a text is cut only if that makes it shorter: 32 characters stay
 * whole, while 33 are cut to 29 plus "...". A missing or empty text becomes "you".
 */
export const shortenParentText = (text: string | undefined) => {
  if (!text) return 'you';
  return text.length > maxParentTextLength + 3 ? `${cutText(text, maxParentTextLength)}...` : text;
};

/** The "replying to" line above a reply. */
export const QuibReplyingTo = ({
  quib: { parentAuthor, parentSource },
  omitReplyingToPostfix = false,
  prefixReplyingToWithYou = false,
  showQuibText = false,
  parentQuibText,
}: {
  quib: QuibRecord;
  omitReplyingToPostfix?: boolean;
  prefixReplyingToWithYou?: boolean;
  showQuibText?: boolean;
  parentQuibText?: string;
}) => {
  const { atoms } = useTheme();
  const push = usePush();
  const trackQuibClick = useTrackQuibClick();
  const { shouldLinkToUser } = useUserLinkHelpers();

  // Returning here is fine for the hooks, because they have all been called above.
  if (!parentAuthor) {
    return parentSource?.type === 'url' ? (
      <Text2 size="sm" color="muted" style={styles.line}>
        Replying to external content
      </Text2>
    ) : null;
  }

  const { zun, username } = parentAuthor;
  // The check comes first, so a tap that leads nowhere isn't tracked as a click.
  const openAuthor = () => {
    if (!shouldLinkToUser({ zun })) return;
    trackQuibClick({ type: QuibClickType.Mention });
    push('User', { zun, username });
  };
  // With both the prefix and the ending, this reads "Replying to you and NAME in the
  // conversation". Flags that are off yield `false`, which React renders as nothing.
  return (
    <Text2 size="sm" color="muted" numberOfLines={1} style={styles.line}>
      Replying to {prefixReplyingToWithYou && 'you and '}
      {showQuibText ? (
        shortenParentText(parentQuibText)
      ) : (
        <TextWithPress style={atoms.colorLink} onPress={openAuthor}>
          {resolveUsername(parentAuthor)}
        </TextWithPress>
      )}
      {!omitReplyingToPostfix && ' in the conversation'}
    </Text2>
  );
};

const styles = StyleSheet.create({ line: { marginBottom: sizes.s1 } });
