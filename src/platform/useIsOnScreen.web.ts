import { type RefObject, useEffect, useState } from 'react';

/** Whether any of the view is scrolled into sight. */
export const useIsOnScreen = (view: RefObject<unknown>) => {
  const [isOnScreen, setIsOnScreen] = useState(false);
  useEffect(() => {
    const observer = new IntersectionObserver(entries => setIsOnScreen(!!entries.at(-1)?.isIntersecting));
    observer.observe(view.current as Element);
    return () => observer.disconnect();
  }, [view]);
  return isOnScreen;
};
