/*
 * Declares the endpoints for quib actions: adding, enabling, browsing, running, reordering and
 * deleting them. Each entry pairs a path with its input type and, where given, its result type,
 * and its key is the method name that callers use on the API client.
 */
import type { CatalogueAction, QuibActionMetadata } from '@/api/records/QuibAction';
import type { VellomireFrame } from '@/api/records/QuibEmbeds';
import { del, get, type Page, patch, post } from './operation';

export type QuibActionResponse = {
  /**
   * Both the response and a message's link may be absent, so check for undefined before switching
   * on type.
   */
  response?: { type: 'message'; message: string; link?: string } | { type: 'frame'; frame: VellomireFrame };
};

export const quibActionsOperations = {
  addQuibAction: post<{ actionUrl: string; replaceId?: string }>('/v2/add-quib-action'),
  discoverActions: get<{ list?: string } & Page, { actions: CatalogueAction[] }>('/v2/discover-actions'),
  enableQuibAction: post<{
    name: string;
    octicon: string;
    action: { actionType: 'post'; postUrl: string };
    replaceId?: string;
  }>('/v2/enable-quib-action'),
  postQuibAction: post<{ quibHash: string; quibZun: number; quibActionPostUrl: string }, QuibActionResponse>(
    '/v2/quib-action',
  ),
  searchActions: get<{ q: string } & Page, { actions: CatalogueAction[] }>('/v2/search-actions'),
  setUserQuibActionPosition: patch<{ actionId: string; position: number }>('/v2/user-quib-actions'),
  deleteUserQuibAction: del<{ actionId: string }>('/v2/user-quib-actions'),
  getVellomireAction: get<{ actionUrl: string }, { action: QuibActionMetadata }>('/v2/vellomire-action'),
};
