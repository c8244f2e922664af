type InternalEventData = {
  on?: string;
  channel?: string;
  feed?: string;
  quibHash?: string;
  [field: string]: unknown;
};

export type InternalEvent = {
  type: 'quib-view' | 'quib-interaction' | 'frame-launch';
  data: InternalEventData;
  ts: number;
};

export type NewInternalEvent = Omit<InternalEvent, 'ts'>;

/** A quib view in the format sent with feed requests. */
export type QuibViewEvent = { ts: number; hash: string; on?: string; channel?: string; feed?: string };

const normalDelay = 5000;
const urgentDelay = 1000;

/** Collects events of one signed-in session and posts them in batches. */
export class InternalEventBatcher {
  private queue: InternalEvent[] = [];
  /** The time of each queued quib view; a quib is counted once per batch. */
  private viewedAt = new Map<string, number>();
  private timer: ReturnType<typeof setTimeout> | undefined;

  constructor(private post: (events: InternalEvent[]) => Promise<unknown>) {}

  postWith = (post: (events: InternalEvent[]) => Promise<unknown>) => {
    this.post = post;
  };

  track = (...events: NewInternalEvent[]) => {
    this.stamp(events);
    if (this.timer === undefined) this.arm(normalDelay);
  };

  trackUrgent = (...events: NewInternalEvent[]) => {
    this.stamp(events);
    clearTimeout(this.timer);
    this.arm(urgentDelay);
  };

  /** Removes the queued quib views, to be sent with a feed request. */
  takeQuibViews = (): QuibViewEvent[] => {
    const views: QuibViewEvent[] = [];
    this.queue = this.queue.filter(({ type, ts, data: { quibHash: hash, on, channel, feed } }) => {
      if (type !== 'quib-view' || hash === undefined) return true;
      views.push({ ts, hash, on, channel, feed });
      return false;
    });
    this.viewedAt.clear();
    return views;
  };

  giveBackQuibViews = (views: readonly QuibViewEvent[]) => {
    for (const { ts, hash, on, channel, feed } of views)
      this.enqueue({ type: 'quib-view', data: { quibHash: hash, on, channel, feed }, ts });
  };

  /** Ends the session, so that queued events aren't sent under the next account. */
  stop = () => clearTimeout(this.timer);

  private stamp(events: NewInternalEvent[]) {
    for (const event of events) this.enqueue({ ...event, ts: Date.now() });
  }

  private enqueue(event: InternalEvent) {
    const { quibHash } = event.data;
    if (event.type === 'quib-view' && quibHash !== undefined) {
      const viewedAt = this.viewedAt.get(quibHash);
      if (viewedAt !== undefined && viewedAt <= event.ts) return;
      this.viewedAt.set(quibHash, event.ts);
    }
    this.queue.push(event);
  }

  private arm(delay: number) {
    const timer = setTimeout(async () => {
      await this.flush();
      if (this.timer === timer) this.timer = undefined;
    }, delay);
    this.timer = timer;
  }

  private async flush() {
    if (this.queue.length === 0) return;
    const { queue, viewedAt } = this;
    this.queue = [];
    this.viewedAt = new Map();
    try {
      await this.post(queue);
    } catch {
      this.viewedAt = new Map([...this.viewedAt, ...viewedAt]);
      this.queue.push(...queue);
    }
  }
}
