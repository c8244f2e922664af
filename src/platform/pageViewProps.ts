import type { ReactElement, Ref } from 'react';

/** What a page posted: a text on phones, any value in a browser. */
export type PageMessage = { url: string; data: unknown };

/** A message for a page, in the form of each platform. Only a page of `origin` receives it. */
export type PageDelivery = {
  origin: string;
  /** Phones dispatch this on the page's document; without it they post `windowMessage`, like browsers. */
  domEvent?: { type: string; data: unknown };
  /** Browsers post this to the frame's window. */
  windowMessage: unknown;
};

export type PageHandle = { reload: () => void; send: (delivery: PageDelivery) => void };

export type PageViewProps = {
  ref?: Ref<PageHandle>;
  url: string;
  /** The page's name for screen readers. */
  title: string;
  backgroundColor: string;
  /** Bypasses the cache and allows remote debugging. */
  debug?: boolean;
  /** Gets the messages of every origin that the page navigates to; the receiver must check `url`. */
  onMessage: (message: PageMessage) => void;
  /** Phones also report what the page posts to its own window, as the JSON text of `{ data, origin }`. */
  forwardsWindowMessages?: boolean;
  onLoad?: () => void;
  /** Also called when loading has failed. */
  onLoadEnd?: () => void;
  /** Covers a page that couldn't be loaded. A browser notices only that there is no connection. */
  renderFailure?: (retry: () => void) => ReactElement;
  onFailure?: () => void;
  /** Another page takes the place of this one, which no longer waits for anything: phones may end it in the background. */
  onRestart?: () => void;
};
