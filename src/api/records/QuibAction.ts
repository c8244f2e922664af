/** An action of the catalogue. One with a description is installed by its URL. */
export type CatalogueAction = {
  name: string;
  octicon: string;
  actionUrl?: string;
  description?: string;
  action: { actionType?: string; postUrl: string };
};

/** What an action says about itself at its URL. */
export type QuibActionMetadata = {
  name: string;
  icon: string;
  description?: string;
  aboutUrl?: string;
  action: { type: string };
};
