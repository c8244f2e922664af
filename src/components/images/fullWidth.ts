/**
 * The width of a box with an aspect ratio and a height limit. Where the limit applies, phones would otherwise narrow the
 * box to keep its aspect ratio.
 */
export const fullWidth = { width: '100%', minWidth: '100%' } as const;
