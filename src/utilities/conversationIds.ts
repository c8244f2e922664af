/** The id of two people's one-to-one conversation. It must match the one the backend computes. */
export const buildNonGroupConversationId = ({
  participantZuns: [first, second],
}: {
  participantZuns: readonly [number, number];
}) => `${Math.min(first, second)}-${Math.max(first, second)}`;
