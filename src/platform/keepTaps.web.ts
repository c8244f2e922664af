/**
 * Props for a text with small buttons around it, in a row that can be pressed. On touch screens, browsers move a tap to
 * the nearest element that listens for clicks. A row doesn't count while a button in it is near, but its text does.
 */
export const keepTaps: object = { onClick: () => {} };
