/**
 * Line measurements from either `onLinesLaidOut` version; `line` counts from 1.
 */
export type LaidOutText = { lineCount: number; endsAtLineBreak: (line: number) => boolean };
