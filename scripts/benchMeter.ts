/**
 * Measures, inside the page, when the first quib shows, how much of a list stays blank while
 * scrolling, what turning records into JSON costs, and how long a press takes to show. Listeners
 * and a replaced `JSON.stringify` add to shared totals, which `takeCosts` hands out and starts
 * anew. Rows are counted through the hook that React calls on each commit, but only once
 * `pressLike` has found what type a row has.
 */
type Fiber = {
  tag: number;
  flags: number;
  type: unknown;
  child: Fiber | null;
  sibling: Fiber | null;
  return: Fiber | null;
  alternate: Fiber | null;
};

/** Measures in the page, where it is sent as text: it uses nothing from outside. */
export const createMeter = () => {
  const find = (selector: string) => [...document.querySelectorAll<HTMLElement>(selector)];
  const findLikeButtons = () => find('[aria-label="Like"], [aria-label="Unlike"]');
  // Keeps 100 points away from both edges: with an `innerHeight` of 844, the element must lie
  // between 100 and 744.
  const isInSight = (element: Element) => {
    const { top, bottom, height } = element.getBoundingClientRect();
    return height > 0 && top > 100 && bottom < innerHeight - 100;
  };

  let firstQuibAt = 0;
  const onFrame = () => {
    if (findLikeButtons().length) firstQuibAt = performance.now();
    else requestAnimationFrame(onFrame);
  };
  requestAnimationFrame(onFrame);

  // Climbs from the first like button to the closest element that holds them all. Its children are
  // the rows, and those without height are left out.
  const findRows = (list: HTMLElement) => {
    const buttons = findLikeButtons().filter(button => list.contains(button));
    let rows = buttons[0];
    while (rows && !buttons.every(button => rows?.contains(button))) rows = rows.parentElement ?? undefined;
    return [...(rows?.children ?? [])].map(row => row.getBoundingClientRect()).filter(({ height }) => height);
  };

  // A browser scrolls on while the page is busy, perhaps to where no rows are drawn yet.
  let empty = { time: 0, points: 0 };
  let last = { at: 0, place: 0 };
  const onScroll = ({ target }: Event) => {
    if (!(target instanceof HTMLElement) || target.scrollHeight <= target.clientHeight) return;
    const rows = findRows(target);
    if (!rows.length) return;
    const { top, bottom, height } = target.getBoundingClientRect();
    const below = bottom - Math.max(...rows.map(row => row.bottom));
    const above = target.scrollTop > height ? Math.min(...rows.map(row => row.top)) - top : 0;
    const points = Math.min(height, Math.max(0, below, above));
    const now = { at: performance.now(), place: target.scrollTop };
    const way = Math.abs(now.place - last.place) || 1;
    // Time counts by the share of the way that was blank: 200 blank points after scrolling 800 in
    // 100 ms add 25 ms. `way` is at least 1, so this never divides by zero.
    empty.time += (now.at - last.at) * Math.min(1, points / way);
    empty.points = Math.max(empty.points, points);
    last = now;
  };
  // Scroll events of elements don't bubble, so only capturing them here notices every list.
  addEventListener('scroll', onScroll, true);

  // Turning records into texts is what the persisted copy costs the page; only keys are made into texts like them.
  let copied = { characters: 0, time: 0 };
  const { stringify } = JSON;
  JSON.stringify = (...parameters: unknown[]) => {
    const startedAt = performance.now();
    const text = stringify(...(parameters as Parameters<typeof stringify>));
    // `stringify` returns undefined for a value such as a function, hence the `?.`.
    if (typeof parameters[1] === 'function' && text?.startsWith('{')) {
      copied.characters += text.length;
      copied.time += performance.now() - startedAt;
    }
    return text;
  };

  // React tells developer tools of every commit, in production too.
  const rememberedComponent = 15;
  const hasRun = 1;
  let rowType: unknown;
  let drawnRows = 0;
  // Walks the tree that was just committed. A fiber that is new has no alternate, so its children
  // are always visited.
  const countDrawnRows = (fiber: Fiber) => {
    if (fiber.type === rowType && fiber.flags & hasRun) drawnRows += 1;
    // What a commit leaves alone keeps its children.
    if (fiber.child === fiber.alternate?.child) return;
    for (let child = fiber.child; child; child = child.sibling) countDrawnRows(child);
  };
  // React looks for this hook when it starts, so it must be in place before the app's scripts run.
  Object.assign(window, {
    __REACT_DEVTOOLS_GLOBAL_HOOK__: {
      supportsFiber: true,
      inject: () => 1,
      onCommitFiberUnmount: () => {},
      onCommitFiberRoot: (_: number, { current }: { current: Fiber }) => rowType && countDrawnRows(current),
    },
  });
  // React keeps an element's fiber under a key with a random ending, so the key is found by its
  // start. From there this climbs to the closest remembered component.
  const findRowType = (element: HTMLElement) => {
    const key = Object.keys(element).find(name => name.startsWith('__reactFiber$'));
    let fiber = (element as unknown as Record<string, Fiber | null>)[key ?? ''];
    while (fiber && fiber.tag !== rememberedComponent) fiber = fiber.return;
    return fiber?.type;
  };

  /** Milliseconds from a press until the frame that shows its effect is painted. */
  const press = (element: HTMLElement, isShown: () => boolean) =>
    new Promise<number>(resolve => {
      const pressedAt = performance.now();
      const look = () => {
        // Frame callbacks run before the frame is painted, so the timeout moves the end of the
        // measurement past the painting.
        if (isShown()) setTimeout(() => resolve(performance.now() - pressedAt));
        else requestAnimationFrame(look);
      };
      element.click();
      requestAnimationFrame(look);
    });

  return {
    getFirstQuibAt: () => firstQuibAt,
    isAtTop: () => {
      let list: HTMLElement | null | undefined = findLikeButtons().find(isInSight);
      while (list && list.scrollHeight <= list.clientHeight + 100) list = list.parentElement;
      return !list?.scrollTop;
    },
    /** Since the last time. */
    takeCosts: () => {
      // The totals are replaced, not set to zero, so the returned ones stay as they are. Resetting
      // `last.at` keeps the time before this call out of the next costs.
      const costs = { empty, copied };
      empty = { time: 0, points: 0 };
      last.at = performance.now();
      copied = { characters: 0, time: 0 };
      return costs;
    },
    pressLike: async () => {
      const button = findLikeButtons().find(isInSight);
      if (!button) throw new Error('No quib is in sight');
      const label = button.ariaLabel;
      // The type must be known and the count at zero before the press, or its commits would be
      // missed or added to earlier ones.
      rowType = findRowType(button);
      drawnRows = 0;
      const time = await press(button, () => button.ariaLabel !== label);
      return { time, drawnRows };
    },
    openThread: () => {
      const texts = find('[dir="auto"]').filter(isInSight);
      const [tapped] = texts.sort((a, b) => b.textContent.length - a.textContent.length);
      if (!tapped) throw new Error('No quib is in sight');
      // The list may still hold the tapped text, so the thread counts as open once more elements
      // show that text than before.
      const sameText = () =>
        find('[dir="auto"]').filter(({ textContent }) => textContent === tapped.textContent);
      const { length } = sameText();
      return press(tapped, () => sameText().length > length);
    },
  };
};

declare global {
  interface Window {
    meter: ReturnType<typeof createMeter>;
  }
}
