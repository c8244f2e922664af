import { useState } from 'react';
import { createStateContext } from '@/utilities/createStateContext';
import { type SelectedInterest, type Selection, withInterest, withoutInterest } from './interests';

type Topic = { groupType: string };
type Channel = { channelKey: string };

const wrapped = (content: Topic): SelectedInterest => ({ type: 'wrapped', content });
const channel = (content: Channel): SelectedInterest => ({ type: 'channel', content });

const useSelectedInterestsState = () => {
  const [selectedInterests, setSelectedInterests] = useState<Selection>(new Map());
  const add = (interest: SelectedInterest) =>
    setSelectedInterests(selection => withInterest(selection, interest));
  const remove = (interest: SelectedInterest) =>
    setSelectedInterests(selection => withoutInterest(selection, interest));
  return {
    selectedInterests,
    addWrappedSelectedInterest: (topic: Topic) => add(wrapped(topic)),
    removeWrappedSelectedInterest: (topic: Topic) => remove(wrapped(topic)),
    addChannelSelectedInterest: (key: Channel) => add(channel(key)),
    removeChannelSelectedInterest: (key: Channel) => remove(channel(key)),
  };
};

const doNothing = () => {};

/** What the user has picked so far, for as long as the screen is open. */
export const [SelectedInterestsProvider, useSelectedInterests] = createStateContext<
  ReturnType<typeof useSelectedInterestsState>
>(useSelectedInterestsState, {
  selectedInterests: new Map(),
  addWrappedSelectedInterest: doNothing,
  removeWrappedSelectedInterest: doNothing,
  addChannelSelectedInterest: doNothing,
  removeChannelSelectedInterest: doNothing,
});
