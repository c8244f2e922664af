/*
 * Keeps a list of blur callbacks and runs them all on request, after dismissing the keyboard. The
 * list lives in a closure, so registering a field causes no re-render.
 */
import { useState } from 'react';
import { Keyboard } from 'react-native';
import { createStateContext } from '@/utilities/createStateContext';

type Listener = () => void;

export const createInputRegistry = () => {
  let listeners: readonly Listener[] = [];
  return {
    addListener: (listener: Listener) => {
      listeners = [...listeners, listener];
    },
    // Removes one entry per call, so a function added twice must be removed twice. For an unknown
    // function the index is -1, which matches no position.
    removeListener: (listener: Listener) => {
      const index = listeners.indexOf(listener);
      listeners = listeners.filter((_, position) => position !== index);
    },
    unfocusInputs: () => {
      Keyboard.dismiss();
      for (const listener of listeners) listener();
    },
  };
};

const useUnfocusInputsState = () => useState(createInputRegistry)[0];

/** Text fields register their blur functions here, so that any screen can blur them all. */
export const [UnfocusInputsProvider, useUnfocusInputs] = createStateContext(useUnfocusInputsState, {
  addListener: () => {},
  removeListener: () => {},
  unfocusInputs: () => {},
});
