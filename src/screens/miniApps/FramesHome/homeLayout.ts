export const columnsFor = (windowWidth: number) => (windowWidth < 375 ? 3 : 4);

/** The promo card gives way to an Explore tile once the favourites fill two rows. */
export const homeLayout = (favoriteCount: number, columns: number) => {
  if (favoriteCount === 0) return 'only-promo';
  return favoriteCount < 2 * columns ? 'promo-and-list' : 'only-list';
};
