import { createWheelPull, pullDistance, pullThreshold } from './pull';

test('a pull has increasing resistance and a maximum distance', () => {
  expect(pullDistance(-20)).toBe(0);
  expect(pullDistance(10)).toBeGreaterThan(8);
  expect(pullDistance(110)).toBeGreaterThan(pullThreshold - 6);
  expect(pullDistance(2000)).toBeLessThanOrEqual(96);
});

test('a wheel refreshes only if the scroll began at the top', () => {
  const turn = createWheelPull();
  // The end of a scroll up that started further down.
  expect(turn(-100, false, 0)).toBe(0);
  expect(turn(-400, true, 50)).toBe(0);
  // A new scroll after a pause.
  expect(turn(-120, true, 1000)).toBe(pullThreshold / 2);
  expect(turn(-120, true, 1050)).toBe(pullThreshold);
  expect(turn(10, true, 1100)).toBe(0);
  expect(turn(-400, true, 1150)).toBe(0);
});
