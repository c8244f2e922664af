/*
 * Fills the ledgers with made-up past payments. `history` lists the main account's moves;
 * `seedLedgers` dates them, copies those between two people into the other person's ledger, and
 * ends each ledger with an entry that sets the balance. People and quibs must already be in the
 * state. Entries are pushed directly, so no balance is checked, no unread count rises and no app
 * is told.
 */
import { channelOf } from '../channels/state';
import type { Context } from '../core/backend';
import { seeded } from '../core/seeding';
import type { State } from '../core/state';
import { mediaUrl } from '../pictures/media';
import { allQuibs, isLive } from '../quibs/state';
import { seededAdminUsername, seededUsername } from '../users/people';
import { seededPerson } from '../users/seed';
import { allPeople, type Person } from '../users/state';
import { balanceOf, type LedgerEntry, ledgerOf, type Payment } from './ledger';

const oneDay = 24 * 3_600_000;
const usualBalance = 500;
/**
 * Final balances for particular people; the others end at `usualBalance`.
 */
const balances: Record<string, number> = { [seededUsername]: 12_000, dot: 5 };

type Move = Omit<LedgerEntry, 'timestamp'>;

/** The main account's ledger, newest first. */
const history = (state: State): Move[] => {
  const person = (username: string) => seededPerson(state, username);
  const owner = person(seededUsername);
  const sent = (payment: Payment): Move => ({ ...payment, type: 'send' });
  const received = (payment: Payment): Move => ({ ...payment, type: 'receive' });
  // Has no `to`, so `seedLedgers` doesn't copy it into the admin's ledger.
  const reward = (kind: Payment['kind'], amount: number) =>
    received({ kind, amount, from: person(seededAdminUsername) });
  const giftFrom = (username: string, memo = '') =>
    received({ kind: 'tip', amount: 100, memo, from: person(username), to: owner });
  const giftTo = (username: string, memo = '') =>
    sent({ kind: 'tip', amount: 100, memo, from: owner, to: person(username) });
  const tip = (from: Person, to: Person): Payment => {
    // The tip points at a quib from the state, the first live one by the person being tipped.
    const quib = [...allQuibs(state).values()].find(quib => quib.author === to && isLive(quib));
    return {
      kind: 'tip-quib',
      amount: 25,
      from,
      to,
      quibHash: seeded(quib, `a quib by ${to.username}`).hash,
    };
  };
  // Takes the image from the channel's state. The `allotments` moves give a bare key instead and
  // skip this lookup.
  const channel = (key: string) => ({ key, imageUrl: channelOf(state, key).imageUrl });
  // Serves both for buying an invite and, in a `received` move for the same invitee, for getting
  // the 300 zints back.
  const invite = { kind: 'invite-with-zints', amount: 300, from: owner } as const;

  return [
    giftFrom('tove', 'For the tomato advice. They lived!'),
    received(tip(person('marsh'), owner)),
    sent({
      kind: 'mint',
      amount: 120,
      assetName: 'Ridge at Dawn',
      assetImageUrl: mediaUrl('ridge-dawn.jpg'),
      assetChain: 'base',
      assetMintUrl: 'https://gallery.example/ridge-at-dawn',
    }),
    reward('weekly-trending', 250),
    giftTo('pilar', 'Thank you! 🔥'),
    received({
      kind: 'quib-in-channel-with-zints',
      amount: 50,
      from: person('okon'),
      channel: channel('growers'),
    }),
    giftFrom('hawker'),
    sent({ ...invite, inviteeEmail: 'maren@mail.example' }),
    sent(tip(owner, person('inez'))),
    sent({ kind: 'connect-app', amount: 75, app: person('sprocket') }),
    // A kind that the app doesn't know yet.
    reward('birthday-bonus' as Payment['kind'], 10),
    reward('channel-lead-rewards', 500),
    giftFrom('bram'),
    sent({ kind: 'quib-in-channel-with-zints', amount: 50, channel: channel('books') }),
    received({ ...invite, inviteeEmail: 'col@mail.example' }),
    giftTo('kaveh'),
    received({ kind: 'buy-zints', amount: 5_000 }),
    sent({ ...invite, inviteeEmail: 'col@mail.example' }),
    reward('invite-rewards', 150),
    received(tip(person('fenna'), owner)),
    sent({ kind: 'disconnect-app', amount: 50, app: person('ebb') }),
    giftFrom('sunniva', 'GM'),
    sent({ kind: 'mint', amount: 60 }),
    reward('builder-rewards', 1_000),
    giftTo('amaru', 'Welcome to Vellomire!'),
    sent({ ...invite, message: 'Bought an invite link.' }),
    reward('weekly-trending', 250),
    sent({ kind: 'create-channel', amount: 2_500, channel: channel('growers') }),
    received({ kind: 'create-channel', amount: 2_500, channel: { key: 'allotments' } }),
    sent({ kind: 'create-channel', amount: 2_500, channel: { key: 'allotments' } }),
    giftFrom('teodor', 'The seeds arrived, thank you'),
    reward('hub-runner-rewards', 750),
    sent(tip(owner, person('tove'))),
    sent({ kind: 'connect-app', amount: 75, app: person('ebb') }),
    received({ kind: 'buy-zints', amount: 5_000 }),
    giftFrom('hal', 'Welcome to Vellomire!'),
    reward('base-thank-you', 200),
    reward('minting-thank-you', 200),
    reward('invite-join', 50),
  ];
};

export const seedLedgers = ({ state, now }: Context & { now: number }) => {
  const owner = seededPerson(state, seededUsername);
  history(state).forEach((move, index) => {
    // Index 0 falls 1.2 days ago and the last, 38, falls 96.2 days ago. Even the newest is more
    // than a day old, so no seeded tip counts as today's gift.
    const entry = { ...move, timestamp: now - (index * 2.5 + 1.2) * oneDay };
    ledgerOf(state, owner).entries.push(entry);
    if (!move.from || !move.to) return;
    const isSent = move.type === 'send';
    // The copy keeps the amount, time, `from` and `to`; only the type is turned round, so a gift
    // that the owner sent shows as received by the other person.
    ledgerOf(state, isSent ? move.to : move.from).entries.push({
      ...entry,
      type: isSent ? 'receive' : 'send',
    });
  });

  // The oldest entry makes up each person's balance.
  const from = seededPerson(state, seededAdminUsername);
  for (const person of allPeople(state).values()) {
    // Works from the balance that the moves leave, so it has to come after them. The main
    // account's moves add up to 10,180, so it gets 1,820 to reach 12,000; pilar, who received 100,
    // gets 400 to reach 500.
    const amount = (balances[person.username ?? ''] ?? usualBalance) - balanceOf(state, person);
    // Earlier than the oldest move, at 96.2 days, so pushing this entry last keeps the ledger
    // newest first.
    const timestamp = now - 120 * oneDay;
    ledgerOf(state, person).entries.push({ kind: 'thank-you', type: 'receive', amount, from, timestamp });
  }
};
