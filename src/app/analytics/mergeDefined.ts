type Fields = Record<string, unknown>;

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

/** The updates laid over the base, nested records too; an update without value leaves what the base holds. */
export const mergeDefined = <Base extends object, Updates extends object>(
  base: Base,
  updates: Updates,
): Base & Updates => {
  const merged: Fields = { ...(base as Fields) };
  for (const [name, value] of Object.entries(updates)) {
    if (value === undefined) continue;
    const held = merged[name];
    merged[name] = isRecord(held) && isRecord(value) ? mergeDefined(held, value) : value;
  }
  return merged as Base & Updates;
};
