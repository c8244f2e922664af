/**
 * Distance from the end, in viewport heights, at which a list loads more. Feeds scroll fast, so they load
 * earlier.
 */
export const feedOnEndReachedThreshold = 1;
export const onEndReachedThreshold = 0.35;
