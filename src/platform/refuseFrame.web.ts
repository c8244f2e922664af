/**
 * Returns whether another page shows the app in a frame, and says so there. Such a page, a mini app's included, could
 * cover the app and have people press what they don't see.
 */
export const refuseFrame = () => {
  if (window.top === window) return false;
  document.body.textContent = 'Brimlark only opens in a window of its own.';
  return true;
};
