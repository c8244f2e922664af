/**
 * Words the show-more label by the number of other participants, with a generic wording for zero.
 */
export const showMoreLabel = (otherParticipants: number, fetchesInPlace: boolean) => {
  if (!otherParticipants) return fetchesInPlace ? 'Show replies' : 'Show more';
  return otherParticipants === 1 ? 'Show more from 1 other' : `Show more from ${otherParticipants} others`;
};
