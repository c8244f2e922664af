const library = require('../../node_modules/@react-navigation/native/lib/module/createMemoryHistory.js');

/**
 * The browser history of the navigation. When several screens close at once, the library goes back to the last entry
 * with the new screen's address. All screens share one, so that closed screens would stay in the history. Without a
 * match it goes back by the number of closed screens.
 */
export const createMemoryHistory = () =>
  Object.assign(library.createMemoryHistory(), { backIndex: () => -1 });
