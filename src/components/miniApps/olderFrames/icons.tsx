/*
 * Small glyphs for frames and their transactions, drawn as line paths or taken from Octicons.
 */
import { type GlyphProps, Octicons } from '@/components/glyphs/glyphSets';
import { type DrawingProps, LineDrawing } from '@/components/glyphs/LineDrawing';
import { useTheme } from '@/components/theme/ThemeProvider';
import { Path } from '@/platform/svg';

/** A card with a picture area above four buttons. */
export const FrameSmallIcon = (props: DrawingProps) => (
  <LineDrawing {...props} strokeWidth={1.75}>
    <Path d="M5 4h14a2 2 0 0 1 2 2v8a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2V6a2 2 0 0 1 2-2zM3.5 20h2M8.5 20h2M13.5 20h2M18.5 20h2" />
  </LineDrawing>
);

/**
 * Takes no props: size and stroke are fixed, and the color is read from the theme on each render,
 * so it follows a theme change.
 */
export const FrameTransacationFlagIcon = () => (
  <LineDrawing size={18} color={useTheme().colors.textFaint} strokeWidth={2}>
    <Path d="M4 22V4c5-3 10 3 16 0v11c-6 3-11-3-16 0" />
  </LineDrawing>
);

/**
 * Size and color are left to the caller through props.
 */
export const TransactionSuccessIcon = (props: GlyphProps) => <Octicons name="check-circle-fill" {...props} />;

export const WalletErrorIcon = (props: GlyphProps) => <Octicons name="x-circle-fill" {...props} />;
