import { toPhone } from '../engine';
import { noteProblem } from '../problems';

/** What a native function does doesn't matter when nothing follows from it. */
export const nothing = () => {};

/** What promises and serializers look for on any object. */
const probed = new Set(['then', 'toJSON', '$$typeof', 'nodeType']);

/** Stands for a member that isn't known: libraries may pass it around or extend it, but any use fails by name. */
const unknownMember = (name: string) => {
  const fail = () => {
    const error = new Error(name);
    noteProblem('Unknown to the fake phone', error);
    throw error;
  };
  const get = (target: object, key: string | symbol) =>
    key === 'prototype' ? Reflect.get(target, key) : fail();
  return new Proxy(class {}, { get, apply: fail, construct: fail });
};

/** What any module has. */
const common = {
  addListener: () => ({ remove: nothing }),
  removeListeners: nothing,
  getConstants: () => ({}),
  ViewPrototypes: {},
};

const callable =
  (run: (...args: unknown[]) => unknown) =>
  (...args: unknown[]) => {
    try {
      return toPhone(run(...args));
    } catch (error) {
      throw toPhone(error);
    }
  };

/**
 * A native module, or another native object, with what the app is known to use of it. If something else fails, look up
 * in the library what its native side would do, and add that.
 */
export const nativeModule = <Members extends object>(name: string, members: Members): Members =>
  new Proxy(Object.setPrototypeOf(members, common), {
    get: (target, key) => {
      const member = Reflect.get(target, key);
      if (typeof member === 'function' && !member.prototype) return callable(member);
      return key in target || typeof key === 'symbol' || probed.has(key)
        ? toPhone(member)
        : unknownMember(`${name}.${key}`);
    },
  });

/** Looks modules up by name. One that isn't known has no known members, and one that phones don't have is `null`. */
export const moduleRegistry = (modules: Record<string, object | null>) => {
  const found = new Map<string, object | null>();
  return (name: string) => {
    const { [name]: members = {} } = modules;
    if (!found.has(name)) found.set(name, members && nativeModule(name, members));
    return found.get(name);
  };
};
