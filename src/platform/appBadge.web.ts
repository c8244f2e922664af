/** Only shown when the app is installed from the browser. */
export const setAppBadge = (count: number) => {
  if ('setAppBadge' in navigator) navigator.setAppBadge(count).catch(() => {});
};
