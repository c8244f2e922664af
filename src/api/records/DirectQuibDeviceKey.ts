/** A public key of one device's encrypted inbox. */
export type DirectQuibDeviceKey = {
  keyId: string;
  /** The identity key or the signed pre-key. */
  type: 'idk' | 'spk';
  base64PublicKey: string;
  inboxId: string;
  timestamp: number;
  /** The custody address that published the key. */
  account: string;
  deviceId: string;
  deviceName: string;
  /** The custody key's signature over the public key followed by the inbox id. */
  base64Signature: string;
};
