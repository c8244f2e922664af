/*
 * Suggests updating the profile when the device's location differs from the confirmed one. A hook
 * compares the two points whenever the permission or location changes, and its result decides
 * whether the prompt opens. Accepting stores the current location and then goes to the edit
 * screen.
 */
import { useEffect, useState } from 'react';
import type { KnownPoint } from '@/platform/deviceServices';
import { useNavigate } from '@/routing/useNavigationMethods';
import { useLocationPermission } from '@/state/LocationPermission';
import { readConfirmedPoint } from '@/state/optIns/knownPoint';
import { setItem } from '@/storage/items';
import { lastKnownLocationInfoKey, locationChangePromptKey } from '@/storage/keys';
import { Prompt } from './Prompt';
import { PromptQuestion } from './PromptQuestion';

/**
 * Compares exactly, without a tolerance: latitudes 52.5 and 52.51 are different places.
 */
const isConfirmed = async (point: KnownPoint) => {
  const confirmed = await readConfirmedPoint();
  return confirmed.latitude === point.latitude && confirmed.longitude === point.longitude;
};

/** Whether the user has moved away from their last confirmed location. */
const useHasMoved = () => {
  const { locationEnabled, permission, locationInfo } = useLocationPermission();
  const [hasMoved, setHasMoved] = useState(false);
  useEffect(() => {
    // Reading the confirmed point takes time. Cleanup clears this flag, so a slow comparison for
    // an earlier location can't overwrite the result for a newer one.
    let isCurrent = true;
    const compare = async () => {
      // Stops at the first condition that fails, so the confirmed point is read only when there is
      // a permitted location to compare. Otherwise the user counts as not having moved.
      const isElsewhere =
        locationEnabled &&
        permission === 'granted' &&
        locationInfo !== undefined &&
        !(await isConfirmed(locationInfo));
      if (isCurrent) setHasMoved(isElsewhere);
    };
    void compare();
    return () => {
      isCurrent = false;
    };
  }, [locationEnabled, permission, locationInfo]);
  return hasMoved;
};

const Question = () => {
  const { locationInfo } = useLocationPermission();
  const navigate = useNavigate();
  const change = async () => {
    // Awaited so that the location is stored before the edit screen opens. If storing fails, there
    // is no navigation, and `PromptQuestion` reports the error and closes.
    await setItem({ key: lastKnownLocationInfoKey, value: locationInfo });
    navigate('EditLocation');
  };
  return (
    <PromptQuestion
      title="In a new city?"
      text="Update the location on your profile."
      accept={{ title: 'Change location', onPress: change }}
    />
  );
};

/** Opens itself after the user has travelled, independently of the active global prompt. */
export const LocationChangePrompt = () => {
  // Stays true after "Not now", since declining changes none of the compared values. The session
  // check below keeps the prompt from reopening straight away.
  const hasMoved = useHasMoved();
  return (
    <Prompt
      storageKey={locationChangePromptKey}
      shouldPresent={({ hasPresentedThisSession }) => hasMoved && !hasPresentedThisSession}
      enableDynamicSizing
      enableTouchThrough={false}
    >
      <Question />
    </Prompt>
  );
};
