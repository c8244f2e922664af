/** Shown by browsers that installed the app as one of its own. */
export const setAppBadge = (count: number) => {
  if ('setAppBadge' in navigator) navigator.setAppBadge(count).catch(() => {});
};
