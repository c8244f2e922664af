/** Identifies the caller of a sync channel: its public key, and its signature over what it asks for. */
export type SyncChannelCaller = { channelId: string; base64PublicKey: string; base64Signature: string };

export type SyncChannelMessage = SyncChannelCaller & {
  /** A JSON object with a `type`, in base64. */
  message: string;
  /** The SHA-256 of `message`, in hexadecimal. */
  messageHash: string;
};
