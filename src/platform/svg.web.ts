import { type ComponentType, createElement, type PropsWithChildren } from 'react';
import type { ColorValue } from 'react-native';

type Paint = {
  fill?: ColorValue;
  stroke?: ColorValue;
  strokeWidth?: number;
  strokeLinecap?: 'round';
  strokeLinejoin?: 'round';
};

type Canvas = PropsWithChildren<{ width: number; height: number; viewBox: string; 'aria-hidden'?: boolean }>;

/**
 * Plain DOM elements for icons that feed rows render by the hundred: the SVG library wraps each shape in a class
 * component and translates its props on every render. Only props that need no translation are allowed.
 */
const element = <Props>(name: string) => name as unknown as ComponentType<Props & Paint>;

/** An icon stays within its box, and every clip adds to the cost of each frame. */
export const Svg = (props: Canvas & Paint) => createElement('svg', { overflow: 'visible', ...props });
export const Path = element<{ d: string }>('path');
export const Circle = element<{ cx: number; cy: number; r: number }>('circle');
