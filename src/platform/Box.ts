/*
 * A plain View, narrowed to style and children.
 */
import type { ComponentType } from 'react';
import { View, type ViewProps } from 'react-native';

export const Box: ComponentType<Pick<ViewProps, 'style' | 'children'>> = View;
