/*
 * Holds the picked interests in a context, so that components under the provider share one
 * selection.
 */
import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';
import { type SelectedInterest, type Selection, withInterest, withoutInterest } from './interests';

const useSelectedInterestsState = () => {
  const [selectedInterests, setSelectedInterests] = useState<Selection>(new Map());
  // The updater form builds on the latest selection, so two picks before a render both count.
  // React skips the render if the same Map comes back, so changes need a new one.
  const add = (interest: SelectedInterest) =>
    setSelectedInterests(selection => withInterest(selection, interest));
  const remove = (interest: SelectedInterest) =>
    setSelectedInterests(selection => withoutInterest(selection, interest));
  return { selectedInterests, add, remove };
};

/** What the person has picked so far, for as long as the screen is open. */
export const [SelectedInterestsProvider, useSelectedInterests] = createStateContext(
  useSelectedInterestsState,
  {
    selectedInterests: new Map() as Selection,
    add: (_: SelectedInterest) => {},
    remove: (_: SelectedInterest) => {},
  },
);
