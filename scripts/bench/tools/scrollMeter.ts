/** Measures in the page what scrolling a list of quibs costs (see `addPageScript`). */
export const createScrollMeter = () => {
  const findRows = (list: HTMLElement) => {
    const buttons = [...list.querySelectorAll<HTMLElement>('[aria-label="Like"], [aria-label="Unlike"]')];
    let rows = buttons[0];
    while (rows && !buttons.every(button => rows?.contains(button))) rows = rows.parentElement ?? undefined;
    return [...(rows?.children ?? [])].map(row => row.getBoundingClientRect()).filter(({ height }) => height);
  };

  // The browser keeps scrolling while the main thread is busy, and can get ahead of the rendered rows.
  let blank = { time: 0, points: 0 };
  let last = { at: 0, offset: 0 };
  const onScroll = ({ target }: Event) => {
    if (!(target instanceof HTMLElement) || target.scrollHeight <= target.clientHeight) return;
    const rows = findRows(target);
    if (!rows.length) return;
    const { top, bottom, height } = target.getBoundingClientRect();
    const below = bottom - Math.max(...rows.map(row => row.bottom));
    const above = target.scrollTop > height ? Math.min(...rows.map(row => row.top)) - top : 0;
    const points = Math.min(height, Math.max(0, below, above));
    const now = { at: performance.now(), offset: target.scrollTop };
    const distance = Math.abs(now.offset - last.offset) || 1;
    blank.time += (now.at - last.at) * Math.min(1, points / distance);
    blank.points = Math.max(blank.points, points);
    last = now;
  };
  addEventListener('scroll', onScroll, true);

  // Persisting the cache costs its serialisation: the calls that return the JSON of an entry or a page.
  let persisted = { characters: 0, time: 0 };
  const { stringify } = JSON;
  JSON.stringify = (...parameters: unknown[]) => {
    const startedAt = performance.now();
    const text = stringify(...(parameters as Parameters<typeof stringify>));
    if (/^\{"(queryKey|result)":/.test(text)) {
      persisted.characters += text.length;
      persisted.time += performance.now() - startedAt;
    }
    return text;
  };

  return {
    isAtTop: () => last.offset <= 0,
    /** Returns the costs since the previous call. */
    takeCosts: () => {
      const costs = { blank, persisted };
      blank = { time: 0, points: 0 };
      last.at = performance.now();
      persisted = { characters: 0, time: 0 };
      return costs;
    },
  };
};

declare global {
  interface Window {
    scrollMeter: ReturnType<typeof createScrollMeter>;
  }
}
