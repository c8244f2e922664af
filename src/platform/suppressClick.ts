/** No-op: on phones, a recognised gesture already cancels the press under it. */
export const suppressClick = () => {};

/** No props: on phones, a press whose finger slips off scrolls the list instead. */
export const clickedInPlace: object = {};
