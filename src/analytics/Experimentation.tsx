/*
 * Gives components access to experiments in two ways: a context with tracking functions, and a
 * hook that rerenders its component when a feature gate changes.
 */
import { createContext, use, useSyncExternalStore } from 'react';
import { experiments } from '@/platform/experiments';

type Experimentation = {
  trackExperimentationEvent: (
    name: string,
    metadata?: Record<string, string>,
    value?: string | number,
  ) => void;
  layerValueCallback: (layer: string, parameter: string, value: unknown) => void;
};

/**
 * These defaults let components call the functions without a provider, to no effect.
 */
export const ExperimentationContext = createContext<Experimentation>({
  trackExperimentationEvent: () => {},
  layerValueCallback: () => {},
});

export const useExperimentation = () => use(ExperimentationContext);

/** Whether a feature gate is on for the signed-in user; false when unknown. */
export const useFeatureGate = (name: string) => ({
  value: useSyncExternalStore(experiments.subscribe, () => experiments.isOn(name)),
});
