import type { ComponentProps } from 'react';
import type { Text } from 'react-native';
import type { LaidOutText } from './LaidOutText';

/** Reports a text's lines each time it has been laid out. */
export const onLinesLaidOut = (
  report: (text: LaidOutText) => void,
): Pick<ComponentProps<typeof Text>, 'onTextLayout' | 'onLayout'> => ({
  onTextLayout: ({ nativeEvent: { lines } }) =>
    report({ lineCount: lines.length, endsAtLineBreak: line => !!lines[line - 1]?.text.endsWith('\n') }),
});
