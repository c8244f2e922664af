const minute = 60_000;

/** A length of time at a glance: "2h 15m", "4m"; its last minute counts as one. */
export const formatDuration = (milliseconds: number) => {
  const minutes = Math.max(1, Math.floor(milliseconds / minute));
  const [hours, rest] = [Math.floor(minutes / 60), minutes % 60];
  return [hours && `${hours}h`, rest && `${rest}m`].filter(Boolean).join(' ');
};
