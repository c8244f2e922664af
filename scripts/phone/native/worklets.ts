// react-native-worklets and react-native-reanimated. Worklets never run, because there is no UI thread: animations
// stay at their start.
import { phone } from '../engine';
import { nativeModule, nothing } from './module';

/**
 * Holds a value by reference. The field stays writable because `synchronizableSetBlocking`
 * replaces it in place.
 */
class Serializable {
  readonly __serializableRef = true;
  constructor(public value: unknown) {}
}
const wrap = (value?: unknown) => new Serializable(value);
/**
 * Takes off one wrapper, and lets a plain value through as it is.
 */
const unwrap = (item: unknown): unknown => (item instanceof Serializable ? item.value : item);

const worklets = nativeModule('__workletsModuleProxy', {
  loadUnpackersWithCode: nothing,
  getStaticFeatureFlag: () => false,
  setDynamicFeatureFlag: nothing,
  createSerializableUndefined: () => wrap(),
  createSerializableNull: () => wrap(null),
  createSerializableBoolean: wrap,
  createSerializableNumber: wrap,
  createSerializableString: wrap,
  createSerializableObject: wrap,
  // The items may come wrapped one by one. They are unwrapped first, so `[wrap(1), wrap(2)]`
  // becomes one wrapper around `[1, 2]`.
  createSerializableArray: (items: unknown[]) => wrap(items.map(unwrap)),
  createSerializableWorklet: wrap,
  createSerializableNonWorkletFunction: wrap,
  createSerializableRegExp: (pattern: string, flags: string) => wrap(new RegExp(pattern, flags)),
  // Keys and values are parallel lists, paired by index.
  createSerializableMap: (keys: unknown[], values: unknown[]) =>
    wrap(new Map(keys.map((key, index) => [unwrap(key), unwrap(values[index])]))),
  createSerializableSet: (items: unknown[]) => wrap(new Set(items.map(unwrap))),
  registerCustomSerializable: nothing,
  createSynchronizable: wrap,
  synchronizableGetDirty: unwrap,
  synchronizableGetBlocking: unwrap,
  synchronizableSetBlocking: (held: Serializable, value: unknown) => {
    // Changes the wrapper itself, so everyone who holds it reads the new value through the
    // getters.
    held.value = value;
  },
  synchronizableLock: nothing,
  synchronizableUnlock: nothing,
  // The initial value may be wrapped already. Without `unwrap`, a reader would find a wrapper
  // inside the wrapper.
  createShareable: (_runtime: number, initial: unknown) => wrap(unwrap(initial)),
  // Runs the function in a later turn, after the caller is done. The arguments come as one wrapped
  // array: `wrap([1, 2])` leads to `run(1, 2)`, and no wrapper to `run()`.
  scheduleOnRN: (run: (...args: unknown[]) => void, args?: Serializable) =>
    void setTimeout(() => run(...((args?.value as unknown[]) ?? []))),
  scheduleOnUI: nothing,
  runOnUISync: nothing,
  getUIRuntimeHolder: nothing,
  getUISchedulerHolder: nothing,
});

const reanimated = nativeModule('__reanimatedModuleProxy', {
  getStaticFeatureFlag: () => false,
  setDynamicFeatureFlag: nothing,
  setCSSEventHandler: nothing,
  registerCSSKeyframes: nothing,
  unregisterCSSKeyframes: nothing,
  applyCSSAnimations: nothing,
  unregisterCSSAnimations: nothing,
  setViewStyle: nothing,
  setShouldAnimateExitingForTag: nothing,
  configureLayoutAnimationBatch: nothing,
  // Every registration gets the same id, which does no harm as unregistering does nothing.
  registerEventHandler: () => 1,
  unregisterEventHandler: nothing,
  markNodeAsRemovable: nothing,
  subscribeForKeyboardEvents: () => 1,
});

export const workletModules = {
  WorkletsModule: {
    // The proxy reaches the app's code as a global of the phone, not as a return value.
    installTurboModule: () => {
      phone.__workletsModuleProxy = worklets;
      return true;
    },
    start: nothing,
  },
  ReanimatedModule: {
    installTurboModule: () => {
      phone.__reanimatedModuleProxy = reanimated;
      return true;
    },
  },
};
