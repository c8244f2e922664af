import { StyleSheet, type TextProps, type TextStyle } from 'react-native';
import { unstable_createElement as createElement } from 'react-native-web';
import { clippedLine } from './clipped';

type LabelProps = Pick<TextProps, 'style'> & { numberOfLines?: 1; children: string };

/** What `Box` is to a view: a text without touch handling, measuring, nested texts or a direction of its own. */
export const Label = ({ style, numberOfLines, children }: LabelProps) =>
  createElement('div', { style: [styles.label$raw, numberOfLines && styles.oneLine, style], children });

const styles = StyleSheet.create({
  label$raw: { boxSizing: 'border-box', fontFamily: 'System', position: 'relative' } as TextStyle,
  oneLine: {
    minWidth: 0,
    ...clippedLine,
    textOverflow: 'ellipsis',
    whiteSpace: 'nowrap',
  } as unknown as TextStyle,
});
