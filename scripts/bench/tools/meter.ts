type Fiber = {
  tag: number;
  flags: number;
  type: { render?: object };
  child: Fiber | null;
  sibling: Fiber | null;
  alternate: Fiber | null;
};

declare const scheduler: { postTask: (task: () => void, options: { priority: string }) => Promise<void> };

/** An element, by a part of its text, its whole accessibility label or a CSS selector. */
export type Target = { text: string } | { label: string } | { selector: string };

export type RenderCounts = { mounts: number; rerenders: number };

/** The half of the measuring tools that runs in the page (see `addPageScript`). */
export const createMeter = () => {
  let firstQuibAt = 0;
  const watchForQuib = () => {
    if (document.querySelector('[aria-label="Like"], [aria-label="Unlike"]')) firstQuibAt = performance.now();
    else requestAnimationFrame(watchForQuib);
  };
  requestAnimationFrame(watchForQuib);

  const select = (selector: string) => [...document.querySelectorAll(selector)];
  const find = (target: Target) => {
    if ('selector' in target) return select(target.selector);
    if ('label' in target) return select(`[aria-label="${CSS.escape(target.label)}"]`);
    return select('[dir="auto"]').filter(({ textContent }) => textContent.includes(target.text));
  };
  const isOnScreen = (element: Element) => {
    const { top, bottom, left, right } = element.getBoundingClientRect();
    const isInViewport = bottom > 0 && top < innerHeight && right > 0 && left < innerWidth;
    return isInViewport && element.checkVisibility({ opacityProperty: true, visibilityProperty: true });
  };

  let shownAfter = Promise.resolve(0);
  const startTimer = (target: Target) => {
    const shownBefore = new Set(find(target).filter(isOnScreen));
    const armedAt = performance.now();
    let inputAt: number | undefined;
    // The meter's own search of the page, in every frame, is not the app's time.
    let searchTime = 0;
    const listening = new AbortController();
    // Not the event's own time: the browser's debugger stamps a touch, then renders a frame before delivering it.
    const onInput = () => {
      if (inputAt === undefined) searchTime = 0;
      inputAt ??= performance.now();
    };
    shownAfter = new Promise(resolve => {
      const stop = () => {
        resolve(performance.now() - (inputAt ?? armedAt) - searchTime);
        listening.abort();
      };
      const check = () => {
        const startedAt = performance.now();
        const found = find(target).filter(element => !shownBefore.has(element));
        searchTime += performance.now() - startedAt;
        if (!found.some(isOnScreen)) {
          requestAnimationFrame(check);
          return;
        }
        // Runs once this frame is painted. A timeout would wait behind the app's next tasks.
        void scheduler.postTask(stop, { priority: 'user-blocking' });
        // The browser may begin the next frame first.
        requestAnimationFrame(stop);
      };
      // Until something happens there is nothing to find, and an input would have to wait for the search.
      const changes = new MutationObserver(() => startChecking());
      let isChecking = false;
      const startChecking = () => {
        changes.disconnect();
        if (!isChecking) requestAnimationFrame(check);
        isChecking = true;
      };
      changes.observe(document, { subtree: true, childList: true, attributes: true, characterData: true });
      for (const type of ['pointerover', 'pointerdown', 'click', 'keydown', 'input']) {
        addEventListener(type, onInput, { capture: true, signal: listening.signal });
        addEventListener(type, startChecking, { capture: true, signal: listening.signal });
      }
    });
  };

  // React's tags for function, class, forwardRef and memo components, and its flag for "did render".
  const componentTags = [0, 1, 11, 15];
  const performedWork = 1;
  let renders: Map<object, RenderCounts> | undefined;
  const countRenders = (fiber: Fiber) => {
    if (componentTags.includes(fiber.tag) && fiber.flags & performedWork) {
      const component = fiber.type.render ?? fiber.type;
      const counts = renders?.get(component) ?? { mounts: 0, rerenders: 0 };
      counts[fiber.alternate ? 'rerenders' : 'mounts'] += 1;
      renders?.set(component, counts);
    }
    // A subtree that the commit skipped keeps its old fibers, with stale flags.
    if (fiber.child === fiber.alternate?.child) return;
    for (let child = fiber.child; child; child = child.sibling) countRenders(child);
  };
  // React reports every commit to the DevTools hook, in production builds too.
  Object.assign(window, {
    __REACT_DEVTOOLS_GLOBAL_HOOK__: {
      supportsFiber: true,
      inject: () => 1,
      onCommitFiberUnmount: () => {},
      onCommitFiberRoot: (_: number, { current }: { current: Fiber }) => renders && countRenders(current),
    },
  });

  const recorded = { components: [] as object[], counts: [] as RenderCounts[] };

  return {
    getFirstQuibAt: () => firstQuibAt,
    startTimer,
    readTimer: () => shownAfter,
    startRecording: () => {
      renders = new Map();
    },
    stopRecording: () => {
      recorded.components = [...(renders?.keys() ?? [])];
      recorded.counts = [...(renders?.values() ?? [])];
      renders = undefined;
    },
    recorded,
  };
};

declare global {
  interface Window {
    meter: ReturnType<typeof createMeter>;
  }
}
