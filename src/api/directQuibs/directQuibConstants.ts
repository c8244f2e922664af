/** Default message retention for a conversation, in days. */
export const directQuibConversationMessageTTLDays = 30;
