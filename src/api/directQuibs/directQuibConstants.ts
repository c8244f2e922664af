/** How many days the messages of a conversation stay when it has no setting of its own. */
export const directQuibConversationMessageTTLDays = 30;

/** What stands in place of an encrypted message whose text can't be shown. */
export const directQuibDecryptionFailedMessage = 'This message could not be decrypted.';
export const directQuibDefaultEncryptedMessage = 'New encrypted message';
export const directQuibFailedToSendMessage = 'Sent message was not saved, could not be decrypted.';
export const directQuibNewDeviceAdded = 'A new device has been added.';

/** Marks messages that the decryption exchanges with itself. */
export const internalDecryptionMessageDoubleRatchetPrefix = 'VQ__DR__';
