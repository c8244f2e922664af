import {
  getOptimisticMessageFromSendDirectQuibData,
  type SendDirectQuibData,
} from '@/api/directQuibs/optimisticMessage';
import type { SendProgress } from '@/api/directQuibs/send';
import type { DirectQuibMessage } from '@/api/records/DirectQuibMessage';
import { trackError } from '@/errors/trackError';
import { claim } from '@/platform/otherTabs';
import { withTimeout } from '@/utilities/withTimeout';
import { afterFailure, isAnswer, nextToSend } from './rules';
import { storedQueue } from './storedQueue';

const retryDelay = 3000;

/** A message is sent although the device can't store it. */
const longestStoring = 5000;

export type OutboxServices = {
  /** Whether requests now go out as this account. That changes before the outbox is stopped. */
  isSignedIn: (zun: number) => boolean;
  /** One attempt; rejects if it failed. */
  send: (attempt: {
    data: SendDirectQuibData;
    progress: SendProgress;
    isSenderSignedIn: () => boolean;
  }) => Promise<unknown>;
  /** Whether the backend holds the message. Rejects if it can't be reached. */
  isDelivered: (data: SendDirectQuibData) => Promise<boolean>;
  /** Takes the message out of the cache. */
  withdraw: (data: SendDirectQuibData) => void;
};

type DroppedListener = (data: SendDirectQuibData, error: unknown) => Promise<unknown>;

type Entry = {
  messageId: string;
  data: SendDirectQuibData;
  /** Built once, so that its row doesn't re-render. */
  pendingCopy: DirectQuibMessage;
  storing: Promise<unknown>;
  progress: SendProgress;
  failures: number;
  wasAnswered: boolean;
  /** Resolves to whether the latest attempt succeeded. */
  attempt?: Promise<boolean>;
};

const toEntry = (data: SendDirectQuibData, storing: Promise<unknown> = Promise.resolve()): Entry => ({
  messageId: data.messageId,
  data,
  pendingCopy: getOptimisticMessageFromSendDirectQuibData(data),
  storing,
  progress: {},
  failures: 0,
  wasAnswered: false,
});

/**
 * One account's queue of unsent messages. It sends one at a time, in rounds, and keeps each message stored until
 * the backend has it or the sender has been told. The backend stores an id once, so sending again is always safe.
 * A browser tab leaves the messages of another alone until that one is closed.
 */
export class Outbox {
  private queue: Entry[] = [];
  private pendingCopies: DirectQuibMessage[] = [];
  private successfulSends = 0;
  private loading: Promise<void> | undefined;
  private isStarted = false;
  private isInRound = false;
  private timer: ReturnType<typeof setTimeout> | undefined;
  /** By the id of each message that this outbox has had: gives up this tab's claim to it. */
  private readonly claims = new Map<string, () => void>();
  private readonly listeners = new Set<() => void>();
  private droppedListener: DroppedListener | undefined;

  constructor(
    private readonly zun: number,
    private readonly services: OutboxServices,
  ) {}

  start = () => {
    this.isStarted = true;
    void this.runRound();
  };

  /** Unsent messages stay stored for the account's next outbox. */
  stop = () => {
    this.isStarted = false;
    clearTimeout(this.timer);
    for (const release of this.claims.values()) release();
  };

  /** For when another browser tab may have left messages behind. */
  lookAgain = () => {
    this.loading = undefined;
    void this.runRound();
  };

  /**
   * Resolves once the message is stored, and the text that was in the field is no draft any more. Another account's
   * message is only stored, for that account.
   */
  enqueue = ({ data, text }: { data: SendDirectQuibData; text?: string }) => {
    if (data.zun === this.zun) void this.claim(data);
    const storing = storedQueue.add(data, text);
    if (data.zun === this.zun) {
      this.successfulSends = 0;
      this.setQueue([...this.queue, toEntry(data, storing)]);
      void this.runRound();
    }
    return storing;
  };

  /**
   * Takes a message out of the queue. Resolves, once a running send has ended, to whether that was too late; to
   * undefined if the message wasn't queued.
   */
  cancel = async (messageId: string) => {
    const entry = this.queue.find(queued => queued.messageId === messageId);
    if (!entry) return undefined;
    this.remove(entry);
    this.services.withdraw(entry.data);
    return { wasSent: !!(await entry.attempt) };
  };

  /** Failures from before the app was in the background say nothing about the connection now. */
  forgetFailures = () => {
    this.successfulSends = 0;
    for (const entry of this.queue) entry.failures = 0;
  };

  /** Newest first, like every list of messages. */
  getPendingCopies = () => this.pendingCopies;

  subscribe = (listener: () => void) => {
    this.listeners.add(listener);
    return () => void this.listeners.delete(listener);
  };

  /** The listener tells the sender, and keeps the text. While there is none, no message is dropped. */
  onDropped = (listener: DroppedListener) => {
    this.droppedListener = listener;
    return () => {
      if (this.droppedListener === listener) this.droppedListener = undefined;
    };
  };

  private readonly isSenderSignedIn = () => this.isStarted && this.services.isSignedIn(this.zun);

  private setQueue(queue: Entry[]) {
    this.queue = queue;
    this.pendingCopies = queue.map(entry => entry.pendingCopy).reverse();
    for (const listener of this.listeners) listener();
  }

  private remove(entry: Entry) {
    this.setQueue(this.queue.filter(queued => queued !== entry));
    void storedQueue.remove(entry.data).then(this.claims.get(entry.messageId));
  }

  private claim({ messageId }: SendDirectQuibData) {
    const until = new Promise<void>(release => this.claims.set(messageId, release));
    return claim(`direct-quib-${messageId}`, until);
  }

  private readonly takeOver = async (data: SendDirectQuibData) => {
    if (!this.isStarted || this.claims.has(data.messageId)) return false;
    if (await this.claim(data)) return true;
    this.claims.delete(data.messageId);
    this.loading = undefined;
    return false;
  };

  private async load() {
    const restored = await storedQueue.load(this.zun, this.takeOver);
    if (restored.length) this.setQueue([...restored.map(data => toEntry(data)), ...this.queue]);
  }

  private readonly runRound = async () => {
    if (!this.isStarted || this.isInRound) return;
    this.isInRound = true;
    clearTimeout(this.timer);
    this.loading ??= this.load();
    await this.loading;

    const triedIds = new Set<string>();
    while (this.isSenderSignedIn()) {
      const entry = nextToSend(this.queue, triedIds);
      if (!entry) break;
      triedIds.add(entry.messageId);
      entry.attempt = this.send(entry);
      await entry.attempt;
    }

    this.isInRound = false;
    // Without `loading`, another tab still has messages, and may be closed.
    if (this.isStarted && (this.queue.length || !this.loading))
      this.timer = setTimeout(this.runRound, retryDelay);
  };

  private async send(entry: Entry) {
    const { data, progress, storing } = entry;
    // Until then, a reload brings the text back into its field, to be sent again.
    await withTimeout(longestStoring, storing).catch(() => {});
    if (!this.isStillWanted(entry)) return false;
    try {
      await this.services.send({ data, progress, isSenderSignedIn: this.isSenderSignedIn });
    } catch (error) {
      await this.handleFailure(entry, error).catch(trackError);
      return false;
    }
    this.successfulSends += 1;
    this.remove(entry);
    return true;
  }

  private isStillWanted(entry: Entry) {
    return this.isSenderSignedIn() && this.queue.includes(entry);
  }

  private async handleFailure(entry: Entry, error: unknown) {
    if (!this.isStillWanted(entry)) return;
    const verdict = afterFailure({
      error,
      earlierFailures: entry.failures,
      successfulSends: this.successfulSends,
    });
    entry.failures += 1;
    entry.wasAnswered ||= isAnswer(error);
    if (verdict !== 'refused') trackError(error);
    if (verdict === 'keep') return;

    // An earlier attempt may have arrived, with only its response lost.
    const isDelivered = await this.services.isDelivered(entry.data);
    if (!this.isStillWanted(entry)) return;
    if (!isDelivered) {
      if (!this.droppedListener) return;
      this.services.withdraw(entry.data);
      await this.droppedListener(entry.data, error);
    }
    // A refusal shows that the connection works, as a success does.
    if (verdict === 'refused') this.successfulSends += 1;
    this.remove(entry);
  }
}
