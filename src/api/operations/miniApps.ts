import type { DomainManifestState, FrameDetails, NotificationDetails } from '@/api/records/FrameDetails';
import type { ResolvedTransaction } from '@/api/records/FrameTransaction';
import type { MiniAppEmbed, VellomireFrame } from '@/api/records/QuibEmbeds';
import { del, get, type Page, patch, post, put } from './operation';

/** The payload of a frame button press: the containing quib and the frame's state. */
export type FrameMessage = {
  quibZun: number;
  quibHash: string;
  frameUrl: string;
  postUrl?: string;
  state?: string;
  inputText?: string;
  buttonIndex: number;
};

/** An entry of a curated list. */
type DiscoveryEntry = { slug: string };

export const miniAppsOperations = {
  sendFrameNotification: post('/v1/frame-notifications'),
  disableFrameNotifications: del('/v1/frame-notifications'),
  getDomainManifestState: get<{ manifest?: string; domain?: string }, { state: DomainManifestState }>(
    '/v1/domain-manifest',
  ),
  refreshDomainManifestState: post<{ domain: string }, { state: DomainManifestState }>('/v1/domain-manifest'),
  removeFavoriteFrame: del<{ domain: string }>('/v1/favorite-frames'),
  getFavoriteFrames: get<Page, { frames: FrameDetails[] }>('/v1/favorite-frames'),
  updateFavoriteFrame: patch<{ domain: string; disableNotifications?: boolean; position?: number }>(
    '/v1/favorite-frames',
  ),
  addFavoriteFrame: put<{ domain: string }, { notificationDetails?: NotificationDetails }>(
    '/v1/favorite-frames',
  ),
  getFeaturedFrames: get<Page, { frames: FrameDetails[] }>('/v1/featured-frameapps'),
  getFrameDetails: get<{ domain: string }, { frame?: FrameDetails }>('/v1/frame'),
  enableFrameNotifications: put<{ domain: string }, { notificationDetails: NotificationDetails }>(
    '/v1/frame-notifications',
  ),
  getRecentlyLaunchedFrames: get<{ filterToNotAdded?: boolean } & Page, { frames: FrameDetails[] }>(
    '/v1/recently-launched-frames',
    { filterToNotAdded: 'boolean' },
  ),
  discoverApps: get<{ list?: string; categoryFilter?: string } & Page, { apps: DiscoveryEntry[] }>(
    '/v2/discover-apps',
  ),
  discoverFrames: get<{ list?: string; categoryFilter?: string } & Page, { frames: DiscoveryEntry[] }>(
    '/v2/discover-frames',
  ),
  deleteDiscoveryApp: del('/v2/discovery-app'),
  getDiscoveryApp: get<{ slug: string }>('/v2/discovery-app'),
  addDiscoveryApp: post('/v2/discovery-app'),
  deleteDiscoveryFrame: del('/v2/discovery-frame'),
  getDiscoveryFrame: get<{ slug: string }>('/v2/discovery-frame'),
  addDiscoveryFrame: post('/v2/discovery-frame'),
  postFrameAction: post<
    {
      messageParams: FrameMessage & { transactionId?: string; address?: string };
      debug?: boolean;
      transactionCorrelationId?: string;
    },
    { frame?: VellomireFrame; frameDebug?: unknown }
  >('/v2/frame-action'),
  postFrameJSON: post<{ messageParams: FrameMessage }, object>('/v2/frame-json'),
  postFrameRedirect: post<{ messageParams: FrameMessage }, { redirectUrl: string }>('/v2/frame-redirect'),
  postFrameTransaction: post<
    { messageParams: FrameMessage; address: string; supportsSignatures: boolean },
    ResolvedTransaction
  >('/v2/frame-transaction'),
  getGlobalFrameAnalytics: get<{ start: string; end: string }>('/v2/global-frame-analytics'),
  reportFrameTransaction: put<{ correlationId: string; report: 'rejected' | 'reported_malicious' }>(
    '/v2/report-frame-transaction',
  ),
  validateFrameEmbed: post<{ frameUrl: string }>('/v2/validate-frame'),
  validateFrameEmbedV2: post<{ url: string }, { frameEmbedNext?: MiniAppEmbed }>('/v2/validate-frame-embed'),
};
