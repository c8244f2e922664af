import type { LayoutChangeEvent } from 'react-native';
import type { LaidOutText } from './LaidOutText';

/** Browsers don't tell the lines of a text, but its height does; a text they cut always gets their mark. */
export const onLinesLaidOut = (report: (text: LaidOutText) => void) => ({
  onLayout: ({ nativeEvent }: LayoutChangeEvent) => {
    const element = (nativeEvent as unknown as { target?: HTMLElement }).target;
    if (!element) return;
    const lineHeight = Number.parseFloat(getComputedStyle(element).lineHeight);
    report({ lineCount: Math.round(nativeEvent.layout.height / lineHeight), endsAtLineBreak: () => false });
  },
});
