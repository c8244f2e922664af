/** A web page can only open the mail app with a new draft. */
export const openMailApp = async (): Promise<boolean> => {
  window.location.assign('mailto:');
  return true;
};
