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

export const ExperimentationContext = createContext<Experimentation>({
  trackExperimentationEvent: () => {},
  layerValueCallback: () => {},
});

export const useExperimentation = () => use(ExperimentationContext);

/** Whether a gated feature is on for the signed-in person; false for whatever the service can't tell. */
export const useFeatureGate = (name: string) => ({
  value: useSyncExternalStore(experiments.subscribe, () => experiments.isOn(name)),
});

/** The variant of an experiment that the signed-in person gets, parameter by parameter. */
export const useExperimentLayer = (layer: string) => {
  const { layerValueCallback } = useExperimentation();
  return {
    isLoading: useSyncExternalStore(experiments.subscribe, experiments.isStarting),
    getLayerValue: <Value,>(parameter: string, fallback: Value): Value => {
      const value = (experiments.getLayerValue(layer, parameter) as Value | undefined) ?? fallback;
      layerValueCallback(layer, parameter, value);
      return value;
    },
  };
};
