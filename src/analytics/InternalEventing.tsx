/*
 * Gives components the functions of one event batcher through a context. The batcher lives in
 * state, so its queue survives renders.
 */
import { useEffect, useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';
import {
  type InternalEvent,
  InternalEventBatcher,
  type NewInternalEvent,
  type QuibViewEvent,
} from './InternalEventBatcher';

type InternalEventing = {
  _trackInternalEvent: (...events: NewInternalEvent[]) => void;
  _trackUrgentInternalEvent: (...events: NewInternalEvent[]) => void;
  getAndRemoveQuibViewEvents: () => QuibViewEvent[];
  addBackQuibViewEvents: (views: readonly QuibViewEvent[]) => void;
};

type Recording = { recordEvents: (events: InternalEvent[]) => Promise<unknown> };

const useInternalEventBatcher = ({ recordEvents }: Recording): InternalEventing => {
  const [batcher] = useState(() => new InternalEventBatcher(recordEvents));
  // Swaps the posting function in place; a new batcher for each recordEvents would start with an
  // empty queue.
  useEffect(() => batcher.postWith(recordEvents), [batcher, recordEvents]);
  // Returns stop as the cleanup, so the pending timer is cleared on unmount, not on mount.
  useEffect(() => batcher.stop, [batcher]);
  return {
    _trackInternalEvent: batcher.track,
    _trackUrgentInternalEvent: batcher.trackUrgent,
    getAndRemoveQuibViewEvents: batcher.takeQuibViews,
    addBackQuibViewEvents: batcher.giveBackQuibViews,
  };
};

/** Events sent to the app's own backend. Dropped while signed out. */
export const [InternalEventingProvider, useInternalEventing] = createStateContext(useInternalEventBatcher, {
  _trackInternalEvent: () => {},
  _trackUrgentInternalEvent: () => {},
  getAndRemoveQuibViewEvents: () => [],
  addBackQuibViewEvents: () => {},
});
