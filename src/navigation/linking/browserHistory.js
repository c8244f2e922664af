// Makes a browser's Back button lead through the app's screens. Metro puts it in place of a module of the navigation
// library (see metro.config.js).
const library = require('../../../node_modules/@react-navigation/native/lib/module/createMemoryHistory.js');
const { findEntry, placeOf } = require('@/routing/browserEntries');
const { navigationContainer } = require('@/routing/navigationActions');
const { sleep } = require('@/utilities/scheduling');

const maxAttempts = 5;
/** In milliseconds: long enough for the browser to carry out the presses of Back that it has queued. */
const restTime = 50;
const maxTravelTime = 1000;
let hasStarted = false;

/**
 * A reloaded app begins at its first screen again, but the browser keeps the entries of those that were open. Each would
 * cost a press of Back that does nothing.
 */
const returnToFirstEntry = async () => {
  const { navigation, location } = window;
  const first = navigation?.entries().find(({ sameDocument, url }) => sameDocument && url === location.href);
  if (first) await Promise.race([navigation.traverseTo(first.key).finished, sleep(maxTravelTime)]);
};

/**
 * The navigation's link to the browser's history. When screens close, the library looks for the last entry with the
 * address of the screen in front. All screens share one address here, so this looks for the entry by its depth.
 */
exports.createMemoryHistory = () => {
  const history = library.createMemoryHistory();
  const { push, replace } = history;
  const go = history.go.bind(history);
  const listen = history.listen.bind(history);
  let isClosing = false;
  let write = replace;
  /** How often the app itself is moving through the history, and the end of it. */
  let moves = 0;
  let lastMove = Promise.resolve();

  /** Presses of Back that come at the same time lead `go` astray, so it may take several attempts. */
  const travelTo = async index => {
    for (let attempt = 1; ; attempt++) {
      try {
        return await go(index - history.index);
      } catch (error) {
        if (attempt === maxAttempts) throw error;
        await sleep(restTime);
      }
    }
  };

  const enqueue = move => {
    moves += 1;
    const moving = lastMove.then(move).finally(() => {
      moves -= 1;
    });
    lastMove = moving.catch(() => {});
    return moving;
  };

  const close = async () => {
    const entries = Array.from({ length: history.index + 1 }, (_, index) =>
      placeOf(history.get(index).state),
    );
    const { index, isNew } = findEntry(placeOf(navigationContainer.getRootState()), entries);
    await travelTo(index);
    // The library now replaces the entry with the screen in front.
    if (isNew) write = push;
  };

  // Not again after a sign-out: that would cancel a reload that has just begun.
  if (!hasStarted) void enqueue(returnToFirstEntry);
  hasStarted = true;

  return Object.assign(history, {
    backIndex: () => {
      // The library then calls `go` at once, with the number of closed screens.
      isClosing = true;
      return -1;
    },
    go: count => {
      const target = history.index + count;
      // The app refused a press of Back, and returns. Interrupting the next press would abort the page's requests.
      const move = isClosing ? close : () => sleep(restTime).then(() => travelTo(target));
      isClosing = false;
      return enqueue(move);
    },
    replace: entry => {
      const writeOnce = write;
      write = replace;
      writeOnce(entry);
    },
    listen: listener => listen(() => moves || listener()),
  });
};
