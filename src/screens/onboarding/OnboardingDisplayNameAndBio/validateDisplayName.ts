export const maxDisplayNameLength = 32;

export const validateDisplayName = (text: string) => {
  const { length } = text.trim();
  return length > 0 && length <= maxDisplayNameLength;
};
