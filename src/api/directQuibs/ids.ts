/** The id of a one-to-one conversation. Both parties and the backend compute the same one. */
export const buildNonGroupConversationId = ({ participantZuns }: { participantZuns: readonly number[] }) =>
  [...participantZuns].sort((first, second) => first - second).join('-');
