import type { AppStateStatus } from 'react-native';

/** A stream message, in either direction; `messageType` determines the other fields. */
export type StreamMessage = {
  messageType: string;
  data?: string;
  payload?: Record<string, unknown>;
};

type StreamCallback = (received: { message: StreamMessage }) => void;

type Registration = { messageType: string; cbReferenceId: string; cb: StreamCallback };

/** Connection settings, read at connect time. */
type Access = {
  getUrl: () => string | undefined;
  /** Undefined while signed out. */
  getAuthTokenSource: () => (() => Promise<{ secret: string } | undefined>) | undefined;
};

const minDelay = 500;
const maxDelay = 8000;
/** The backend closes a socket whose token it refuses only after it has opened. */
const settlingTime = 1000;
/** After a longer absence, the phone may have ended the connection without closing the socket. */
const longestAbsence = 10_000;

const parse = (text: unknown): StreamMessage | undefined => {
  try {
    const message: unknown = JSON.parse(String(text));
    return typeof message === 'object' && message !== null ? (message as StreamMessage) : undefined;
  } catch {
    return undefined;
  }
};

/**
 * Maintains one authenticated socket to the backend. Checks periodically whether to reconnect, with backoff
 * after failures.
 */
export class MessageStream {
  private readonly callbacks = new Map<string, Map<string, StreamCallback>>();
  private readonly recoveryListeners = new Set<() => void>();
  private hasGap = false;
  private recovery: ReturnType<typeof setTimeout> | undefined;
  /** Connecting or open. Events from any other socket are ignored. */
  private socket: WebSocket | undefined;
  private isAuthenticated = false;
  private delay = minDelay;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private lastActiveAt = Date.now();

  constructor(private readonly access: Access) {}

  start = () => {
    this.delay = minDelay;
    this.timer = setTimeout(this.tick, this.delay);
  };

  stop = () => {
    clearTimeout(this.timer);
    this.release()?.close();
  };

  followAppState = (state: AppStateStatus) => {
    if (state !== 'active') this.lastActiveAt = Date.now();
    else if (Date.now() - this.lastActiveAt > longestAbsence) this.release()?.close();
  };

  /** Throws if there is no authenticated socket, so that the caller can fall back to another transport. */
  send = ({ message }: { message: StreamMessage }) => {
    if (!this.isAuthenticated || this.socket?.readyState !== WebSocket.OPEN)
      throw new Error('No current WebSocket reference found to send message');
    this.socket.send(JSON.stringify(message));
  };

  /** Registering again under the same type and id replaces the callback. */
  registerOnMessageCallback = ({ messageType, cbReferenceId, cb }: Registration) => {
    const ofType = this.callbacks.get(messageType) ?? new Map<string, StreamCallback>();
    this.callbacks.set(messageType, ofType.set(cbReferenceId, cb));
  };

  /** Called when the stream works again after a failure. What the backend sent meanwhile is not repeated. */
  onRecovery = (listener: () => void) => {
    this.recoveryListeners.add(listener);
    return () => void this.recoveryListeners.delete(listener);
  };

  private readonly tick = () => {
    const url = this.access.getUrl();
    if (!this.socket && url && this.access.getAuthTokenSource()) this.connect(url);
    this.timer = setTimeout(this.tick, this.delay);
  };

  private connect(url: string) {
    try {
      const socket = new WebSocket(url);
      this.socket = socket;
      socket.onopen = () => this.authenticate(socket);
      socket.onmessage = ({ data }) => {
        if (socket === this.socket) this.dispatch(data);
      };
      socket.onclose = () => {
        if (socket !== this.socket) return;
        this.release();
        this.slowDown();
      };
    } catch {
      this.release();
      this.slowDown();
    }
  }

  private async authenticate(socket: WebSocket) {
    if (socket !== this.socket) return;
    this.delay = minDelay;
    try {
      const token = await this.access.getAuthTokenSource()?.();
      if (socket !== this.socket) return;
      if (!token) throw new Error('No auth token for the stream');
      socket.send(JSON.stringify({ messageType: 'authenticate', data: `Bearer ${token.secret}` }));
      this.isAuthenticated = true;
      if (this.hasGap) this.recovery = setTimeout(this.reportRecovery, settlingTime);
    } catch {
      if (socket !== this.socket) return;
      this.release()?.close();
      this.delay = maxDelay;
    }
  }

  private readonly reportRecovery = () => {
    this.hasGap = false;
    for (const listener of this.recoveryListeners) listener();
  };

  private dispatch(text: unknown) {
    const message = parse(text);
    if (!message) return;
    try {
      for (const cb of this.callbacks.get(message.messageType)?.values() ?? []) cb({ message });
    } catch {
      // A feature that can't handle a message must not take the stream down.
    }
  }

  private release() {
    const { socket } = this;
    this.socket = undefined;
    this.isAuthenticated = false;
    this.hasGap = true;
    clearTimeout(this.recovery);
    return socket;
  }

  private slowDown() {
    this.delay = Math.min(this.delay * 2, maxDelay);
  }
}
