import type { TopHat } from '@/api/records/FeedItem';

const verbs: Record<string, string | undefined> = {
  like: ' liked',
  requib: ' requibbed',
  reply: ' replied',
};

/** The label's parts in order: users, rendered as names, and the text between them. */
export const topHatText = ({
  interactionType = '',
  actor1,
  actor2,
  numActors,
}: TopHat): (TopHat['actor1'] | string)[] => {
  const verb = verbs[interactionType];
  const ending = verb ? [verb] : [];
  if (numActors > 2) return [actor1, ` and ${numActors - 1} others`, ...ending];
  return actor2 ? [actor1, ' and ', actor2, ...ending] : [actor1, ...ending];
};
