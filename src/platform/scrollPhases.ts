/**
 * Carries a list's vertical offset to optional callbacks for a drag's start and momentum's end.
 */
export type ScrollEvent = { contentOffset: { y: number } };

export type ScrollPhases = {
  onBeginDrag?: (event: ScrollEvent) => void;
  onMomentumEnd?: (event: ScrollEvent) => void;
};
