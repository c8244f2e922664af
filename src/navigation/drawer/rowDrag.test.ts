/*
 * Checks the drag arithmetic for five rows, both during a drag and after the drop.
 */
import { dragBy, drop, offsetAt } from './rowDrag';

const row = { rowHeight: 40, count: 5 };
const offsets = (drag: ReturnType<typeof dragBy>) =>
  [0, 1, 2, 3, 4].map(position => offsetAt(drag, position));

// From row 1, a distance of 90 is 2.25 rows of 40, which rounds to 2: the target is 3 and the drop
// settles at 80.
test.each([
  ['stays within half a row', 2, 19, 2, [0, 0, 19, 0, 0], 0],
  ['moves down and the rows below make room', 1, 90, 3, [0, 90, -40, -40, 0], 80],
  ['moves up', 3, -70, 1, [0, 40, 40, -70, 0], -80],
  ['stops at the last place', 3, 500, 4, [0, 0, 0, 40, -40], 40],
  ['stops at the first place', 1, -500, 0, [40, -40, 0, 0, 0], -40],
])('a dragged row %s', (_, from, distance, to, moved, dropped) => {
  const drag = dragBy(distance, { ...row, from });
  expect(drag.to).toBe(to);
  expect(offsets(drag)).toEqual(moved);
  expect(offsetAt(drop(drag), from)).toBe(dropped);
});
