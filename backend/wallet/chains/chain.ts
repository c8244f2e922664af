import { EventEmitter } from 'node:events';
import {
  type Address,
  createPublicClient,
  custom,
  erc20Abi,
  type Hex,
  keccak256,
  parseGwei,
  parseTransaction,
  type RpcBlock,
  type RpcTransactionReceipt,
  recoverTransactionAddress,
  type TransactionSerialized,
  toHex,
  zeroAddress,
} from 'viem';
import { RpcError, startAnvil } from './anvil';
import { lower, revertingCode } from './contracts';

/** What a test can do to the chains. One record serves all of them, also those that start later. */
export type Controls = { isHeld: boolean; revertNext: boolean };

export type Call = { from: Address; to?: Address; value?: bigint; data?: Hex };

export type MinedTransaction = Call & {
  hash: Hex;
  /** In milliseconds. */
  timestamp: number;
  succeeded: boolean;
  logs: RpcTransactionReceipt['logs'];
};

type ChainOptions = {
  id: number;
  controls: Controls;
  /** How long a transaction waits for its block, in milliseconds. */
  blockTakes: number;
  onMined: (transaction: MinedTransaction) => Promise<void>;
  onError: (error: unknown) => void;
};

/** The first transaction sent with a nonce, and the one that stands now. */
type Waiting = { first: Hex; last: Hex; reverts: boolean };

export type Chain = Awaited<ReturnType<typeof startChain>>;

const baseFee = toHex(parseGwei('1'));
/** Leaves room for a seeded history. */
const chainAge = 100 * 86_400;

export const nowInSeconds = () => Math.floor(Date.now() / 1000);

const feesOf = (raw: Hex) => {
  const { gasPrice, maxFeePerGas = gasPrice, maxPriorityFeePerGas = gasPrice } = parseTransaction(raw);
  return { cap: maxFeePerGas ?? 0n, tip: maxPriorityFeePerGas ?? 0n };
};

/** Public nodes want a tenth more of both fees; this one would accept one wei. */
const outbids = (raw: Hex, former: Hex) =>
  (['cap', 'tip'] as const).every(fee => feesOf(raw)[fee] >= (feesOf(former)[fee] * 110n) / 100n);

/** Starts one chain's node, and mines a block a moment after each transaction. */
export const startChain = async ({ id, controls, blockTakes, onMined, onError }: ChainOptions) => {
  let lastBlockAt = nowInSeconds() - chainAge;
  const { rpc, stop, pid } = await startAnvil({ chainId: id, genesisAt: lastBlockAt });
  const transport = custom({ request: ({ method, params }) => rpc(method, params) }, { retryCount: 0 });
  const client = createPublicClient({ transport });

  /** By sender and nonce. */
  const waiting = new Map<string, Waiting>();
  /** Oldest first. Mined blocks never change, so each is read once. */
  const history: MinedTransaction[] = [];
  /** By transaction hash. */
  const watchers = new EventEmitter<Record<Hex, [MinedTransaction]>>();
  let timer: NodeJS.Timeout | undefined;
  let isStopped = false;

  let turn: Promise<unknown> = Promise.resolve();
  /** Writes run one after the other, so that no transaction arrives in the middle of a block. */
  const inTurn = <Result>(work: () => Promise<Result>) => {
    const done = turn.then(work);
    turn = done.catch(() => {});
    return done;
  };

  const readLatestBlock = async () => {
    const block = await rpc<RpcBlock<'latest', true>>('eth_getBlockByNumber', ['latest', true]);
    const receipts = await rpc<RpcTransactionReceipt[]>('eth_getBlockReceipts', [block.number]);
    return block.transactions.map(
      ({ hash, from, to, value, input }, index): MinedTransaction => ({
        hash,
        from: lower(from),
        to: to ? lower(to) : undefined,
        value: BigInt(value),
        data: input,
        timestamp: Number(block.timestamp) * 1000,
        succeeded: receipts[index]?.status === '0x1',
        logs: receipts[index]?.logs ?? [],
      }),
    );
  };

  /** Gives the recipients of doomed transactions code that reverts. Returns what restores their own. */
  const sabotage = async () => {
    const codes = new Map<Address, Hex>();
    for (const { last, reverts } of waiting.values()) {
      const { to } = parseTransaction(last);
      if (!reverts || !to || codes.has(to)) continue;
      codes.set(to, await rpc('eth_getCode', [to, 'latest']));
      await rpc('anvil_setCode', [to, revertingCode]);
    }
    return () => Promise.all([...codes].map(entry => rpc('anvil_setCode', entry)));
  };

  const mine = async (at = nowInSeconds()) => {
    const restore = await sabotage();
    lastBlockAt = Math.max(at, lastBlockAt + 1);
    await rpc('evm_mine', [lastBlockAt]);
    await restore();
    // Left alone, the base fee sinks with every block that isn't half full.
    await rpc('anvil_setNextBlockBaseFeePerGas', [baseFee]);
    waiting.clear();
    const mined = await readLatestBlock();
    history.push(...mined);
    for (const transaction of mined) {
      watchers.emit(transaction.hash, transaction);
      onMined(transaction).catch(report);
    }
  };

  const report = (error: unknown) => void (isStopped || onError(error));

  const mineSoon = () => {
    if (isStopped) return;
    timer ??= setTimeout(() => {
      timer = undefined;
      // Asked now too: a release may end the hold before this turn comes, and decides itself what it mines.
      if (!controls.isHeld) inTurn(async () => controls.isHeld || mine()).catch(report);
    }, blockTakes);
  };

  const sendRaw = async (raw: Hex) => {
    const from = await recoverTransactionAddress({ serializedTransaction: raw as TransactionSerialized });
    const place = `${from} ${parseTransaction(raw).nonce ?? 0}`;
    const former = waiting.get(place);
    if (former && former.last !== raw && !outbids(raw, former.last))
      throw new RpcError({ code: -32000, message: 'replacement transaction underpriced' });
    const hash = await rpc<Hex>('eth_sendRawTransaction', [raw]);
    waiting.set(place, { first: former?.first ?? raw, last: raw, reverts: controls.revertNext });
    controls.revertNext = false;
    mineSoon();
    return hash;
  };

  const submit = ({ value = 0n, ...call }: Call) =>
    rpc<Hex>('eth_sendTransaction', [{ ...call, value: toHex(value) }]);

  return {
    id,
    pid,
    rpc,
    client,
    inTurn,
    /** Every mined transaction, including those of a block that is being mined. */
    history: () => inTurn(async () => [...history]),
    /** The zero address stands for the chain's own coin. */
    balanceOf: (holder: Address, token: Address = zeroAddress) =>
      token === zeroAddress
        ? client.getBalance({ address: holder })
        : client.readContract({ address: token, abi: erc20Abi, functionName: 'balanceOf', args: [holder] }),
    /** Calls back once the transaction is mined, which may be now or never. */
    whenMined: (hash: Hex, callback: (transaction: MinedTransaction) => void) => {
      const mined = history.find(transaction => transaction.hash === hash);
      if (mined) callback(mined);
      else watchers.once(hash, callback);
    },
    sendRaw: (raw: Hex) => inTurn(() => sendRaw(raw)),
    /** Sends from any account, without its key. */
    send: (call: Call) => inTurn(() => submit(call).finally(mineSoon)),
    /** Mines a block at once, dated `at` (in seconds) or now. For seeds. */
    mineWith: (calls: Call[], at?: number) =>
      inTurn(async () => {
        for (const call of calls) await submit(call);
        await mine(at);
      }),
    /** Mines what was held. With `originalsWin`, every replacement has come too late. */
    release: (originalsWin: boolean) =>
      inTurn(async () => {
        for (const entry of waiting.values()) {
          if (!originalsWin || entry.first === entry.last) continue;
          await rpc('anvil_dropTransaction', [keccak256(entry.last)]);
          await rpc('eth_sendRawTransaction', [entry.first]);
          Object.assign(entry, { last: entry.first, reverts: false });
        }
        await mine();
      }),
    stop: () => {
      isStopped = true;
      clearTimeout(timer);
      return stop();
    },
  };
};
