/** Gives a function that counts a call, and is false when that call would be one too many within a second. */
export const createRateLimit = (perSecond: number) => {
  let times: number[] = [];
  return () => {
    const now = Date.now();
    times = times.filter(time => Math.abs(now - time) < 1000);
    if (times.length >= perSecond) return false;
    times.push(now);
    return true;
  };
};
