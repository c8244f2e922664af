/*
 * Keeps a map of callbacks per topic and runs a topic's callbacks synchronously when it is
 * published. The bus is created once per provider, so its subscriptions outlast re-renders.
 */
import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';

type Callback = () => void;

const createPubSub = () => {
  const topics = new Map<string, Map<symbol, Callback>>();
  return {
    /** Returns the unsubscribe function. */
    sub: (topic: string, callback: Callback) => {
      // A fresh symbol for each call lets one function subscribe twice and be removed separately.
      const id = Symbol(topic);
      topics.set(topic, (topics.get(topic) ?? new Map<symbol, Callback>()).set(id, callback));
      return () => {
        const subscriptions = topics.get(topic);
        subscriptions?.delete(id);
        if (subscriptions?.size === 0) topics.delete(topic);
      };
    },
    pub: (topic: string) => {
      // Iterates over a copy, so callbacks may subscribe or unsubscribe while it runs.
      for (const callback of [...(topics.get(topic)?.values() ?? [])]) callback();
    },
  };
};

const usePubSubState = () => useState(createPubSub)[0];

/** An app-wide event bus that survives sign-in and sign-out. */
export const [PubSubProvider, usePubSub] = createStateContext(usePubSubState, {
  sub: () => () => {},
  pub: () => {},
});
