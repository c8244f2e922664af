import type { ActivityEntry } from '@/api/records/Wallet';
import { uniqueBy } from '@/utilities/uniqueBy';

/** A section's title, or an entry. */
export type ActivityRow = string | ActivityEntry;

const months = 'January February March April May June July August September October November December'.split(
  ' ',
);

/** In local time; weeks begin on Sunday. */
const getActivityGroupTitle = (date: Date, now: Date) => {
  const dayStart = (offset: number) => new Date(now.getFullYear(), now.getMonth(), now.getDate() + offset);
  if (Number.isNaN(date.getTime())) return 'Earlier';
  if (date >= dayStart(0) && date < dayStart(1)) return 'Today';
  if (date >= dayStart(-now.getDay()) && date < dayStart(7 - now.getDay())) return 'This Week';
  if (date.getFullYear() === now.getFullYear() && date.getMonth() === now.getMonth()) return 'This Month';
  return `${months[date.getMonth()]} ${date.getFullYear()}`;
};

const hashOf = (entry: ActivityEntry) => entry.transaction?.txHash?.toLowerCase();

export const rowKeyOf = (row: ActivityRow) =>
  typeof row === 'string' ? row : `${row.transaction?.chainId}:${hashOf(row)}`;

/** The settled entries under their date titles. An entry joins its title's section wherever it stands. */
export const groupActivitiesByDate = (entries: readonly ActivityEntry[], now: Date): ActivityRow[] => {
  const sections = new Map<string, ActivityEntry[]>();
  for (const entry of uniqueBy(entries, rowKeyOf)) {
    if (entry.status === 'pending') continue;
    const title = getActivityGroupTitle(new Date(entry.timestamp), now);
    if (!sections.get(title)?.push(entry)) sections.set(title, [entry]);
  }
  return [...sections].flatMap(([title, section]) => [title, ...section]);
};

/** Splits the remembered transactions, so that none shows twice: the backend's word ends a pending one. */
export const reconcile = <Transaction extends { txHash: string }>(
  remembered: readonly Transaction[],
  entries: readonly ActivityEntry[],
) => {
  const pairs = remembered.map(transaction => ({
    transaction,
    activity: entries.find(entry => hashOf(entry) === transaction.txHash.toLowerCase()),
  }));
  const pending = pairs.filter(({ activity }) => !activity || activity.status === 'pending');
  const settled = pairs.filter(pair => !pending.includes(pair));
  return { pending, settledHashes: settled.map(({ transaction }) => transaction.txHash) };
};
