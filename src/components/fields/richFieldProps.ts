import type { ReactNode } from 'react';
import type { StyleProp, TextStyle } from 'react-native';
import type { LocalFile } from '@/platform/localFile';
import type { FieldProps } from './Field';

export type RichFieldProps = Omit<FieldProps, 'variant' | 'children' | 'multiline' | 'Input'> & {
  value: string;
  /** The value with colored spans. Only color may vary: in a browser it must line up with the plain text. */
  children: ReactNode;
  minHeight?: number;
  maxHeight?: number;
  textStyle?: StyleProp<TextStyle>;
  onImagePaste?: (paste: { pastedImageFile: LocalFile }) => void;
};
