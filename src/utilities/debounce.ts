/** Runs the first call at once. If more follow, runs the last of them once `wait` has passed without a call. */
export const debounce = <Args extends unknown[]>(run: (...args: Args) => void, wait: number) => {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const cancel = () => {
    clearTimeout(timer);
    timer = undefined;
  };
  const call = (...args: Args) => {
    const isFirst = timer === undefined;
    cancel();
    timer = setTimeout(() => {
      timer = undefined;
      if (!isFirst) run(...args);
    }, wait);
    if (isFirst) run(...args);
  };
  return { call, cancel };
};
