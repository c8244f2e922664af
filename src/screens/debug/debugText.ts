/*
 * Turns arbitrary values into text that the debug screens can show or copy, without throwing on
 * odd input.
 */
import { stringifyError } from '@/errors/errors';

/** JSON of anything: route params and errors can hold cycles and big integers. */
export const toJson = (value: unknown, indent?: number) => {
  const ancestors: unknown[] = [];
  function replace(this: unknown, _: string, field: unknown) {
    if (typeof field === 'bigint') return String(field);
    if (typeof field !== 'object' || field === null) return field;
    // JSON.stringify calls this with the holder of the field as "this". Cutting the list back to
    // the holder drops finished siblings, so only true ancestors count. For [shared, shared], the
    // first object is pushed at index 1; at the second, the array is the holder, the length goes
    // back to 1, and the object isn't taken for a cycle. The root's holder is a wrapper that isn't
    // in the list, so the length becomes 0.
    ancestors.length = ancestors.indexOf(this) + 1;
    if (ancestors.includes(field)) return '[Circular]';
    ancestors.push(field);
    return field;
  }
  try {
    // Stringify returns undefined for undefined or a function, hence the fallback.
    return JSON.stringify(value, replace, indent) ?? 'null';
  } catch (error) {
    return JSON.stringify(`[Unreadable: ${stringifyError(error)}]`);
  }
};

/**
 * Null and undefined give a dash, while false stays readable as "false".
 */
export const debugValue = (value: unknown) =>
  value || value === '' || value === false ? String(value) : '–';

export const mask = (secret: string) => '•'.repeat(secret.length);
