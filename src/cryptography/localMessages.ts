// Only tests call this: direct messages aren't end-to-end encrypted.
import type { LocalMessage } from './records';

const groupingWindow = 180_000;
const standaloneTypes = ['new-device', 'decrypt-failed'];

/** `address` is the sender's. Only the copy shown while a message is being sent has a `localTimestamp`. */
type SentMessage = LocalMessage & { address: string; localTimestamp?: number };

export const getDirectQuibTimestamp = ({ localTimestamp, timestamp }: SentMessage) =>
  localTimestamp ?? timestamp;

/** Whether two end-to-end encrypted messages are shown under one sender. */
export const directQuibsAreInSameGroup = (previous: SentMessage, current: SentMessage) => {
  if (standaloneTypes.includes(current.messageType) || previous.address !== current.address) return false;
  const [earlier, later] = [getDirectQuibTimestamp(previous), getDirectQuibTimestamp(current)];
  const isSameDay = new Date(earlier).toDateString() === new Date(later).toDateString();
  return later >= earlier && later - earlier < groupingWindow && isSameDay;
};
