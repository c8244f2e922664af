import type { Server } from 'node:http';
import { WebSocket, WebSocketServer } from 'ws';
import { type Account, accountByToken } from '../signIn/state';
import type { Person } from '../users/state';
import type { Context } from './backend';
import { serialize } from './exchange';

export type StreamMessage = { messageType: string; data?: string; payload?: unknown };

export type Stream = {
  /** Sends a message to every open app of one person. */
  send: (to: { zun: number }, message: StreamMessage) => void;
  /** Sends a message to every authenticated socket, and returns how many there are. */
  broadcast: (message: StreamMessage) => number;
  /** The people who have the app open. */
  viewers: () => Person[];
  close: () => void;
};

type Client = { socket: WebSocket; origin: string; token?: string };

const policyViolation = 1008;

const parse = (text: string): StreamMessage | undefined => {
  try {
    const message = JSON.parse(text);
    return typeof message.messageType === 'string' ? message : undefined;
  } catch {
    return undefined;
  }
};

/** One socket for each open app. A socket sends and receives nothing without a valid auth token. */
export const createStream = (server: Server, getContext: () => Context): Stream => {
  const sockets = new WebSocketServer({ server, path: '/stream' });
  const clients = new Set<Client>();
  // Errors of the HTTP server are repeated here; its owner handles them.
  sockets.on('error', () => {});

  // Looked up each time: the token may have been revoked, or the state reset.
  const accountOfClient = ({ token }: Client) => accountByToken(getContext().state, token);

  const receive = async (client: Client, message: StreamMessage) => {
    if (message.messageType === 'authenticate') {
      client.token = String(message.data).replace(/^Bearer /, '');
      if (!accountOfClient(client)) client.socket.close(policyViolation, 'invalid_auth_token');
      return;
    }
    const context = getContext();
    const viewer = accountOfClient(client)?.person;
    if (viewer)
      await context.registry.streamHandlers.get(message.messageType)?.({ ...context, viewer, message });
  };

  sockets.on('connection', (socket, request) => {
    const client = { socket, origin: `http://${request.headers.host}` };
    clients.add(client);
    socket.on('error', () => socket.terminate());
    socket.on('close', () => clients.delete(client));
    socket.on('message', text => {
      const message = parse(String(text));
      if (!message) return;
      receive(client, message).catch(error =>
        getContext().settings.log(`Stream message ${message.messageType} failed: ${error}`),
      );
    });
  });

  const sendWhere = (isRecipient: (account: Account) => boolean, message: StreamMessage) => {
    const recipients = [...clients].filter(client => {
      const account = accountOfClient(client);
      return client.socket.readyState === WebSocket.OPEN && account && isRecipient(account);
    });
    for (const { socket, origin } of recipients) socket.send(serialize(message, origin));
    return recipients.length;
  };

  return {
    send: ({ zun }, message) => void sendWhere(({ person }) => person?.zun === zun, message),
    broadcast: message => sendWhere(() => true, message),
    viewers: () => [...new Set([...clients].flatMap(client => accountOfClient(client)?.person ?? []))],
    close: () => {
      for (const socket of sockets.clients) socket.terminate();
      sockets.close();
    },
  };
};
