import type { LaidOutText } from './LaidOutText';

/**
 * Browsers don't report a text's lines, so they are counted from its height; a clamped text always ends in an
 * ellipsis. The height comes straight from a resize observer, because `onLayout` forces another layout to measure it.
 */
export const onLinesLaidOut = (report: (text: LaidOutText) => void) => {
  let observer: ResizeObserver | undefined;
  const countLines: ResizeObserverCallback = entries => {
    for (const { target, contentRect } of entries) {
      const lineHeight = Number.parseFloat(getComputedStyle(target).lineHeight);
      report({ lineCount: Math.round(contentRect.height / lineHeight), endsAtLineBreak: () => false });
    }
  };
  return {
    ref: (element: unknown) => {
      observer?.disconnect();
      if (!(element instanceof Element)) return;
      observer ??= new ResizeObserver(countLines);
      observer.observe(element);
    },
  };
};
