import { spawn } from 'node:child_process';
import { createRequire } from 'node:module';

export class RpcError extends Error {
  constructor(readonly details: { code: number; message: string; data?: unknown }) {
    super(details.message);
  }
}

type Rpc = <Result = unknown>(method: string, params?: unknown[]) => Promise<Result>;

const findBinary = () => {
  const { platform, arch } = process;
  const name = `@foundry-rs/anvil-${platform}-${arch === 'x64' ? 'amd64' : arch}`;
  return createRequire(__filename).resolve(`${name}/bin/${platform === 'win32' ? 'anvil.exe' : 'anvil'}`);
};

/**
 * Ends the node when its input closes, which also happens when this process is killed and can't clean up.
 * Windows ends child processes with their parent anyway.
 */
const withWatchdog = 'exec 3<&0; (read -r line <&3; kill $$) >/dev/null 2>&1 & exec "$0" "$@"';

/** Starts an EVM node on a free port. It mines only when told to, and writes nothing to disk. */
export const startAnvil = async ({ chainId, genesisAt }: { chainId: number; genesisAt: number }) => {
  const options = [
    ...['--port', '0', '--chain-id', String(chainId), '--timestamp', String(genesisAt), '--accounts', '0'],
    ...['--prune-history', '16', '--no-mining', '--no-cors', '--auto-impersonate'],
  ];
  const child =
    process.platform === 'win32'
      ? spawn(findBinary(), options)
      : spawn('/bin/sh', ['-c', withWatchdog, findBinary(), ...options]);
  let output = '';
  child.stderr.on('data', text => {
    output += text;
  });
  const ended = new Promise<unknown>(resolve => child.once('error', resolve).once('close', resolve));

  const url = await new Promise<string>((resolve, reject) => {
    const listen = (text: Buffer) => {
      output += text;
      const address = /Listening on (\S+)\s/.exec(output)?.[1];
      if (!address) return;
      // The node logs every call; unread, that would fill the pipe.
      child.stdout.off('data', listen).resume();
      resolve(`http://${address}`);
    };
    child.stdout.on('data', listen);
    void ended.then(reason => reject(new Error(output.trim().split('\n').at(-1) || `ended with ${reason}`)));
  });

  const rpc: Rpc = async (method, params = []) => {
    const response = await fetch(url, {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ jsonrpc: '2.0', id: 1, method, params }),
    });
    const { result, error } = await response.json();
    if (error) throw new RpcError(error);
    return result;
  };

  const stop = async () => {
    child.kill('SIGKILL');
    await ended;
  };
  return { rpc, stop, pid: child.pid };
};
