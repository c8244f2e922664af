import type { Address, Hex } from 'viem';
import { logInDevOnly } from '@/errors/devLog';
import { monitoring } from '@/platform/monitoring';
import { createStore } from '@/utilities/store';
import type {
  EthereumProvider,
  OnSigned,
  RequestArguments,
  RequesterContext,
  SignedTransaction,
} from '@/wallet/adapter';
import type { Limits } from '@/wallet/fees/estimateGas';
import { isRequestPending } from '@/wallet/pendingTransactions';
import { userRejectedError } from '@/wallet/providerErrors';
import { findDoubt } from '@/wallet/transactions/inDoubt';
import { holdTurn } from '@/wallet/transactions/underWay';
import {
  type OutsideTransaction,
  type ReviewedRequest,
  readRequest,
  saltedChainOf,
  transactionOf,
  withLimits,
} from './readRequest';

/** An outside request that waits for the user's decision, and leaves the queue with it. */
export type PendingWalletRequest = {
  id: number;
  request: ReviewedRequest;
  /** Who asked, even if another page has taken its place since. */
  context: RequesterContext;
  /** The one that a signature is for, or else the one that was current when the request came in. */
  chainId: number;
  /** An equal one is under way. A page that was reloaded meanwhile doesn't know of it, and may ask again. */
  isRepeated: boolean;
  /**
   * Forwards the request, with the limits of the fee that was shown, and answers the requester. Only the first decision
   * counts.
   */
  approve: (limits?: Limits) => Promise<void>;
  reject: () => void;
};

export type ApprovedTransaction = {
  transaction: OutsideTransaction;
  /** The requester gets the signed transaction, and may send it at any time. */
  isHandedOver: boolean;
  chainId: number;
  context: RequesterContext;
};

type Requester = {
  context: RequesterContext;
  onSigned: (approved: ApprovedTransaction, signed: SignedTransaction) => ReturnType<OnSigned>;
  onSent: (approved: ApprovedTransaction, txHash: Hex) => void;
};

type ReviewedWallet = {
  provider: EthereumProvider;
  connect: () => Promise<Address>;
  requestOnChain: (args: RequestArguments, chainId: number, onSigned?: OnSigned) => Promise<unknown>;
};

let lastId = 0;

/** Until the wallet answers. Also those of a mini app that was closed, and may be open again. */
const inWallet = new Set<string>();

/** What makes a request the same as another. Without the fees, which a page may estimate anew each time. */
export const identityOf = (request: ReviewedRequest) => {
  const transaction = transactionOf(request);
  if (!transaction) return JSON.stringify(request);
  const { chainId, nonce, from, to, value, data } = transaction;
  return JSON.stringify([chainId, nonce, from, to, value, data]);
};

const isUnderWay = (request: ReviewedRequest, chainId: number) => {
  const transaction = transactionOf(request);
  return (
    inWallet.has(identityOf(request)) ||
    // With a nonce, it takes the place of the other one.
    (!!transaction &&
      !transaction.nonce &&
      isRequestPending({ address: transaction.from, chainId }, transaction))
  );
};

/** Enough to close the page that asks. */
const pauseDuration = 1500;

/** Stands between an outside party and the wallet: nothing is signed before `approve`. */
export const createReviewQueue = (wallet: ReviewedWallet, initialRequester: Requester) => {
  let requester = initialRequester;
  const state = createStore({
    held: [] as PendingWalletRequest[],
    /** The latest request that already waited when the one before it was approved. */
    lastFollower: 0,
    /** A page that asks for many things at once would otherwise cover the way out with them. */
    isPaused: false,
  });
  let pauseEnd: ReturnType<typeof setTimeout> | undefined;
  let isClosed = false;

  const pause = () => {
    clearTimeout(pauseEnd);
    pauseEnd = setTimeout(() => state.update({ isPaused: false }), pauseDuration);
    state.update({ isPaused: true });
  };

  const hold = (request: ReviewedRequest, chainId: number, context: RequesterContext) =>
    new Promise((resolve, reject) => {
      lastId += 1;
      const id = lastId;
      const identity = identityOf(request);
      let decision: 'approved' | 'rejected' | undefined;
      const leave = () =>
        state.update({
          held: state.get().held.filter(other => other.id !== id),
          lastFollower: decision === 'approved' ? lastId : 0,
        });

      const forward = async (limits?: Limits) => {
        const complete = withLimits(request, limits);
        const transaction = transactionOf(complete);
        if (!transaction) {
          resolve(await wallet.requestOnChain(complete, chainId));
          return;
        }
        const isHandedOver = complete.method === 'eth_signTransaction';
        const approved = { transaction, isHandedOver, chainId, context };
        // A hash promises no receipt, whereas an error would invite the requester to ask for the payment again.
        const answer = await wallet
          .requestOnChain(complete, chainId, signed => requester.onSigned(approved, signed))
          .catch(error => findDoubt(error)?.hash ?? Promise.reject(error));
        resolve(answer);
        if (!isHandedOver) requester.onSent(approved, answer as Hex);
      };

      const held: PendingWalletRequest = {
        id,
        request,
        context,
        chainId: saltedChainOf(request) ?? chainId,
        isRepeated: isUnderWay(request, chainId),
        approve: async limits => {
          if (decision === 'approved') {
            logInDevOnly('double approval');
            monitoring.addAction('wallet:preview:double_approval');
          }
          if (decision) return;
          decision = 'approved';
          // Before the wallet answers: a node may take most of a minute, and the next request needn't wait for it.
          leave();
          inWallet.add(identity);
          const forwarding = forward(limits).catch(reject);
          // For other tabs.
          holdTurn([identity], forwarding);
          await forwarding;
          inWallet.delete(identity);
        },
        // Once the wallet has the request, only the wallet's answer is the truth.
        reject: () => {
          if (decision) return;
          decision = 'rejected';
          reject(userRejectedError());
          leave();
          if (state.get().held.length && !isClosed) pause();
        },
      };
      state.update({ held: [...state.get().held, held] });
      if (isClosed) held.reject();
    });

  const request = async (args: RequestArguments) => {
    const complete = readRequest(args);
    if (complete === 'pass') return wallet.provider.request({ method: args.method, params: args.params });
    const { context } = requester;
    const [address, chainIdHex] = await Promise.all([
      wallet.connect(),
      wallet.provider.request({ method: 'eth_chainId' }),
    ]);
    const chainId = Number(chainIdHex);
    return hold(complete({ address, chainId }), chainId, context);
  };

  const provider: EthereumProvider = { ...wallet.provider, request };

  return {
    state,
    provider,
    setRequester: (next: Requester) => {
      requester = next;
    },
    /** Returns the function that closes the queue, rejecting what it holds and all that comes later. */
    open: () => {
      isClosed = false;
      return () => {
        isClosed = true;
        for (const held of state.get().held) held.reject();
      };
    },
  };
};

export type ReviewQueue = ReturnType<typeof createReviewQueue>;
