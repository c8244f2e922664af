import { type ChildProcess, type SpawnOptions, spawn } from 'node:child_process';
import { createServer } from 'node:net';
import { resolve } from 'node:path';
import { setTimeout as wait } from 'node:timers/promises';

export const root = resolve(__dirname, '..');

const running = new Set<ChildProcess>();

const endAll = () => {
  for (const child of running) child.kill();
};
process.on('exit', endAll);
for (const signal of ['SIGINT', 'SIGTERM'] as const) process.on(signal, () => process.exit());

/** Starts a command that ends with this process. */
export const start = (command: string, argv: string[], options: SpawnOptions = {}) => {
  const child = spawn(command, argv, { cwd: root, stdio: 'inherit', ...options });
  running.add(child);
  child.once('exit', () => running.delete(child));
  return child;
};

/** The wanted port, or the next one that is free. */
export const findPort = (wanted: number): Promise<number> =>
  new Promise(found => {
    const probe = createServer();
    probe.once('error', () => found(findPort(wanted + 1)));
    probe.listen(wanted, '127.0.0.1', () => probe.close(() => found(wanted)));
  });

/** Polls until the server responds. If the server exits instead, so does this process. */
export const fetchWhenUp = async (url: string): Promise<string> => {
  for (;;) {
    const response = await fetch(url).catch(() => undefined);
    if (response) return response.text();
    await wait(250);
  }
};
