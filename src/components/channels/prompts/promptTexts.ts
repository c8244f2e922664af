/*
 * Turns the counts and millisecond times of channel prompts into short display strings; a missing
 * member or follower count reads as 1.
 */
import type { ChannelRecord } from '@/api/records/ChannelRecord';

const counted = (count: number, noun: string) => `${count.toLocaleString()} ${noun}${count > 1 ? 's' : ''}`;

export const countsLine = ({ memberCount = 1, followerCount = 1 }: ChannelRecord) =>
  `${counted(memberCount, 'member')} · ${counted(followerCount, 'follower')}`;

export const windowCount = (count: number) => (count ? counted(count, 'quib') : 'No quibs');

/** "9:05am EST"; local time without a zone name if the device reports no time zone. */
export const windowTime = (timestamp: number, timeZone: string | undefined) => {
  const text = new Intl.DateTimeFormat('en-US', {
    hour: 'numeric',
    minute: '2-digit',
    timeZone,
    timeZoneName: timeZone ? 'short' : undefined,
  }).format(timestamp);
  // Turns "12:07 AM EST" into "12:07am EST"; `\s` also matches the narrow no-break space that some
  // ICU data puts before AM.
  return text.replace(/\s([AP]M)\b/, (_, period: string) => period.toLowerCase());
};

export const timeLeft = (milliseconds: number) => {
  if (milliseconds < 45_000) return 'now';
  // Minutes are rounded before the unit is chosen, so 59m 40s becomes 60 and reads "1h", not
  // "60m".
  const minutes = Math.round(milliseconds / 60_000);
  return minutes < 60 ? `${minutes}m` : `${Math.round(milliseconds / 3_600_000)}h`;
};
