/*
 * Splits the typed value into segments with linkifyText on each render and hands them to RichField
 * as children, plain ones as bare strings and the others in link-colored text. The plain value
 * goes along beside them, for a field that shows the two in separate layers. No text is stored
 * here: the caller owns the value and passes it back after a change.
 */
import { Text as PlatformText, StyleSheet } from 'react-native';
import type { LinkFinder } from '@/components/quibs/text/linkFinder';
import { linkifyText } from '@/components/quibs/text/linkifyText';
import { useTheme } from '@/components/theme/ThemeProvider';
import { RichField } from './RichField';
import type { RichFieldProps } from './richFieldProps';

export type LinkifiedTextareaProps = Omit<RichFieldProps, 'children' | 'value'> & {
  value?: string;
  userMentions?: readonly string[];
  channelMentions?: readonly string[];
  linkifyInstance?: LinkFinder;
};

/** The text in the field must stay exactly what was typed. */
const verbatim = {
  skipVellomireLinkTruncate: true,
  skipURLTruncates: true,
  textChangeAllowed: false,
  treatImageUrlsAsLinks: true,
};

/** A multi-line input that colors its links and mentions, and reports pasted images. */
export const LinkifiedTextarea = ({
  value = '',
  userMentions = [],
  channelMentions = [],
  linkifyInstance,
  inputStyle,
  textStyle,
  ...props
}: LinkifiedTextareaProps) => {
  const { atoms } = useTheme();
  // The shown texts, joined in order, must equal `value`. The children are the field's text on
  // phones and lie beneath the textarea in a browser, so a shortened link would alter the input or
  // shift the colors off their letters.
  const { segments } = linkifyText({
    text: value,
    mentions: userMentions,
    channelMentions,
    options: { ...verbatim, linkifyInstance },
  });
  // The typing defaults come before the spread and can be overridden; the value and the merged
  // styles come after it.
  return (
    <RichField
      autoCapitalize="sentences"
      autoCorrect
      spellCheck
      {...props}
      value={value}
      inputStyle={[styles.input, inputStyle]}
      textStyle={[atoms.textLg, textStyle]}
    >
      {segments.map(({ kind, shown }, index) =>
        kind === 'plain' ? (
          shown
        ) : (
          // biome-ignore lint/suspicious/noArrayIndexKey: segments have no other identity
          <PlatformText key={index} style={atoms.colorLink}>
            {shown}
          </PlatformText>
        ),
      )}
    </RichField>
  );
};

const styles = StyleSheet.create({ input: { paddingHorizontal: 0, paddingVertical: 0 } });
