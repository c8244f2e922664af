/*
 * Plays the native side of React Native's renderer. React builds trees of `View` through
 * `nativeFabricUIManager`, and `completeRoot` passes a finished one to `show`, which makes it the
 * current `rootViews`, lays it out and greets new screens. Events go the other way: `fire` hands
 * them to the handler that React registered, and before that they go nowhere. The rest of the
 * program reads the screen from `rootViews`, so it sees only completed trees.
 */
import { phone, toPhone } from './engine';
import { nativeModule, nothing } from './native/module';

type Props = Record<string, unknown>;
type Frame = { x: number; y: number; width: number; height: number };

/** React's own record of a rendered element. */
export type Fiber = { memoizedProps: Props | null; return: Fiber | null };

/** A native view. React never changes one: it makes a copy, which shares the frame. */
export class View {
  constructor(
    readonly tag: number,
    readonly name: string,
    readonly props: Props,
    readonly fiber: Fiber,
    readonly children: View[] = [],
    readonly frame: Frame = { x: 0, y: 0, width: 0, height: 0 },
  ) {}

  copy({ props = {}, children = this.children }: { props?: Props; children?: View[] }) {
    // A prop that is set to null or undefined is removed: `{ flex: 1 }` copied with `{ flex: null
    // }` has no `flex`.
    const all = Object.entries({ ...this.props, ...props }).filter(([, value]) => value != null);
    // The list of children is copied, so appending to the copy leaves the old view alone. The
    // frame is the same object, so a view that React still holds from an earlier tree measures
    // correctly.
    return new View(this.tag, this.name, Object.fromEntries(all), this.fiber, [...children], this.frame);
  }
}

export const screenSize = { width: 390, height: 844 };
const window = { x: 0, y: 0, ...screenSize };
export const safeArea = { insets: { top: 47, left: 0, right: 0, bottom: 34 }, frame: window };

/**
 * Replaced as a whole by `show`. Importers see the new value, as it is a live binding.
 */
export let rootViews: View[] = [];
let emit: (fiber: Fiber, type: string, event: object) => void = nothing;

const discretePriority = 2;
const defaultPriority = 32;
let priority = defaultPriority;

/** Tells React of an event, as a native view would. */
export const fire = ({ fiber, tag }: View, type: string, event: object = {}) => {
  // React asks for the priority while it handles the event, so it is set before `emit` and put
  // back after. A "topClick" gets 2, and a "topLayout" 32.
  priority = /Layout|Scroll|Appear|Insets/.test(type) ? defaultPriority : discretePriority;
  emit(fiber, type, toPhone({ ...event, target: tag }));
  priority = defaultPriority;
};

/** On iOS, a modal is a view of another kind. */
export const isScreen = ({ name }: View) => name === 'RNSScreen' || name === 'RNSModalScreen';

export const isText = ({ name }: View) => name === 'RCTText';

/**
 * Only raw text holds characters. Everything above joins what its children say, with nothing in
 * between.
 */
export const textOf = ({ name, props, children }: View): string =>
  name === 'RCTRawText' ? String(props.text) : children.map(textOf).join('');

/**
 * Turns a style's size into a number: "50%" of 390 is 195. Anything else, such as "auto", gives
 * undefined, so that callers can fall back with `??`.
 */
const lengthOf = (value: unknown, whole = 0) => {
  if (typeof value === 'string' && value.endsWith('%')) return (whole * Number.parseFloat(value)) / 100;
  return typeof value === 'number' ? value : undefined;
};

const isFloating = ({ props }: View) => props.position === 'absolute';

/** The height that a view has whatever it contains, if any. */
const fixedHeight = (view: View, available: number | undefined) => {
  const { height, flex, flexGrow, top, bottom, display } = view.props;
  if (display === 'none') return 0;
  const isStretched = isFloating(view)
    ? top !== undefined && bottom !== undefined
    : Number(flex ?? flexGrow) > 0;
  // A height of its own comes first, then the available one if the view stretches. Undefined means
  // that the content decides.
  return lengthOf(height, available) ?? (isStretched ? available : undefined);
};

const resize = (view: View, frame: Frame) => {
  // Has to be compared before the frame is overwritten in place. Without this check, a layout
  // event that leads to a render would cause the next event, without end.
  const hasChanged = Object.entries(frame).some(([key, value]) => view.frame[key as keyof Frame] !== value);
  Object.assign(view.frame, frame);
  if (hasChanged && view.props.onLayout) setTimeout(() => fire(view, 'topLayout', { layout: frame }));
};

/**
 * A crude layout, enough for lists to render their rows: boxes stack from top to bottom, or share the width of a row,
 * and have the sizes that they name.
 */
const layOut = (view: View, { x, y, width: availableWidth }: Frame, availableHeight?: number) => {
  const { props, children } = view;
  const width = lengthOf(props.width, availableWidth) ?? availableWidth;
  const height = fixedHeight(view, availableHeight);
  // Floating and hidden children take no share of a row's width.
  const columns = String(props.flexDirection).startsWith('row')
    ? children.filter(child => !isFloating(child) && child.props.display !== 'none')
    : [];
  // A line is 20 high and a character 8 wide: 100 characters in a width of 390 need 800 / 390,
  // rounded up to 3 lines, so 60.
  let contentHeight = isText(view) ? 20 * Math.ceil((8 * textOf(view).length) / width) : 0;
  for (const child of isText(view) ? [] : children) {
    const column = columns.indexOf(child);
    const top = column >= 0 || isFloating(child) ? 0 : contentHeight;
    // Three columns in 390 get 130 each, and the second starts at 130. A floating child has the
    // index -1, so it starts at the view's corner with the full width.
    const columnWidth = column >= 0 ? width / columns.length : width;
    const frame = { x: x + Math.max(0, column) * columnWidth, y: y + top, width: columnWidth, height: 0 };
    // A child may stretch over what its earlier siblings leave: below 100 of 844, that is 744.
    // Without a height of its own, the view has none to offer.
    layOut(child, frame, height && Math.max(0, height - top));
    // Reads the frame that the call above has just set. The maximum makes a row as high as its
    // tallest column.
    if (!isFloating(child)) contentHeight = Math.max(contentHeight, top + child.frame.height);
  }
  // Comes after the children, because their heights may decide this one. A fixed height wins over
  // the content, and `minHeight` is the lower limit of both.
  resize(view, { x, y, width, height: Math.max(height ?? contentHeight, lengthOf(props.minHeight) ?? 0) });
};

/** The views and all below them, in order. */
export const allViews = (
  views = rootViews,
  childrenOf = (view: View) => view.children,
  found: View[] = [],
) => {
  for (const view of views) {
    // A view comes before those inside it, and later siblings come last, so a search from the end
    // finds what is in front.
    found.push(view);
    allViews(childrenOf(view), childrenOf, found);
  }
  return found;
};

/** What native views say of themselves once they are on screen. */
const appearance: [type: string, event?: object][] = [['topWillAppear'], ['topAppear']];
const greetings: Record<string, typeof appearance> = {
  RNCSafeAreaProvider: [['topInsetsChange', safeArea]],
  RNSScreen: appearance,
  RNSModalScreen: appearance,
};
/**
 * Holds tags and not views, because a copy is a new object with the same tag. Each screen is
 * greeted once, however often React renders it.
 */
const greeted = new Set<number>();

const show = (views: View[]) => {
  // Must come first, as `allViews` below starts from it.
  rootViews = views;
  for (const view of views) layOut(view, window, window.height);
  for (const view of allViews()) {
    if (!(view.name in greetings) || greeted.has(view.tag)) continue;
    greeted.add(view.tag);
    // Waits for a later turn, so that React has finished its commit when the events arrive.
    setTimeout(() => {
      for (const [type, event] of greetings[view.name] ?? []) fire(view, type, event);
    });
  }
};

type Done = (...numbers: number[]) => void;
const measure = ({ frame: { x, y, width, height } }: View, done: Done) => done(0, 0, width, height, x, y);
const measureInWindow = ({ frame: { x, y, width, height } }: View, done: Done) => done(x, y, width, height);
/**
 * Both frames are relative to the window, so their difference is the position inside the other
 * view: 100 and 40 give 60. The third argument is never called.
 */
const measureLayout = ({ frame }: View, relativeTo: View, _: Done, done: Done) =>
  done(frame.x - relativeTo.frame.x, frame.y - relativeTo.frame.y, frame.width, frame.height);
const getBoundingClientRect = ({ frame: { x, y, width, height } }: View) => [x, y, width, height];

phone.nativeFabricUIManager = nativeModule('nativeFabricUIManager', {
  createNode: (tag: number, name: string, _: number, props: Props | null, fiber: Fiber) =>
    new View(tag, name, props ?? {}, fiber),
  cloneNode: (view: View) => view.copy({}),
  // Without a list, the copy has no children, whereas `cloneNode` keeps them.
  cloneNodeWithNewChildren: (view: View, children: View[] = []) => view.copy({ children }),
  cloneNodeWithNewProps: (view: View, props: Props) => view.copy({ props }),
  // Takes either the props alone, which empties the children, or the children followed by the
  // props.
  cloneNodeWithNewChildrenAndProps: (view: View, ...rest: [Props] | [View[], Props]) =>
    view.copy(rest.length === 1 ? { children: [], props: rest[0] } : { children: rest[0], props: rest[1] }),
  appendChild: (view: View, child: View) => void view.children.push(child),
  createChildSet: () => new Set(),
  appendChildToSet: (views: Set<View>, view: View) => void views.add(view),
  completeRoot: (_: number, views: Set<View>) => show([...views]),
  registerEventHandler: (handler: typeof emit) => {
    emit = handler;
  },
  measure,
  measureInWindow,
  measureLayout,
  getBoundingClientRect,
  configureNextLayoutAnimation: nothing,
  dispatchCommand: nothing,
  sendAccessibilityEvent: nothing,
  setIsJSResponder: nothing,
  setNativeProps: nothing,
  suspendOnActiveViewTransition: nothing,
  // Finds only views of the tree that was completed last.
  findShadowNodeByTag_DEPRECATED: (tag: number) => allViews().find(view => view.tag === tag),
  unstable_DefaultEventPriority: defaultPriority,
  unstable_DiscreteEventPriority: discretePriority,
  unstable_ContinuousEventPriority: 8,
  unstable_IdleEventPriority: 268435456,
  unstable_getCurrentEventPriority: () => priority,
});

/** Events bubble along these. */
const getParentNode = ({ tag }: View) =>
  allViews().find(({ children }) => children.some(child => child.tag === tag))?.fiber;

export const domModule = {
  getParentNode,
  setNativeProps: nothing,
  // The root's frame stays at zero, so positions measured against it are those in the window.
  linkRootNode: (tag: number, fiber: Fiber) => new View(tag, 'Root', {}, fiber, rootViews),
  measure,
  measureInWindow,
  measureLayout,
  getBoundingClientRect,
  getTextContent: textOf,
};
