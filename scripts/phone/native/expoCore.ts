// The classes that Expo's packages build on.
import { phone } from '../engine';

type Listener = (...args: unknown[]) => void;

class EventEmitter {
  private readonly listeners = new Map<string, Set<Listener>>();
  /**
   * Creates the set on first use, so callers needn't handle an unknown name; even counting or
   * emitting leaves an empty set behind.
   */
  private of(name: string) {
    const found = this.listeners.get(name) ?? new Set();
    this.listeners.set(name, found);
    return found;
  }
  /**
   * Listeners are kept in a set: adding the same function twice calls it once, and a single
   * removal drops it.
   */
  addListener(name: string, listener: Listener) {
    this.of(name).add(listener);
    return { remove: () => this.removeListener(name, listener) };
  }
  removeListener(name: string, listener: Listener) {
    this.of(name).delete(listener);
  }
  removeAllListeners(name: string) {
    this.listeners.delete(name);
  }
  emit(name: string, ...args: unknown[]) {
    // Walks the live set, so a listener added during the round is still called in it.
    for (const listener of this.of(name)) listener.apply(this, args);
  }
  listenerCount(name: string) {
    return this.of(name).size;
  }
}

export class SharedObject extends EventEmitter {
  release() {}
}
class SharedRef extends SharedObject {}
class NativeModule extends EventEmitter {}

export const installExpo = (modules: object) => {
  phone.expo = {
    EventEmitter,
    NativeModule,
    SharedObject,
    SharedRef,
    modules,
    getViewConfig: () => ({ validAttributes: {}, directEventTypes: {} }),
  };
};
