import { useEffect, useState } from 'react';
import { type KnownPoint, useLocationPermission } from '@/app/contexts/LocationPermission';
import { usePromptSheet } from '@/components/sheets/CurrentSheet';
import { useNavigate } from '@/routing/useNavigationMethods';
import { getItem, setItem } from '@/storage/items';
import { lastKnownLocationInfoKey, locationChangePromptKey } from '@/storage/keys';
import { Prompt } from './Prompt';
import { PromptQuestion } from './PromptQuestion';

const nowhere: KnownPoint = { latitude: 0, longitude: 0 };

const isSamePoint = (one: KnownPoint, other: KnownPoint) =>
  one.latitude === other.latitude && one.longitude === other.longitude;

/** The point where the user now is, when it isn't the one they last confirmed. */
const useNewPoint = () => {
  const { locationEnabled, permission, locationInfo } = useLocationPermission();
  const [newPoint, setNewPoint] = useState<KnownPoint>();
  useEffect(() => {
    let isCurrent = true;
    setNewPoint(undefined);
    if (!locationEnabled || permission !== 'granted' || !locationInfo) return;
    void getItem({ key: lastKnownLocationInfoKey, fallback: nowhere }).then(confirmed => {
      if (isCurrent && !isSamePoint(confirmed, locationInfo)) setNewPoint(locationInfo);
    });
    return () => {
      isCurrent = false;
    };
  }, [locationEnabled, permission, locationInfo]);
  return newPoint;
};

const Question = ({ point }: { point: KnownPoint | undefined }) => {
  const { forceClose } = usePromptSheet();
  const navigate = useNavigate();
  const change = async () => {
    await setItem({ key: lastKnownLocationInfoKey, value: point ?? nowhere });
    forceClose();
    navigate('EditLocation');
  };
  return (
    <PromptQuestion
      title="In a new city?"
      text="Update the location on your profile."
      decline={{ title: 'Not now', onPress: () => forceClose() }}
      accept={{ title: 'Change location', onPress: change }}
    />
  );
};

/** Presents itself after a journey, without the global slot. */
export const LocationChangePrompt = () => {
  const newPoint = useNewPoint();
  return (
    <Prompt
      storageKey={locationChangePromptKey}
      shouldPresent={({ hasPresentedThisSession }) => !!newPoint && !hasPresentedThisSession}
      enableDynamicSizing
      enableTouchThrough={false}
    >
      <Question point={newPoint} />
    </Prompt>
  );
};
