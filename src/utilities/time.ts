const minute = 60_000;

/** A short duration: "2h 15m", "4m"; never less than one minute. */
export const formatDuration = (milliseconds: number) => {
  const minutes = Math.max(1, Math.floor(milliseconds / minute));
  const [hours, rest] = [Math.floor(minutes / 60), minutes % 60];
  return [hours && `${hours}h`, rest && `${rest}m`].filter(Boolean).join(' ');
};

/** The largest whole unit, in words: "28 days", "1 hour"; never less than one minute. */
export const formatLongDuration = (milliseconds: number) => {
  const minutes = Math.max(1, Math.floor(milliseconds / minute));
  const hours = Math.floor(minutes / 60);
  const days = Math.floor(hours / 24);
  const [count, unit] = days ? [days, 'day'] : hours ? [hours, 'hour'] : [minutes, 'minute'];
  return `${count} ${unit}${count === 1 ? '' : 's'}`;
};
