/*
 * Keeps the latest caught errors in React state and shares them through context, so adding one
 * re-renders the components that read them.
 */
import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

type ErrorHistoryEntry = { timestamp: number; error: unknown };

const maxHistoryLength = 20;

const useErrorHistoryState = () => {
  const [errors, setErrors] = useState<readonly ErrorHistoryEntry[]>([]);
  return {
    /** Newest first. */
    errors,
    addError: (error: unknown) => {
      const entry = { timestamp: Date.now(), error };
      // The updater form lets several calls in one batch build on each other; the 21st entry
      // pushes out the oldest.
      setErrors(earlier => [entry, ...earlier].slice(0, maxHistoryLength));
    },
    clearErrors: () => setErrors([]),
  };
};

/** The errors caught by boundaries since launch, for the debug menu. */
export const [ErrorHistoryProvider, useErrorHistory] = createStateContext(useErrorHistoryState, {
  errors: [],
  addError: () => {},
  clearErrors: () => {},
});
