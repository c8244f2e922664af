import { constants, createContext, runInContext } from 'node:vm';
import { missingInEngine } from '../conventions/missingInEngine';

/**
 * The global object of a JavaScript realm of its own. Like a phone's engine, it has the language and none of what
 * Node.js and browsers add to it.
 */
export const phone = createContext(constants.DONT_CONTEXTIFY);

const run = (code: string) => runInContext(code, phone);

const { globals, statics, methods, bufferMethods } = missingInEngine;
for (const name of ['console', 'WebAssembly', 'SharedArrayBuffer', ...globals]) delete phone[name];
for (const path of statics) {
  const [owner = '', name = ''] = path.split('.');
  delete phone[owner]?.[name];
}
const buffers = [phone.Object.getPrototypeOf(phone.Uint8Array), phone.ArrayBuffer];
for (const { prototype } of [phone.Array, phone.Intl.DateTimeFormat, phone.Intl.NumberFormat, ...buffers]) {
  for (const name of methods) delete prototype[name];
}
for (const { prototype } of buffers) for (const name of bufferMethods) delete prototype[name];

/**
 * Copies plain values, promises and errors into the phone's realm, where `instanceof` knows them. Anything else is
 * passed as it is.
 */
export const toPhone: <Value>(value: Value) => Value = run(`(() => {
  const isPlain = value => {
    const prototype = Object.getPrototypeOf(value);
    return prototype !== null && prototype !== Object.prototype && Object.getPrototypeOf(prototype) === null;
  };
  const copy = value => {
    if (typeof value !== 'object' || value === null) return value;
    if (typeof value.then === 'function') {
      return new Promise((resolve, reject) => value.then(result => resolve(copy(result)), error => reject(copy(error))));
    }
    if (Array.isArray(value)) return Array.from(value, copy);
    if (ArrayBuffer.isView(value)) return new Uint8Array(value);
    if (value instanceof Error) return value;
    if (typeof value.stack === 'string') return Object.assign(new Error(value.message), { code: value.code, stack: value.stack });
    return isPlain(value) ? Object.fromEntries(Object.entries(value).map(([key, item]) => [key, copy(item)])) : value;
  };
  return copy;
})()`);
