/** How many of its own heights away from its end a list asks for more. Feeds are scrolled fast: they ask early. */
export const feedOnEndReachedThreshold = 1;
export const onEndReachedThreshold = 0.35;
