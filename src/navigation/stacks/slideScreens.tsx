/** Phones have transitions of their own. */
export const slideScreens = undefined;
