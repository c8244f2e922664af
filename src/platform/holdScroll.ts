/** Phones stop scrolling by themselves once another gesture is active. */
export const holdScroll = () => () => {};
