/** Phones leave the screens beneath the one in front as they are. */
export const holdHiddenScreens = () => {};
