/*
 * Covers creating a channel for zints, reading its settings and updating it, including handing it
 * to a new owner. Creation checks the key and the quoted price, takes the payment, then registers
 * the channel and admits its owner. Updates run every check before the first write, so a rejected
 * request changes nothing.
 */
import { done, type Handlers, HttpError } from '../core/handler';
import type { State } from '../core/state';
import { personOf } from '../users/state';
import { balanceOf, once, spend } from '../zints/ledger';
import { builtInFeeds } from './records';
import { admit, requireManager, requireOwner } from './roles';
import { addChannel, allChannels, channelOf } from './state';

const zintsCostPerYear = 2500;

/**
 * Allows 1 to 16 lowercase letters, digits and hyphens, not starting with a hyphen: "sea-swims"
 * passes, "-walks" and "Walks" fail.
 */
const isValidKey = (key: string) => /^[0-9a-z][0-9a-z-]{0,15}$/.test(key);

/**
 * Built-in feeds open under their keys just as channels do, so a channel may not reuse one.
 */
const isAvailable = (state: State, key: string) =>
  key !== 'home' && !builtInFeeds.has(key) && !allChannels(state).has(key);

/**
 * An undefined text means the field is not being changed and passes. Both bounds are inclusive.
 */
const checkLength = (what: string, text: string | undefined, min: number, max: number) => {
  if (text !== undefined && (text.length < min || text.length > max))
    throw new HttpError(400, 'invalid_length', `The ${what} must have ${min} to ${max} characters`);
};

export const ownershipHandlers: Handlers = {
  getChannelCreationInfo: ({ viewer, state }) => {
    const zintsBalance = balanceOf(state, viewer);
    // A balance of exactly 2500 is enough.
    const channelCreationPossible = zintsBalance >= zintsCostPerYear;
    const infoMessage = channelCreationPossible ? undefined : 'You need more zints to create a channel.';
    return { result: { channelCreationPossible, infoMessage, zintsCostPerYear, zintsBalance } };
  },

  validateNewChannelKey: ({ input: { channelKey }, state }) => ({
    result: { valid: isValidKey(channelKey), available: isAvailable(state, channelKey) },
  }),

  createChannel: context =>
    once(context, context.input.idempotencyKey, () => {
      const { input, viewer, state } = context;
      const { key } = input;
      if (!key || !isValidKey(key))
        throw new HttpError(400, 'invalid_channel_key', 'This name is not allowed');
      if (!isAvailable(state, key)) throw new HttpError(400, 'channel_key_taken', 'This name is taken');
      // The client sends the price it showed, so nobody is charged an amount they did not see.
      if (input.zintsCost !== zintsCostPerYear)
        throw new HttpError(400, 'price_changed', 'The price has changed');
      // Payment comes after all the checks, so a refused key or price costs nothing, and before
      // the channel exists.
      spend(context, viewer, { kind: 'create-channel', amount: zintsCostPerYear, channel: { key } });
      // addChannel already makes the owner a member; admit adds them as a follower too.
      admit(addChannel(state, { key, name: key, leadZun: viewer.zun }), viewer.zun);
      return done;
    }),

  getChannelSettings: ({ input, viewer, state }) => {
    const { key, membersOnly } = requireManager(channelOf(state, input.key), viewer);
    return { result: { settings: { key, publicQuibbing: !membersOnly } } };
  },

  updateChannel: ({ input, viewer, state }) => {
    const { name, description, imageUrl, headerImageUrl, headerAction, publicQuibbing, ownerZun } = input;
    // Moderators may edit the texts and pictures, but posting rights and ownership are for the
    // owner.
    const needsOwner = publicQuibbing !== undefined || ownerZun !== undefined;
    const channel = (needsOwner ? requireOwner : requireManager)(channelOf(state, input.key), viewer);
    const owner = ownerZun === undefined ? undefined : personOf(state, ownerZun);
    checkLength('name', name, 1, 32);
    checkLength('description', description, 0, 256);
    // Half a link counts as a link: a title without a target becomes an empty target below and
    // fails the minimum of 1.
    const hasLink = !!(headerAction?.title || headerAction?.target);
    if (hasLink) {
      checkLength('link title', headerAction?.title ?? '', 1, 16);
      checkLength('link target', headerAction?.target ?? '', 1, 256);
    }

    // Only undefined or null keeps the old value, so an empty description clears it.
    channel.name = name ?? channel.name;
    channel.description = description ?? channel.description;
    channel.imageUrl = imageUrl ?? channel.imageUrl;
    channel.headerImageUrl = headerImageUrl ?? channel.headerImageUrl;
    // A headerAction with neither title nor target removes the link; leaving it out keeps the
    // current one.
    if (headerAction) channel.headerAction = hasLink ? headerAction : undefined;
    if (publicQuibbing !== undefined) channel.membersOnly = !publicQuibbing;
    if (owner) {
      channel.leadZun = owner.zun;
      // The new owner is recorded in leadZun alone, and a leftover ban would stop them from
      // quibbing. The previous owner remains a member, without moderator rights.
      for (const zuns of [channel.moderators, channel.invites, channel.banned]) zuns.delete(owner.zun);
      admit(channel, owner.zun);
    }
    return done;
  },
};
