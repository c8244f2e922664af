/**
 * Decides whether a username is acceptable and which note to show for it. The limit is also
 * written out in the pattern, as one first character plus up to 15 more, and in the texts below,
 * so they have to change together.
 */
export const maxUsernameLength = 16;

const form = /^[a-z0-9][a-z0-9-]{0,15}$/;

// Without the test for line breaks a name followed by one would pass.
export const isUsernameValid = (name: string) => form.test(name) && !/[\r\n]/.test(name);

/**
 * A name without an answer yet is undefined and not one of these.
 */
export type Availability = 'available' | 'taken' | 'unreachable';

export type UsernameNote = { kind: 'hint' | 'error' | 'success' | 'taken'; text: string };

/** The hint under the field: the name's availability or validation error. */
export const describeUsername = (
  name: string,
  availability: Availability | undefined,
): UsernameNote | undefined => {
  // The name itself is judged before the lookup's answer, so "wren_lee" gets the error about its
  // characters even when it is available.
  if (!name) return { kind: 'hint', text: 'Up to 16 characters. It cannot be changed later.' };
  if (name.length > maxUsernameLength)
    return { kind: 'error', text: 'Username must be less than 16 characters.' };
  if (!isUsernameValid(name)) {
    return {
      kind: 'error',
      text: 'Username may only include letters, numbers and hyphens (-), and should not start with a hyphen',
    };
  }
  if (availability === 'available') return { kind: 'success', text: 'This username is available' };
  if (availability === 'taken') return { kind: 'taken', text: 'This username is not available' };
  if (availability === 'unreachable')
    return { kind: 'hint', text: 'Unable to check this username. Check your connection.' };
  return undefined;
};
