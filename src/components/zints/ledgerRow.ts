/*
 * Turns a zint transaction into the wording, picture, direction and actions of a ledger row, and
 * draws nothing itself. A table maps the memo that names the kind to a function; `ledgerRow` looks
 * the memo up, adds the direction to the content and calls that function. Small builders make the
 * rows that several kinds share: rewards, app signers and gifts. They allow for a missing user by
 * falling back to other words. The age of a transaction is worded separately, since it changes
 * while the row doesn't.
 */
import dayjs from 'dayjs';
import type { UserRecord } from '@/api/records/UserRecord';
import type { ZintTransaction, ZintTransactionMemo } from '@/api/records/ZintTransaction';
import { formatNumber } from '@/utilities/numbers';
import { resolveUsername } from '@/utilities/userNames';

/**
 * Each action carries what its press needs, so a button can work without the transaction.
 */
export type LedgerAction =
  | { type: 'open'; url: string }
  | { type: 'viewQuib'; quibHash: string }
  | { type: 'reply'; from: UserRecord; to: UserRecord };

export type LedgerRow = {
  title: string;
  description?: string;
  /**
   * Set by each kind: some follow the transaction's `type`, while others are fixed, such as a
   * mint, which is outgoing whatever the type.
   */
  incomingTransaction: boolean;
  /** Their avatar is the picture, and opens their profile. */
  user?: UserRecord;
  imageUrl?: string;
  imageStyle?: 'circle' | 'square';
  chain?: string;
  actions?: LedgerAction[];
};

/**
 * The content together with the transaction's `type`, reduced to a flag seen from the viewer's
 * side.
 */
type Entry = ZintTransaction['content'] & { isReceived: boolean };

const handleOf = (user?: UserRecord) => (user ? resolveUsername(user) : 'Someone');
/**
 * A user without a `viewerContext` counts as not muted.
 */
const isMuted = (user?: UserRecord) => !!user?.viewerContext?.invisible;
const senderOf = (from?: UserRecord) => `${handleOf(from)}${isMuted(from) ? ' (Muted)' : ''}`;

/**
 * Takes the description when the table is built and the entry when a row is asked for. The
 * direction is fixed as incoming.
 */
const reward =
  (description: string) =>
  ({ from }: Entry): LedgerRow => ({
    title: handleOf(from),
    description,
    user: from,
    incomingTransaction: true,
  });

/**
 * The deed ends the sentence, so each caller supplies the closing mark.
 */
const thanksFor = (deed: string) => reward(`A small thank you from Brimlark for ${deed}`);

/**
 * `change` has to fit between "was" and "your account", as "added to" does.
 */
const signer =
  (change: string) =>
  ({ app }: Entry): LedgerRow => ({
    title: handleOf(app),
    description: `A signer for ${handleOf(app)} was ${change} your account.`,
    imageUrl: app?.pfp?.url,
    imageStyle: 'circle',
    incomingTransaction: false,
  });

/**
 * The title and picture are those of the other party: the sender of a received gift, the recipient
 * of a sent one. A quib hash adds 'viewQuib' in both directions, but 'reply' needs a received gift
 * with both users known, because the conversation is built from the two.
 */
const gift = ({ isReceived, from, to, quibHash }: Entry, description: string): LedgerRow => ({
  title: isReceived ? senderOf(from) : handleOf(to),
  description,
  user: isReceived ? from : to,
  incomingTransaction: isReceived,
  actions: [
    ...(quibHash ? [{ type: 'viewQuib', quibHash } as const] : []),
    ...(isReceived && from && to ? [{ type: 'reply', from, to } as const] : []),
  ],
});

const describeGift = ({ isReceived, memo, amount, from, to }: Entry) => {
  const zints = `${formatNumber(amount)} zints`;
  if (!isReceived) return memo ? `You: ${memo}` : `You gifted ${handleOf(to)} ${zints}!`;
  if (memo) return memo;
  // For a muted sender the sentence repeats the marked name; otherwise the title alone names the
  // sender.
  return isMuted(from) ? `${senderOf(from)} gifted you ${zints}!` : `Gifted you ${zints}!`;
};

/**
 * The `Record` type asks for an entry for every memo, so a memo added to that type won't compile
 * until it has a row here.
 */
const rows: Record<ZintTransactionMemo, (entry: Entry) => LedgerRow> = {
  'buy-zints': () => ({ title: 'Purchase', incomingTransaction: true }),
  mint: ({ assetName, assetImageUrl, assetChain, assetMintUrl }) => ({
    title: assetName ? `Minted ${assetName}` : 'Mint',
    imageUrl: assetImageUrl,
    chain: assetChain,
    incomingTransaction: false,
    actions: assetMintUrl ? [{ type: 'open', url: assetMintUrl }] : [],
  }),
  'thank-you': thanksFor('being an early Vellomire user!'),
  'minting-thank-you': reward('A thank you from Brimlark for being an early Zora user.'),
  'base-thank-you': reward('A thank you from Brimlark for being an early Base user.'),
  'weekly-trending': thanksFor('taking the time to write some great quibs this week.'),
  tip: entry => gift(entry, describeGift(entry)),
  'tip-quib': entry => gift(entry, entry.isReceived ? 'Gifted you for a quib' : 'You gifted for a quib'),
  'connect-app': signer('added to'),
  'disconnect-app': signer('removed from'),
  'invite-rewards': thanksFor('inviting people to Vellomire.'),
  'builder-rewards': thanksFor('building on the Vellomire ecosystem.'),
  'hub-runner-rewards': thanksFor('running a Vellomire hub.'),
  'channel-lead-rewards': thanksFor('being a channel lead.'),
  'create-channel': ({ isReceived, channel }) => ({
    title: `${isReceived ? 'Refund for creation of' : 'Created'} channel /${channel?.key ?? ''}`,
    imageUrl: channel?.imageUrl,
    incomingTransaction: isReceived,
  }),
  'invite-join': thanksFor('joining.'),
  'invite-with-zints': ({ isReceived, from, message, inviteeEmail = 'someone' }) => ({
    title: handleOf(from),
    description:
      message ||
      (isReceived
        ? `${inviteeEmail} didn't accept your invite for 7 days.`
        : `Invited ${inviteeEmail} with zints.`),
    imageUrl: from?.pfp?.url,
    imageStyle: 'circle',
    incomingTransaction: isReceived,
  }),
  'quib-in-channel-with-zints': ({ isReceived, from, channel }) => {
    // Without a channel the key is empty, so that the texts don't read "undefined".
    const key = channel?.key ?? '';
    return {
      title: isReceived ? `From ${senderOf(from)} for quibbing in /${key}` : `Quib in /${key}`,
      description: isReceived
        ? `Received from ${handleOf(from)} to be able to quib in ${key}`
        : `Paid to be able to quib in /${key}`,
      imageUrl: channel?.imageUrl,
      incomingTransaction: isReceived,
    };
  },
};

/**
 * `Object.hasOwn` and not `in`: a memo such as 'constructor' would otherwise be found on the
 * prototype and called as if it built a row.
 */
const isKnownKind = (memo: string): memo is ZintTransactionMemo => Object.hasOwn(rows, memo);

/** Undefined for a kind that this version doesn't know. */
export const ledgerRow = ({ type, memo, content }: ZintTransaction) =>
  isKnownKind(memo) ? rows[memo]({ ...content, isReceived: type === 'receive' }) : undefined;

/** A time ahead of the device's clock reads "just now". */
export const ledgerTime = (timestamp: number, now = Date.now()) => {
  // The cap turns a time ahead into an age of zero: with `now` at 1,000 and a timestamp of 5,000,
  // both sides are 1,000. `from` needs the relativeTime plugin of dayjs, which has to be added
  // before this runs.
  const age = dayjs(Math.min(timestamp, now)).from(now);
  return age === 'just now' ? age : `${age} ago`;
};
