import dayjs from 'dayjs';

export const clockTime = (timestamp: number) => dayjs(timestamp).format('h:mm A');

/** Future days appear only when the device's clock is behind the server's. */
export const inboxTime = (timestamp: number, now = Date.now()) => {
  const time = dayjs(timestamp);
  const days = time.startOf('day').diff(dayjs(now).startOf('day'), 'day');
  if (days < -1) return time.format('M/D/YY');
  if (days === -1) return 'Yesterday';
  if (days === 0) return clockTime(timestamp);
  if (days === 1) return 'Tomorrow';
  return time.format(days < 7 ? '[Next] dddd' : 'MM/DD/YYYY');
};
