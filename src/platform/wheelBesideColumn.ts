import { listAround } from './useScrollPhases.web';

/** Where to look for the list, as parts of the window's height: the second finds the one in a low sheet. */
const places = [0.5, 0.8];

/** What `scrollBy` would drop: a slow trackpad sends parts of a pixel. */
let remainder = 0;

/** Web only. In a wide window, the wheel beside the app's column scrolls the list that is in front. */
export const scrollFromBeside = (event: WheelEvent) => {
  const { target, ctrlKey, deltaX, deltaY } = event;
  const isBeside = target === document.body || target === document.documentElement;
  if (!isBeside || ctrlKey || Math.abs(deltaX) > Math.abs(deltaY)) return;
  const list = places
    .map(place => listAround(document.elementFromPoint(innerWidth / 2, innerHeight * place)))
    .find(found => found);
  // What watches the wheel in the list hears of it, and may refuse it.
  if (!list?.dispatchEvent(new WheelEvent('wheel', event))) return;
  const distance = Math.trunc(remainder + deltaY);
  remainder += deltaY - distance;
  list.scrollBy(0, distance);
};
