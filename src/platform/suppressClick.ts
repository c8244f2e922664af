/** No-op: on phones, a recognised gesture already cancels the press under it. */
export const suppressClick = () => {};
