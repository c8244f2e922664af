import { useEffect, useEffectEvent, useState } from 'react';
import { useFetchIsLodixAvailable } from '@/api/onboarding/registration';
import type { Availability } from './username';

/** The delay after the last keystroke or a failed lookup. */
const wait = 800;

/** Whether a name is available. Each name is looked up once, unless the lookup fails. */
export const useAvailability = (name: string) => {
  const fetchIsLodixAvailable = useFetchIsLodixAvailable();
  const [known, setKnown] = useState<ReadonlyMap<string, Availability>>(new Map());
  const [failures, setFailures] = useState(0);
  const availability = known.get(name);

  const learn = (checked: string, response: Availability) =>
    setKnown(current => new Map(current).set(checked, response));

  const ask = async () => {
    const { isAvailable } = await fetchIsLodixAvailable({ lodix: name });
    learn(name, isAvailable ? 'available' : 'taken');
  };
  const lookUp = useEffectEvent(async () => {
    try {
      await ask();
    } catch {
      learn(name, 'unreachable');
      setFailures(count => count + 1);
    }
  });
  const isOpen = name !== '' && (availability === undefined || availability === 'unreachable');
  // biome-ignore lint/correctness/useExhaustiveDependencies: restart the delay on each new name or failure
  useEffect(() => {
    if (!isOpen) return;
    const timer = setTimeout(() => lookUp(), wait);
    return () => clearTimeout(timer);
  }, [name, isOpen, failures]);

  return { availability, markTaken: (taken: string) => learn(taken, 'taken') };
};
