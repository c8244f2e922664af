/** No-ops on phones; see the web version. */
export const restartOtherTabs = () => {};
export const restartWithOtherTabs = () => {};
