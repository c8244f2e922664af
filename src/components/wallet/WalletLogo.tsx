/*
 * Draws the logo of a wallet as vector shapes. The type picks a drawing function from a record
 * that must have an entry for each WalletType, so a new type fails to compile until it has a mark.
 * The shared 100 by 100 view box scales each mark to the requested size.
 */
import type { ReactNode } from 'react';
import { View } from 'react-native';
import Svg, { Circle, Path, Rect } from 'react-native-svg';
import type { WalletType } from '@/wallet/adapter';

const arc = { fill: 'none', strokeWidth: 11 };

/** On a 100 by 100 grid, in each wallet's own colours. */
const marks: Record<WalletType, () => ReactNode> = {
  // The transform applies from right to left: it moves the point (52.5, 50) to the origin, shrinks
  // by 0.7, then moves the origin to the circle's centre. The tip at (95, 38.5) lands at (79.75,
  // 41.95).
  brimlark: () => (
    <>
      <Circle cx={50} cy={50} r={50} fill="#7C65C1" />
      <Path
        transform="translate(50 50) scale(0.7) translate(-52.5 -50)"
        fill="#FFFFFF"
        d="M12 49C30 53.5 50.5 53 52.5 36A16.5 16.5 0 0 1 85 33.5L95 38.5 85.3 43C86 66 72 83 51 83 30 83 16 69 12 49Z"
      />
    </>
  ),
  coinbase: () => (
    <>
      <Circle cx={50} cy={50} r={50} fill="#0052FF" />
      <Circle cx={50} cy={50} r={32} fill="#FFFFFF" />
      <Rect x={39} y={39} width={22} height={22} rx={3} fill="#0052FF" />
    </>
  ),
  // Three quarter circles around the same centre, (26, 74). Their radii of 44, 33 and 22 differ by
  // 11, the stroke width in arc, so the bands touch without a gap.
  rainbow: () => (
    <>
      <Circle cx={50} cy={50} r={50} fill="#174299" />
      <Path {...arc} stroke="#FF4000" d="M26 30a44 44 0 0 1 44 44" />
      <Path {...arc} stroke="#FFD500" d="M26 41a33 33 0 0 1 33 33" />
      <Path {...arc} stroke="#00AAFF" d="M26 52a22 22 0 0 1 22 22" />
    </>
  ),
};

/** Decorative unless it is given a label. */
export const WalletLogo = ({ type, size, label }: { type: WalletType; size: number; label?: string }) => (
  <View role={label ? 'img' : undefined} aria-label={label} aria-hidden={!label}>
    <Svg width={size} height={size} viewBox="0 0 100 100">
      {marks[type]()}
    </Svg>
  </View>
);
