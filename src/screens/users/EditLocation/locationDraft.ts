import type { UserLocation } from '@/api/records/UserRecord';

/** What the user has typed or chosen. There is none until the first edit. */
export type LocationDraft = { query: string; staged?: UserLocation };

/** Emptying the field stages the removal of the saved location. */
export const draftOfText = (query: string, saved: UserLocation | undefined): LocationDraft =>
  !query && saved?.placeId ? { query, staged: { placeId: '', description: '' } } : { query };

export const draftOfPlace = (place: UserLocation): LocationDraft => ({
  query: place.description,
  staged: place,
});

const maxPredictions = 5;

/** The complete places among the first few, and what to report about the others. */
export const keepPredictions = (predictions: readonly UserLocation[], q: string) => {
  const first = predictions.slice(0, maxPredictions);
  const places = first.filter(({ placeId, description }) => placeId && description);
  const reports = [
    predictions.length > first.length && `Expected no more than 5 location predictions for query: ${q}`,
    first.length > places.length && `Expected no empty predictions for query: ${q}`,
  ].filter(report => report !== false);
  return { places, reports };
};
