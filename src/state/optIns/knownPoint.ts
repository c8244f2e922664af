import type { KnownPoint } from '@/platform/deviceServices';
import { getItem } from '@/storage/items';
import { lastKnownLocationInfoKey } from '@/storage/keys';

const earthRadiusInMiles = 3963;
const travelInMiles = 100;

const radians = (degrees: number) => (degrees * Math.PI) / 180;

/** The spherical law of cosines. */
export const milesBetween = (from: KnownPoint, to: KnownPoint) => {
  const [fromLatitude, toLatitude] = [radians(from.latitude), radians(to.latitude)];
  const cosine =
    Math.sin(fromLatitude) * Math.sin(toLatitude) +
    Math.cos(fromLatitude) * Math.cos(toLatitude) * Math.cos(radians(to.longitude - from.longitude));
  // Rounding can push the cosine just out of range.
  return Math.acos(Math.min(1, Math.max(-1, cosine))) * earthRadiusInMiles;
};

/** The known point follows the position only over long distances. */
export const nextKnownPoint = (known: KnownPoint | undefined, position: KnownPoint) =>
  known && milesBetween(known, position) > travelInMiles ? position : known;

/** The point at which the user last agreed to change their location. */
export const readConfirmedPoint = async () =>
  (await getItem<KnownPoint | null>({ key: lastKnownLocationInfoKey, fallback: null })) ?? {
    latitude: 0,
    longitude: 0,
  };
