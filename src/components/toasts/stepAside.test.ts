import { type Area, stepAside } from './stepAside';

const across = (top: number, bottom: number): Area => ({ left: 0, right: 390, top, bottom });

const replyBar = across(700, 760);
const composeButton = { left: 320, right: 376, top: 690, bottom: 746 };
const sendButton = across(740, 788);

const toast = { left: 100, right: 290, top: 706, bottom: 746 };
const longToast = { ...toast, left: 16, right: 374 };

test.each<[string, Area, Area[], Area | undefined]>([
  ['beside a button', toast, [composeButton], undefined],
  ['over a button', longToast, [composeButton], composeButton],
  ['over a bar', toast, [replyBar], replyBar],
  ['that touches a bar', toast, [across(746, 800)], across(746, 800)],
  ['far below a bar', toast, [across(0, 50)], undefined],
  ['over a bar, with no room below the next', toast, [across(640, 680), replyBar], across(640, 680)],
  ['over a bar, with room below the next', toast, [across(560, 600), replyBar], replyBar],
  ['over a sheet with a button', toast, [sendButton, across(300, 844)], across(300, 844)],
  ['over a button in a sheet as tall as the screen', toast, [sendButton, across(40, 844)], sendButton],
])('a toast %s moves just above what it would cover', (_, toasts, areas, obstacle) => {
  expect(stepAside('bottom', toasts, areas, 50)).toBe(obstacle ? obstacle.top - 12 - toasts.bottom : 0);
});

test('a toast at the top moves below what it would cover', () => {
  const atTop = { ...toast, top: 50, bottom: 90 };
  expect(stepAside('top', atTop, [across(0, 88), sendButton], 746)).toBe(88 + 12 - 50);
  expect(stepAside('top', atTop, [across(40, 844)], 746)).toBe(0);
});
