/** An outside service that helps to write a quib. */
export type ComposerActionRecord = {
  actionUrl: string;
  name?: string;
  description?: string;
  imageUrl?: string;
};

/** The draft that an action is run on. */
export type ComposerActionDraft = { text: string; parent?: string | { hash: string }; embeds?: string[] };

export type ComposerActionResponse = { type: 'message'; message: string } | { type: 'form'; url: string };
