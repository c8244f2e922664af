/** Default message retention for a conversation, in days. */
export const directQuibConversationMessageTTLDays = 30;

/** Placeholder for a message that can't be decrypted. */
export const directQuibDecryptionFailedMessage = 'This message could not be decrypted.';
export const directQuibDefaultEncryptedMessage = 'New encrypted message';
export const directQuibFailedToSendMessage = 'Sent message was not saved, could not be decrypted.';
export const directQuibNewDeviceAdded = 'A new device has been added.';

/** Marks the encryption protocol's internal messages. */
export const internalDecryptionMessageDoubleRatchetPrefix = 'VQ__DR__';
