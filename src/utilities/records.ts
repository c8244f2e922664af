import { replaceEqualDeep } from '@tanstack/react-query';

type Fields = Record<string, unknown>;

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** The source merged deeply into the target; lists are replaced whole, absent members are skipped. */
export const mergeExceptArrays = <Target extends object, Source extends object>(
  target: Target,
  source: Source,
): Target & Source => {
  const merged = { ...target } as Fields;
  for (const [name, value] of Object.entries(source)) {
    const held = merged[name];
    if (value !== undefined)
      merged[name] = isRecord(held) && isRecord(value) ? mergeExceptArrays(held, value) : value;
  }
  return merged as Target & Source;
};

/** Whether a merge would change anything, so that one that doesn't is skipped and redraws nothing. */
export const shouldUpdateCache = ({
  cache,
  updates,
}: {
  cache: object | null | undefined;
  updates: object;
}) =>
  !cache ||
  Object.entries(updates).some(([name, value]) => {
    const held = (cache as Fields)[name];
    return replaceEqualDeep(held, value) !== held;
  });
