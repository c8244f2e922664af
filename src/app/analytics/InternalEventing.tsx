/*
 * Shares one event batcher with the components below through a context. The provider makes the
 * batcher on its first render, hands it each new `recordEvents` and stops it on unmounting.
 * Components get the same functions throughout, so a new `recordEvents` doesn't change the context
 * value.
 */
import { createContext, type PropsWithChildren, use, useEffect, useState } from 'react';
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

/**
 * Without a provider above, tracking does nothing and taking views gives an empty list, so callers
 * need no check.
 */
const InternalEventingContext = createContext<InternalEventing>({
  _trackInternalEvent: () => {},
  _trackUrgentInternalEvent: () => {},
  getAndRemoveQuibViewEvents: () => [],
  addBackQuibViewEvents: () => {},
});

type Props = PropsWithChildren<{ recordEvents: (events: InternalEvent[]) => Promise<unknown> }>;

export const InternalEventingProvider = ({ recordEvents, children }: Props) => {
  const [batcher] = useState(() => new InternalEventBatcher(recordEvents));
  useEffect(() => batcher.postWith(recordEvents), [batcher, recordEvents]);
  // `stop` is returned, not called, so React runs it as the cleanup.
  useEffect(() => batcher.stop, [batcher]);
  // The methods are handed over detached from the batcher, so they must work without being called
  // on it.
  const [eventing] = useState<InternalEventing>(() => ({
    _trackInternalEvent: batcher.track,
    _trackUrgentInternalEvent: batcher.trackUrgent,
    getAndRemoveQuibViewEvents: batcher.takeQuibViews,
    addBackQuibViewEvents: batcher.giveBackQuibViews,
  }));
  return <InternalEventingContext value={eventing}>{children}</InternalEventingContext>;
};

/** The events kept for this app's own backend. Signed out they go nowhere. */
export const useInternalEventing = () => use(InternalEventingContext);
