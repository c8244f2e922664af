import { createElement } from 'react';
import type { TextProps } from 'react-native';

/** A browser cuts only the end of a line, so the line runs backwards around a text that doesn't. */
export const cutAtStart = ({ style, children }: TextProps): TextProps | undefined => ({
  style: [{ writingDirection: 'rtl', textAlign: 'left' }, style],
  children: createElement('bdi', { dir: 'ltr' }, children),
});
