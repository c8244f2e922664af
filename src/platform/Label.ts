/*
 * A plain Text, limited to one string child.
 */
import type { ComponentType } from 'react';
import { Text, type TextProps } from 'react-native';

export const Label: ComponentType<Pick<TextProps, 'style'> & { numberOfLines?: 1; children: string }> = Text;
