/*
 * Feeds `slideBar` successive scroll offsets, passing each result into the next call.
 */
import { slideBar } from './useTopBar';

it('hides the bar on scroll down and reveals it on scroll up', () => {
  const scrolls = [0, 30, 100, 400, 390, 300, 320, -10, 20, 0];
  let translateY = 0;
  const positions = scrolls.slice(1).map((to, index) => {
    translateY = slideBar(translateY, { from: scrolls[index] ?? 0, to });
    return translateY;
  });
  // From -48, scrolling from 400 to 390 gives -38; going on to 300 would give 52, which is capped
  // at 0.
  expect(positions).toEqual([-30, -48, -48, -38, 0, -20, 0, -30, 0]);
});
