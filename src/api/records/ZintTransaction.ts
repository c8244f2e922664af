import type { UserRecord } from './UserRecord';

export type ZintTransactionMemo =
  | 'buy-zints'
  | 'mint'
  | 'thank-you'
  | 'minting-thank-you'
  | 'base-thank-you'
  | 'weekly-trending'
  | 'tip'
  | 'tip-quib'
  | 'connect-app'
  | 'disconnect-app'
  | 'invite-rewards'
  | 'builder-rewards'
  | 'hub-runner-rewards'
  | 'channel-lead-rewards'
  | 'create-channel'
  | 'invite-join'
  | 'invite-with-zints'
  | 'quib-in-channel-with-zints';

/** An entry of the zints ledger. */
export type ZintTransaction = {
  type: 'send' | 'receive';
  /** The kind of entry. The backend may send kinds that this version doesn't know. */
  memo: ZintTransactionMemo | (string & {});
  timestamp: number;
  /** Each kind fills only the fields it uses. */
  content: {
    /** Always positive. */
    amount: number;
    from?: UserRecord;
    to?: UserRecord;
    app?: UserRecord;
    /** The note attached to a gift. */
    memo?: string;
    assetName?: string;
    assetImageUrl?: string;
    assetMintUrl?: string;
    assetChain?: string;
    quibHash?: string;
    channel?: { key: string; imageUrl?: string };
    inviteeEmail?: string;
    message?: string;
  };
};
