import { useSyncExternalStore } from 'react';
import { AppState } from 'react-native';

const checkPeriod = 60_000;

/** Timers sleep with the app, so its return counts too. */
const subscribe = (onChange: () => void) => {
  const timer = setInterval(onChange, checkPeriod);
  const subscription = AppState.addEventListener('change', onChange);
  return () => {
    clearInterval(timer);
    subscription.remove();
  };
};

const startOfToday = () => new Date().setHours(0, 0, 0, 0);

/** When the current day began. For labels like "Yesterday", which would otherwise outlive the day they were rendered on. */
export const useToday = () => useSyncExternalStore(subscribe, startOfToday);
