/** The first item of each key. */
export const uniqueBy = <Item>(items: readonly Item[], keyOf: (item: Item, index: number) => unknown) => {
  const seen = new Set<unknown>();
  return items.filter((item, index) => {
    const key = keyOf(item, index);
    return !seen.has(key) && seen.add(key);
  });
};
