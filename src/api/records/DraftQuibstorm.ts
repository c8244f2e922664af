export type Quibstorm = {
  quibs: { text: string; embeds?: string[] }[];
  parent?: { hash: string };
  channelKey?: string;
};

/** A thread saved on the server. */
export type DraftQuibstorm = Quibstorm & { draftId: string };
