/*
 * Holds messages by channel id for callers who are known only by an Ed25519 public key. Each
 * request is signed over a text built for its action, and `callerOf` turns a valid one into the
 * key that then counts as author or reader. Posting creates the channel, and reading returns what
 * others posted until the caller marks it as read.
 */
import { createHash, createPublicKey, verify } from 'node:crypto';
import { syncChannelTexts } from '@/api/devices/signedTexts';
import type { SyncChannelCaller, SyncChannelMessage } from '@/api/records/SyncChannelMessage';
import { done, found, HttpError, type PublicHandlers } from '../core/handler';
import { defineState } from '../core/state';

/**
 * `author` and `readers` hold keys in the spelling that `callerOf` returns, so they can be
 * compared as strings.
 */
type Posted = { message: SyncChannelMessage; author: string; readers: Set<string> };

const allChannels = defineState(() => new Map<string, Posted[]>());

/** Node decodes base64 and base64url alike. */
const decode = (text: string) => Buffer.from(text, 'base64');

const isSigned = ({ base64PublicKey, base64Signature }: SyncChannelCaller, text: string) => {
  try {
    // A JWK carries the raw key as base64url, hence the second encoding. Ed25519 does its own
    // hashing, so `verify` gets null for the digest.
    const jwk = { kty: 'OKP', crv: 'Ed25519', x: decode(base64PublicKey).toString('base64url') };
    return verify(
      null,
      Buffer.from(text),
      createPublicKey({ key: jwk, format: 'jwk' }),
      decode(base64Signature),
    );
  } catch {
    // A malformed key makes `createPublicKey` throw; the caller then gets a 400 like that for a
    // wrong signature.
    return false;
  }
};

/** The caller's key, once it has proved that it signed the text. */
const callerOf = (caller: SyncChannelCaller, text: string) => {
  if (!isSigned(caller, text)) throw new HttpError(400, 'invalid_signature');
  // Encoding the decoded bytes again gives one spelling for each key, whether it came as base64 or
  // base64url.
  return decode(caller.base64PublicKey).toString('base64');
};

/** The mailbox through which two devices pair. The new device has no account yet, so keys identify the callers. */
export const syncChannelHandlers: PublicHandlers = {
  updateSyncChannel: ({ state, input }) => {
    const { channelId, message, messageHash, base64Signature } = input;
    const author = callerOf(input, syncChannelTexts.post(channelId, messageHash));
    // The signed text is built from the hash, not the message, so this comparison is what ties the
    // message to the signature.
    if (typeof message !== 'string' || createHash('sha256').update(message).digest('hex') !== messageHash)
      throw new HttpError(400, 'invalid_message_hash');
    const channel = allChannels(state).get(channelId) ?? [];
    allChannels(state).set(channelId, channel);
    // Posting the same message twice keeps the first copy, with its author and readers.
    if (!channel.some(posted => posted.message.messageHash === messageHash)) {
      const stored = { channelId, message, messageHash, base64PublicKey: author, base64Signature };
      channel.push({ message: stored, author, readers: new Set() });
    }
    return done;
  },

  getSyncChannel: ({ state, input }) => {
    const reader = callerOf(input, syncChannelTexts.read(input.channelId));
    // Reading marks nothing: a message comes back until `markSyncChannelMessageRead` adds the
    // reader. An unknown channel gives an empty list.
    const unread = (allChannels(state).get(input.channelId) ?? []).filter(
      ({ author, readers }) => author !== reader && !readers.has(reader),
    );
    return { result: { messages: unread.map(({ message }) => message) } };
  },

  markSyncChannelMessageRead: ({ state, input }) => {
    const { channelId, messageHash } = input;
    const reader = callerOf(input, syncChannelTexts.mark(channelId, messageHash));
    const posted = allChannels(state)
      .get(channelId)
      ?.find(({ message }) => message.messageHash === messageHash);
    found(posted, 'message').readers.add(reader);
    return done;
  },

  deleteSyncChannel: ({ state, input }) => {
    const caller = callerOf(input, syncChannelTexts.delete(input.channelId));
    const channel = found(allChannels(state).get(input.channelId), 'channel');
    // Having read the channel isn't enough to delete it; the key must have posted there.
    if (!channel.some(({ author }) => author === caller)) throw new HttpError(403, 'not_in_channel');
    allChannels(state).delete(input.channelId);
    return done;
  },
};
