/** The same day in every time zone. A push payload may carry a time value as text. */
export const formatRewardDay = (date: number | string) =>
  new Date(Number(date) || date).toLocaleDateString('en-US', {
    month: 'short',
    day: 'numeric',
    timeZone: 'UTC',
  });
