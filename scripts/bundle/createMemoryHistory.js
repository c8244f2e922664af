const library = require('../../node_modules/@react-navigation/native/lib/module/createMemoryHistory.js');
const { countStepsBack, findEntry } = require('../../src/routing/browserEntries');
const { navigationContainer } = require('../../src/routing/navigationActions');

/**
 * The navigation's link to the browser's history. When screens close, the library looks for the last entry with the
 * address of the screen in front. All screens share one address here, so this looks for the entry by its depth.
 */
exports.createMemoryHistory = () => {
  const history = library.createMemoryHistory();
  const go = history.go.bind(history);
  let distance;

  const backIndex = () => {
    const entries = Array.from({ length: history.index + 1 }, (_, index) =>
      countStepsBack(history.get(index).state),
    );
    distance = findEntry(countStepsBack(navigationContainer.getRootState()), entries) - history.index;
    // The library then calls `go` at once, with the number of closed screens. It may only have to stay.
    return -1;
  };
  const goThere = count => {
    const steps = distance ?? count;
    distance = undefined;
    return go(steps);
  };
  return Object.assign(history, { backIndex, go: goThere });
};
