/** In UTF-8, as the backend counts. A field can take as many characters, since none is shorter than a byte. */
export const maxDisplayNameBytes = 32;

/** What is wrong with a display name that the backend would refuse for its length. */
export const displayNameError = (name: string) =>
  new TextEncoder().encode(name).length > maxDisplayNameBytes
    ? 'This name is too long. Emoji, accented and non-Latin letters take up more room.'
    : undefined;
