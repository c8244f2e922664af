/*
 * Describes the routes behind writing a quib: uploads, composer actions, drafts, attachments and
 * publishing. Ids link the steps. The videoId is used to poll or abandon an upload, and the
 * draftId returned when a draft is stored is what discarding it takes.
 */
import type { ChannelRecord } from '@/api/records/ChannelRecord';
import type {
  ComposerActionDraft,
  ComposerActionRecord,
  ComposerActionResponse,
} from '@/api/records/ComposerAction';
import type { DraftQuibstorm, Quibstorm } from '@/api/records/DraftQuibstorm';
import type { ResolvedTransaction, WalletAction } from '@/api/records/FrameTransaction';
import type { QuibEmbeds } from '@/api/records/QuibEmbeds';
import type { QuibRecord } from '@/api/records/QuibRecord';
import type { PreparedVideoUpload, UploadedVideoState } from '@/api/records/UploadedVideo';
import { bare, del, get, inQuery, type Page, post, put } from './operation';

/**
 * Two entries stand apart. uploadVideoWithTus is built with inQuery instead of the plain post
 * helper, and the path of getVideo contains a :uid placeholder, so it isn't a usable URL as
 * written. storeDraftQuib types its quib as unknown, so the compiler checks nothing about a
 * draft's content.
 */
export const composerOperations = {
  generateImageUploadUrl: bare.post<{ url: string; optimisticImageId?: string }>(
    '/v1/generate-image-upload-url',
  ),
  prepareVideoUpload: post<{ videoSizeBytes: number; supportsDynamicUpload: boolean }, PreparedVideoUpload>(
    '/v1/prepare-video-upload',
  ),
  getVideoState: get<{ videoId: string }, { video: UploadedVideoState }>('/v1/uploaded-video'),
  abandonVideoUpload: del<{ videoId: string }>('/v1/uploaded-video'),
  addComposerAction: post('/v2/add-composer-action'),
  getComposerAction: get<{ actionUrl: string }, { action: ComposerActionRecord }>('/v2/composer-action'),
  postComposerAction: post<
    { postUrl: string; quib: ComposerActionDraft },
    { response: ComposerActionResponse }
  >('/v2/composer-action'),
  deleteComposerAction: del('/v2/composer-action'),
  getComposerChannelSuggestions: get<{ quibText: string }, { channels?: ChannelRecord[] }>(
    '/v2/composer-channel-suggestions',
  ),
  discoverComposerActions: get<
    { list?: string; categoryFilter?: string } & Page,
    { actions: ComposerActionRecord[] }
  >('/v2/discover-composer-actions'),
  getDraftQuibs: get<{ channelKey?: string } & Page, { drafts: { draftId: string }[] }>('/v2/draft-quibs'),
  storeDraftQuib: post<{ quib: unknown; cron?: unknown }, { draft: { draftId: string } }>('/v2/draft-quibs'),
  discardDraftQuib: del<{ draftId: string }>('/v2/draft-quibs'),
  getDraftQuibstorms: get<Page, { drafts: DraftQuibstorm[] }>('/v2/draft-quibstorms'),
  storeDraftQuibstorm: post<{ quibstorm: Quibstorm; scheduledAt?: number }, { draft: DraftQuibstorm }>(
    '/v2/draft-quibstorms',
  ),
  postMiniAppTransaction: post<
    { transactionRequest: { action: WalletAction }; address: string; appUrl: string },
    ResolvedTransaction
  >('/v2/mini-app-transaction'),
  processQuibAttachments: put<{ text?: string; embeds: string[] }, { embeds?: QuibEmbeds }>(
    '/v2/quib-attachments',
  ),
  createQuib: post<
    {
      /**
       * Required even when the quib consists of embeds alone; the type then still needs an empty
       * string.
       */
      text: string;
      /**
       * The hash of the quib being answered. It is left out for a quib that starts a thread.
       */
      parent?: { hash: string };
      /**
       * Plain strings, as processQuibAttachments takes them. The resolved QuibEmbeds object that
       * it returns doesn't fit here.
       */
      embeds?: string[];
      channelKey?: string;
      /**
       * Any string compiles, so a wrong value shows up at runtime at the earliest.
       */
      quibDistribution?: string;
    },
    { quib: QuibRecord }
  >('/v2/quibs'),
  searchComposerActions: get<
    { q: string; categoryFilter?: string } & Page,
    { actions: ComposerActionRecord[] }
  >('/v2/search-composer-actions'),
  validateComposerAction: post('/v2/validate-composer-action'),
  uploadVideoWithTus: inQuery.post('/v1/upload-video-with-tus'),
  getVideo: bare.get('/v1/video/:uid.m3u8'),
};
