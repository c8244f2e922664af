import type { Server } from 'node:http';
import { WebSocket, WebSocketServer } from 'ws';
import type { Person, State } from '../state/state';

type StreamMessage = { messageType: string; data?: string; payload?: unknown };

const policyViolation = 1008;

const parse = (text: string): Partial<StreamMessage> => {
  try {
    return JSON.parse(text) ?? {};
  } catch {
    return {};
  }
};

/** Keeps a socket for each open app; it hears something once it has shown its auth token. */
export const createStream = (server: Server, currentState: () => State) => {
  const sockets = new WebSocketServer({ server, path: '/stream' });
  const viewers = new Map<WebSocket, Person | undefined>();
  // Those of the server itself come here as well, and are the business of whoever started it.
  sockets.on('error', () => {});

  sockets.on('connection', socket => {
    socket.on('error', () => socket.terminate());
    socket.on('close', () => viewers.delete(socket));
    socket.on('message', text => {
      const { messageType, data = '' } = parse(String(text));
      if (messageType !== 'authenticate') return;
      const { accounts, tokens } = currentState();
      const address = tokens.get(data.replace(/^Bearer /, ''));
      if (address) viewers.set(socket, accounts.get(address)?.person);
      else socket.close(policyViolation, 'invalid_auth_token');
    });
  });

  return {
    /** Sends each viewer what `write` has for them. */
    send: (write: (viewer?: Person) => StreamMessage) => {
      for (const [socket, viewer] of viewers) {
        if (socket.readyState === WebSocket.OPEN) socket.send(JSON.stringify(write(viewer)));
      }
      return viewers.size;
    },
    close: () => {
      for (const socket of sockets.clients) socket.terminate();
      sockets.close();
    },
  };
};
