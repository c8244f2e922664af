/** What a caller signs for each use of a sync channel, so that no signature is valid for another use. */
export const syncChannelTexts = {
  read: (channelId: string) => `read:${channelId}`,
  post: (channelId: string, messageHash: string) => `post:${channelId}:${messageHash}`,
  mark: (channelId: string, messageHash: string) => `mark:${channelId}:${messageHash}`,
  delete: (channelId: string) => `delete:${channelId}`,
};

/** What the custody key signs to publish a device's key. */
export const deviceKeyText = (key: { base64PublicKey: string; inboxId: string }) =>
  key.base64PublicKey + key.inboxId;
