/** A page can only have the mail app begin a letter. */
export const openMailApp = async (): Promise<boolean> => {
  window.location.assign('mailto:');
  return true;
};
