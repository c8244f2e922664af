import type { UserRecord } from './UserRecord';

export type Digest = `0x${string}`;

export type SignerUserMetadata = {
  usersCount: number;
  /** When the app's account was created. */
  createdAt: number;
  viewerContext?: { existingKeysCountForViewer: number };
};

/** An app's request for a key that may post for the account. */
export type SignedKeyRequestRecord = {
  token: string;
  state: 'pending' | 'approved' | 'completed' | 'failed';
  /** The account of the app that asks. */
  requestZun: number;
  /** The app pays the onchain fees. */
  isSponsored: boolean;
  signerUser?: UserRecord;
  signerUserMetadata?: SignerUserMetadata;
  /** What the custody key signs to approve. Only in the response to a read with a deadline. */
  approveMessageHash?: Digest;
};

/** An app key of the account. */
export type SignerRecord = {
  publicKey: string;
  /** The app's name; may be empty. */
  name: string;
  timestamp: number;
  deletedAt?: number;
  /** This app's own key. */
  isBrimlarkSigner: boolean;
};

/** The onchain transaction that adds or removes a key. It is under way while neither time is set. */
export type KeyTransactionRecord = { key: string; completedAt?: number; failedAt?: number };

/** A mini app or web page asks the user to sign in there. */
export type RemoteSiwvRequestRecord = {
  token: string;
  message: string;
  signature?: string;
  error?: string;
  source?: { domain?: string; frame?: { name: string; iconUrl?: string } };
};
