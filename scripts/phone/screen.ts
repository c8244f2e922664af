import { setTimeout as wait } from 'node:timers/promises';
import { now, skipSecond } from './native/runtime';
import { hasProblems } from './problems';
import { allViews, fire, isScreen, isText, rootViews, screenSize, textOf, type View } from './views';

const isHidden = (view: View) =>
  view.props.display === 'none' ||
  (isScreen(view) && (view.props['aria-hidden'] === true || view.props.activityState === 0));

/** A stack shows its last screen, and a pager a single page. */
const visibleChildren = ({ name, props, children }: View) => {
  if (name === 'RNSScreenStack') return children.slice(-1);
  if (name === 'RNCViewPager') return children.filter((_, page) => page === (props.initialPage ?? 0));
  return children.filter(child => !isHidden(child));
};

export const visibleViews = () => allViews(rootViews, visibleChildren);

const labelOf = ({ props }: View) => props.accessibilityLabel ?? props.placeholder;

/** What can be read on the view below its header, and the labels of icons and fields. */
export const wordsOn = (view: View): string[] => {
  if (view.name === 'RNSScreenStackHeaderConfig') return [];
  if (isText(view)) return [textOf(view)].filter(text => /\w/.test(text));
  const words = visibleChildren(view).flatMap(wordsOn);
  return words.length || !labelOf(view) ? words : [`<${labelOf(view)}>`];
};

/** Whether something in view is still being loaded. The lists below the fold load when they are scrolled to. */
export const isLoading = () =>
  visibleViews().some(view => /^Loading/.test(String(labelOf(view))) && view.frame.y < screenSize.height);

const patience = 60_000;

/** Waits for a condition, for up to a minute of the phone's time, unless something goes wrong. */
export const until = async <Result>(goal: string, condition: () => Result): Promise<NonNullable<Result>> => {
  const giveUpAt = now() + patience;
  for (;;) {
    const result = condition();
    if (result) return result;
    if (now() > giveUpAt || hasProblems()) {
      const words = rootViews.flatMap(wordsOn).join(' · ');
      throw new Error(`Waited in vain for ${goal}. The screen says: ${words.slice(0, 1000) || 'nothing'}`);
    }
    await wait(10);
  }
};

const says = (view: View, text: string | RegExp) => {
  const own = isText(view) ? textOf(view) : String(labelOf(view) ?? '');
  return typeof text === 'string' ? own === text : text.test(own);
};

export const see = (text: string | RegExp) =>
  until(`"${text}"`, () => visibleViews().findLast(view => says(view, text)));

const isPressable = ({ fiber, props }: View) =>
  fiber.memoizedProps?.onClick !== undefined &&
  (props.accessibilityState as { disabled?: boolean } | undefined)?.disabled !== true;

/** The innermost pressable view around a text or label, the one in front if there are several. */
const findButton = (text: string | RegExp, views = rootViews, around?: View): View | undefined => {
  for (const view of views.toReversed()) {
    const button = isPressable(view) ? view : around;
    const found = findButton(text, visibleChildren(view), button) ?? (says(view, text) ? button : undefined);
    if (found) return found;
  }
};

export const press = async (text: string | RegExp) => {
  const button = await until(`a button "${text}"`, () => findButton(text));
  skipSecond();
  fire(button, 'topClick');
};

let changes = 0;

export const type = async (text: string) => {
  const isField = ({ name }: View) => /TextInput/.test(name);
  const field = await until('a text field', () => visibleViews().findLast(isField));
  fire(field, 'topFocus');
  fire(field, 'topChange', { text, eventCount: ++changes });
};
