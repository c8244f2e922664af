/*
 * Works out where the thread line runs in a quib's row, from the row's place in the thread and the
 * avatar's diameter. Each position maps to strokes, plus an elbow offset for angled rows. Two
 * lists sort the same positions into joined to the next row and indented, so a new position has to
 * be weighed in the switch and in both lists.
 */
import { defaultThumbnailDiameter } from '@/components/images/imageAddresses';
import { sizes } from '@/components/theme/sizes';

export type ThreadPosition =
  | 'start_and_end'
  | 'start'
  | 'middle'
  | 'end_continuous'
  | 'end_disconnected'
  | 'angled_continuous'
  | 'angled_continuous_with_show_more'
  | 'angled_end'
  | 'end_with_show_more'
  | 'middle_with_show_more'
  | 'create_quib_inline_replying_to'
  | 'top_root'
  | 'dashed';

/** A vertical stroke, placed in the quib's row; it ends at the given length or at the given bottom edge. */
type Stroke = { left: number; top: number } & ({ height: number } | { bottom: number });

export type ThreadLine = { strokes: Stroke[]; elbowLeft?: number };

const indent = sizes.s10;
const nothing: ThreadLine = { strokes: [] };

/** The geometry of a row's thread line, which runs through the centre of the avatar column. */
export const threadLine = (
  position: ThreadPosition | undefined,
  diameter = defaultThumbnailDiameter,
): ThreadLine => {
  const column = sizes.s3 + diameter / 2;
  // A stroke starts at the row's top in the avatar column unless told otherwise; its end is given
  // as a height or as a bottom offset.
  const line = (end: { height: number } | { bottom: number }, left = column, top = 0): ThreadLine => ({
    strokes: [{ left, top, ...end }],
  });

  switch (position) {
    case 'start':
    case 'end_with_show_more':
      return line({ bottom: 0 }, column, sizes.s4);
    case 'middle':
    case 'middle_with_show_more':
      return line({ bottom: 0 });
    case 'end_continuous':
    case 'end_disconnected':
      return line({ height: sizes.s4 });
    case 'angled_continuous':
    case 'angled_continuous_with_show_more':
      // The stroke moves left by the indent, and the elbow starts one unit further left still.
      return { ...line({ bottom: 0 }, column - indent), elbowLeft: column - indent - 1 };
    case 'angled_end':
      // The elbow continues from here.
      return { ...line({ height: sizes.s4 }, column - indent), elbowLeft: column - indent - 1 };
    case 'create_quib_inline_replying_to':
      // The negative bottom carries the stroke past the row's lower edge by s5.
      return line({ bottom: -sizes.s5 }, column, sizes.s4);
    case 'top_root':
      return line({ height: sizes.s9 }, sizes.s9);
    // Three dashes of length s1 start at s1, s1 + s2 and s1 + 2 * s2.
    case 'dashed':
      return {
        strokes: [0, 1, 2].map(dash => ({
          left: sizes.s9,
          top: sizes.s1 + dash * sizes.s2,
          height: sizes.s1,
        })),
      };
    // Reached by 'start_and_end' and by an undefined position.
    default:
      return nothing;
  }
};

const joinedToNext: readonly (ThreadPosition | undefined)[] = [
  'start',
  'middle',
  'angled_continuous',
  'create_quib_inline_replying_to',
  'top_root',
  'dashed',
];

/**
 * An undefined position isn't in the list, so it gets the border, as do the show-more positions.
 */
export const hasBottomBorder = (position: ThreadPosition | undefined) => !joinedToNext.includes(position);

const indented: readonly (ThreadPosition | undefined)[] = [
  'angled_continuous',
  'angled_continuous_with_show_more',
  'angled_end',
];

export const isIndented = (position: ThreadPosition | undefined) => indented.includes(position);
