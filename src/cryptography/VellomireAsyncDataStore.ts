/*
 * Gives the platform's asynchronous store typed access through JSON and a fixed scheme of keys.
 * Channels, conversations and decrypted messages each have an entry of their own, while the fetch
 * and read times share one map per kind. Changes to those maps go through a queue, because each
 * rewrites the whole map.
 */
import { keccak_256 } from '@noble/hashes/sha3';
import { bytesToHex } from '@noble/hashes/utils';
import { asyncStore } from '@/platform/asyncStore';
import { createQueue } from '@/utilities/createQueue';

type TimesKey = 'last-fetches' | 'last-reads';
type Times = Record<string, number>;

/**
 * Hashing gives a key of fixed length for a reference of any shape. The order of properties
 * counts: `{a: 1, b: 2}` and `{b: 2, a: 1}` lead to different entries.
 */
const messageKey = (reference: unknown) => `msg:${bytesToHex(keccak_256(JSON.stringify(reference)))}`;

/** The JSON store of the end-to-end layer. It isn't encrypted: secret keys belong in the key store. */
export class VellomireAsyncDataStore {
  private readonly inOrder = createQueue();

  async getItem<Value>(key: string, fallback: Value): Promise<Value> {
    try {
      // A stored null gives the fallback too, whereas a stored 0 or false comes back as it is.
      return JSON.parse((await asyncStore.getItem(key)) ?? '') ?? fallback;
    } catch {
      // A failed read of the store ends here as well, so callers can't tell it from a missing
      // value.
      return fallback;
    }
  }

  setItem(key: string, value: unknown) {
    // `JSON.stringify(undefined)` isn't a string, so null is written instead. `getItem` answers
    // that with its fallback, which makes setting undefined work like clearing.
    return asyncStore.setItem(key, JSON.stringify(value ?? null));
  }

  getSyncChannelKey(channelId: string) {
    return this.getItem<unknown>(`channelkey:${channelId}`, undefined);
  }

  setSyncChannelKey(channelId: string, value: unknown) {
    return this.setItem(`channelkey:${channelId}`, value);
  }

  getRatchetState(conversationId: string) {
    return this.getItem<unknown>(`conv:${conversationId}`, undefined);
  }

  setRatchetState(conversationId: string, state: unknown) {
    return this.setItem(`conv:${conversationId}`, state);
  }

  getDecryptedMessage(reference: unknown) {
    return this.getItem<unknown>(messageKey(reference), undefined);
  }

  setDecryptedMessage(reference: unknown, value: unknown) {
    return this.setItem(messageKey(reference), value);
  }

  private async getTime(key: TimesKey, conversationId: string) {
    return (await this.getItem<Times>(key, {}))[conversationId] ?? 0;
  }

  private setTime(key: TimesKey, conversationId: string, time: number) {
    // Reading and writing form one step of the queue. Without it, two calls for conversations a
    // and b could both read `{}`, and the later write would drop the earlier time.
    return this.inOrder(async () =>
      this.setItem(key, { ...(await this.getItem<Times>(key, {})), [conversationId]: time }),
    );
  }

  getLastConversationFetchTime(conversationId: string) {
    return this.getTime('last-fetches', conversationId);
  }

  setLastConversationFetchTime(conversationId: string, time: number) {
    return this.setTime('last-fetches', conversationId, time);
  }

  getLastConversationReadTime(conversationId: string) {
    return this.getTime('last-reads', conversationId);
  }

  setLastConversationReadTime(conversationId: string, time: number) {
    return this.setTime('last-reads', conversationId, time);
  }

  clearConversationFetchTimes() {
    // Uses the same queue, so that a `setTime` already under way can't write the old times back
    // afterwards.
    return this.inOrder(() => this.setItem('last-fetches', {}));
  }

  getLastSyncTime() {
    return this.getItem('sync-channel-time', 0);
  }

  setLastSyncTime(time = Date.now()) {
    return this.setItem('sync-channel-time', time);
  }
}
