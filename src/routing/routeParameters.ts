/*
 * Builds route params for the composer and the feed, filling in empty text and lists for values a
 * caller leaves out.
 */
import type { QuibComposerIntent, RouteParameters } from './routes';

export const createQuibParamsWithIntent = ({
  text = '',
  embeds = [],
  mentions = [],
  ...rest
}: Partial<QuibComposerIntent>): RouteParameters['CreateQuib'] => ({
  intent: { text, embeds, mentions, ...rest },
});

/**
 * Draft fields given here are dropped, since the feed's intent type has no place for them.
 */
export const createFeedParamsWithIntent = ({
  text = '',
  embeds = [],
  mentions = [],
  channelKey,
  parentQuibHash,
}: Partial<QuibComposerIntent>): RouteParameters['Feed'] => ({
  quibComposerIntent: { text, embeds, mentions, channelKey, parentQuibHash },
});

export const createFeedParamsWithMintPrompt = ({ url }: { url?: string }): RouteParameters['Feed'] => ({
  prompt: url ? { type: 'mint-with-zints', params: { url } } : undefined,
});
