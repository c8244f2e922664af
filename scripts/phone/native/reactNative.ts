// React Native's own modules.
import { phone, toPhone } from '../engine';
import { noteProblem } from '../problems';
import { domModule, safeArea, screenSize } from '../views';
import { nothing } from './module';
import { emitToJavaScript, now } from './runtime';

export type Platform = 'android' | 'ios';

const scale = 3;
/**
 * Screen sizes are in points and these in physical pixels: at a scale of 3, a width of 100 points
 * becomes 300 pixels.
 */
const pixels = {
  width: scale * screenSize.width,
  height: scale * screenSize.height,
  scale,
  fontScale: 1,
};

/** What React Native and its libraries look for and can do without. */
const absent = Object.fromEntries(
  [
    'BlobModule',
    'EXDevLauncher',
    'ExpoGo',
    'DevLoadingView',
    'RedBox',
    'FrameRateLogger',
    'PlatformLocalStorage',
    'AsyncLocalStorage',
    'AsyncSQLiteDBStorage',
    'RNC_AsyncSQLiteDBStorage',
  ].map(name => [name, null]),
);

/**
 * The `null` entries in `absent` differ from leaving a name out: `moduleRegistry` returns `null`
 * for them, but an object whose members all fail for a name it doesn't know. The feature flags
 * claim to have any key yet hold no value, so reading one gives `undefined` instead of such a
 * failing member.
 */
const shared = {
  ...absent,
  /** Every flag has its default. */
  NativeReactNativeFeatureFlagsCxx: new Proxy({}, { has: () => true }),
  NativeMicrotasksCxx: { queueMicrotask: (run: () => void) => queueMicrotask(run) },
  NativeIdleCallbacksCxx: {
    // Uses the phone's own timer, because `cancelIdleCallback` clears the returned id with the
    // phone's `clearTimeout`. The deadline always has 50 ms left, so work that checks it isn't put
    // off.
    requestIdleCallback: (run: (deadline: object) => void) =>
      phone.setTimeout(() => run({ didTimeout: false, timeRemaining: () => 50 })),
    cancelIdleCallback: (id: number) => phone.clearTimeout(id),
  },
  NativePerformanceCxx: { now },
  NativeDOMCxx: domModule,
  DeviceInfo: {
    getConstants: () => ({
      Dimensions: { windowPhysicalPixels: pixels, screenPhysicalPixels: pixels },
    }),
  },
  SourceCode: { getConstants: () => ({ scriptURL: 'file:///app/index.bundle' }) },
  ExceptionsManager: {
    // Notes the error instead of throwing it; `stack` arrives as data rather than text, hence the
    // JSON.
    reportException: ({ message, stack }: { message: string; stack: unknown }) =>
      noteProblem('Uncaught error', Object.assign(new Error(message), { stack: JSON.stringify(stack) })),
  },
  AppState: {
    getConstants: () => ({ initialAppState: 'active' }),
    getCurrentAppState: (done: (state: object) => void) => done({ app_state: 'active' }),
  },
  StatusBarManager: {
    // Has to agree with `getHeight` below, as both answer the same question.
    getConstants: () => ({ HEIGHT: 47 }),
    getHeight: (done: (size: object) => void) => done({ height: 47 }),
    setStyle: nothing,
    setHidden: nothing,
    setColor: nothing,
    setTranslucent: nothing,
  },
  Appearance: { getColorScheme: () => 'light', setColorScheme: nothing },
  I18nManager: { getConstants: () => ({ isRTL: false, doLeftAndRightSwapInRTL: true }) },
  KeyboardController: {
    preload: nothing,
    setInputMode: nothing,
    setDefaultMode: nothing,
    viewPositionInWindow: async () => ({ x: 0, y: 0, ...screenSize }),
  },
  RNGestureHandlerModule: {
    installUIRuntimeBindings: () => true,
    createGestureHandler: nothing,
    attachGestureHandler: nothing,
    setGestureHandlerConfig: nothing,
    configureRelations: nothing,
    dropGestureHandler: nothing,
    flushOperations: nothing,
  },
  RNCSafeAreaContext: { getConstants: () => ({ initialWindowMetrics: safeArea }) },
};

type Answer = (answer: unknown) => void;
/**
 * Answers before the call returns; serves the accessibility questions of both platforms.
 */
const no = (done: Answer) => done(false);

/**
 * Reading the link doesn't use it up: it stays until `clearInitialURL` or until another one
 * replaces it.
 */
let lastLink: string | null = null;

/** Has the app find the link once it is launched. */
export const leaveLink = (url: string) => {
  lastLink = url;
};

/** Hands the running app a link. */
export const openLink = (url: string) => {
  // Stores the link as well as sending the event, so `getLinkingURL` agrees with what the app was
  // just told.
  leaveLink(url);
  emitToJavaScript('url', toPhone({ url }));
};

export const leftLink = {
  getLinkingURL: () => lastLink,
  clearInitialURL: () => {
    lastLink = null;
  },
};

/** Animations end at once. */
const animated = {
  startAnimatingNode: (
    _id: number,
    _tag: number,
    config: { toValue?: number; iterations?: number },
    done: Answer,
  ) => {
    // An animation with -1 iterations loops forever, so it never reports an end. Any other one
    // reports its target value from a timer, after the caller's own code has finished.
    if (config.iterations !== -1) setTimeout(done, 0, toPhone({ finished: true, value: config.toValue }));
  },
  // Always 0, since the setters below do nothing. The next member is listed as `undefined` so that
  // `nativeModule` returns just that; left out, it would look like a function that exists and then
  // fail when called.
  getValue: (_: number, done: Answer) => done(0),
  queueAndExecuteBatchedOperations: undefined,
  ...Object.fromEntries(
    [
      'startOperationBatch',
      'finishOperationBatch',
      'createAnimatedNode',
      'updateAnimatedNodeConfig',
      'connectAnimatedNodes',
      'disconnectAnimatedNodes',
      'connectAnimatedNodeToView',
      'disconnectAnimatedNodeFromView',
      'restoreDefaultValues',
      'dropAnimatedNode',
      'setAnimatedNodeValue',
      'setAnimatedNodeOffset',
      'addAnimatedEventToView',
      'removeAnimatedEventFromView',
      'startListeningToAnimatedNodeValue',
      'stopListeningToAnimatedNodeValue',
      'stopAnimation',
    ].map(name => [name, nothing]),
  ),
};

/**
 * `animated` appears here and in `ios` under different names, because each platform looks it up by
 * its own.
 */
const android = {
  PlatformConstants: {
    getConstants: () => ({ reactNativeVersion: { major: 0, minor: 88 }, Version: 35, Model: 'Phone' }),
  },
  NativeAnimatedModule: animated,
  AccessibilityInfo: {
    isReduceMotionEnabled: no,
    isTouchExplorationEnabled: no,
    isAccessibilityServiceEnabled: no,
    announceForAccessibility: nothing,
  },
  IntentAndroid: { canOpenURL: async () => true },
  DialogManagerAndroid: {
    // `showAlert` answers with `buttonClicked` and -1, which must stay equal to the constants
    // given here for the app to see the positive button pressed.
    getConstants: () => ({
      buttonClicked: 'buttonClicked',
      dismissed: 'dismissed',
      buttonPositive: -1,
      buttonNegative: -2,
    }),
    /** Says yes. */
    showAlert: (_config: object, _fail: Answer, done: (action: string, button: number) => void) =>
      void setTimeout(done, 0, 'buttonClicked', -1),
  },
};

type IosAlert = { buttons: object[]; cancelButtonKey?: string };

const ios = {
  PlatformConstants: {
    getConstants: () => ({
      reactNativeVersion: { major: 0, minor: 88 },
      osVersion: '16.4',
      interfaceIdiom: 'phone',
    }),
  },
  NativeAnimatedTurboModule: animated,
  AccessibilityManager: {
    getCurrentReduceMotionState: no,
    getCurrentVoiceOverState: no,
    announceForAccessibility: nothing,
  },
  LinkingManager: { canOpenURL: async () => true },
  AlertManager: {
    /** Says yes. */
    alertWithArgs: ({ buttons, cancelButtonKey }: IosAlert, done: (key: string) => void) => {
      // Each button is an object from key to label. With `[{ 0: 'Cancel' }, { 1: 'OK' }]` and the
      // cancel key `'0'`, the keys are `'0'` and `'1'`, and `'1'` is pressed. Without a cancel key
      // the first button is taken; if cancelling is the only choice, the answer is `undefined`.
      const keys = buttons.flatMap(button => Object.keys(button));
      setTimeout(
        done,
        0,
        keys.find(key => key !== cancelButtonKey),
      );
    },
  },
};

/**
 * The platform's entries come last, so they would win over a shared module of the same name. The
 * modules themselves are created once, when this code loads, and not anew for each call.
 */
export const reactNativeModules = (platform: Platform) => ({
  ...shared,
  ...(platform === 'ios' ? ios : android),
});
