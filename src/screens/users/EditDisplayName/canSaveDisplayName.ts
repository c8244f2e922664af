/**
 * Limits a changed, non-empty display name by its UTF-8 bytes: 17 letters 'é' take 34 and are
 * refused.
 */
export const maxDisplayNameBytes = 32;

export const canSaveDisplayName = (text: string, current: string | undefined) =>
  text !== '' && text !== current && new TextEncoder().encode(text).length <= maxDisplayNameBytes;
