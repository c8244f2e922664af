/** What the wallet is asked to do. Amounts and the send form's chain id are decimal texts. */
export type FrameTransaction =
  | {
      method: 'eth_sendTransaction';
      params: { chainId: string; to: string; data?: string; value?: string; gas?: string };
    }
  | {
      method: 'eth_signTypedData_v4';
      chainId: number;
      params: { domain?: object; types: object; primaryType: string; message: object };
    };

export type FrameTransactionScan = {
  action: 'NONE' | 'WARN' | 'BLOCK';
  warnings?: { message: string }[];
  errors?: { humanReadableError: string }[];
  stateChanges?: { humanReadableDiff: string }[];
};

/** A frame's or a form's request, once the backend has fetched and simulated it. */
export type ResolvedTransaction = {
  transaction: FrameTransaction;
  /** Without one, the request goes straight to the wallet. */
  transactionScan?: FrameTransactionScan;
  correlationId?: string;
};

/** A composer-action form's request. Its chain id has the form "eip155:8453". */
export type WalletAction = { chainId: string } & (
  | {
      method: 'eth_sendTransaction';
      attribution?: boolean;
      params: { to: string; data?: string; value?: string; gas?: string };
    }
  | {
      method: 'eth_signTypedData_v4';
      params: { domain?: object; types?: unknown; primaryType: string; message: object };
    }
);
