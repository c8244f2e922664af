/*
 * Serves the calls about mini apps: the lists, the favorites with their notifications, and the
 * record of launches. A person's lists hold only domains, which pageOfApps turns into records, and
 * the handlers edit those lists in place. Launches come in through the public analytics call and
 * come out again through getRecentlyLaunchedFrames.
 */
import type { Page } from '@/api/operations/operation';
import { isPlainRecord } from '@/utilities/records';
import type { ViewerContext } from '../core/backend';
import { done, found, type Handlers, HttpError, type PublicHandlers, pageOf } from '../core/handler';
import { bearerOf } from '../signIn/custody';
import { accountByToken } from '../signIn/state';
import { findMiniApp, miniApps } from './apps';
import { miniAppEmbedOf } from './embeds';
import { frameRecord } from './records';
import {
  addFavoriteApp,
  enableNotifications,
  favoriteAppsOf,
  launchedAppsOf,
  notificationDetailsOf,
  placeIn,
  removeFrom,
} from './state';

/**
 * Ends the request with a 404 when the domain is unknown, so the callers can use the result
 * without a check.
 */
const appOf = (domain: string) => found(findMiniApp(domain), 'mini app');

/**
 * The paging works on the domains, so records are built for one page only. Every domain in the
 * list has to be in the catalogue, or the whole call fails.
 */
const pageOfApps = ({ state, viewer, input }: ViewerContext & { input: Page }, domains: string[]) => {
  const { page, next } = pageOf(domains, input);
  return { result: { frames: page.map(domain => frameRecord(state, appOf(domain), viewer)) }, next };
};

const requireFavorite = ({ state, viewer }: ViewerContext, domain: string) => {
  if (!favoriteAppsOf(state, viewer).includes(domain)) throw new HttpError(400, 'frame_not_favorited');
};

export const handlers: Handlers = {
  getFrameDetails: ({ state, viewer, input }) => {
    const app = findMiniApp(input.domain);
    // An unknown domain is no error here, unlike in appOf: the frame is simply undefined.
    return { result: { frame: app && frameRecord(state, app, viewer) } };
  },
  getFeaturedFrames: context =>
    pageOfApps(
      context,
      miniApps.map(({ domain }) => domain),
    ),
  getFavoriteFrames: context => pageOfApps(context, favoriteAppsOf(context.state, context.viewer)),
  getRecentlyLaunchedFrames: context => {
    const { state, viewer, input } = context;
    // Without the flag nothing is excluded, and the filter below lets every launch through.
    const excluded = input.filterToNotAdded ? favoriteAppsOf(state, viewer) : [];
    return pageOfApps(
      context,
      launchedAppsOf(state, viewer).filter(domain => !excluded.includes(domain)),
    );
  },

  addFavoriteFrame: ({ state, viewer, input }) => ({
    result: { notificationDetails: addFavoriteApp(state, viewer, appOf(input.domain)) },
  }),
  removeFavoriteFrame: ({ state, viewer, input: { domain } }) => {
    removeFrom(favoriteAppsOf(state, viewer), domain);
    // The notification details go with the favorite, so an app that is no longer one can't keep a
    // token.
    notificationDetailsOf(state, viewer).delete(domain);
    return done;
  },
  updateFavoriteFrame: context => {
    const { state, viewer } = context;
    const { domain, disableNotifications, position } = context.input;
    requireFavorite(context, domain);
    // Compared with undefined because 0 is a valid position, the front of the list.
    if (position !== undefined) {
      // Thrown before anything is changed, so a refused request leaves both the order and the
      // notifications as they were.
      if (!Number.isInteger(position) || position < 0) throw new HttpError(400, 'invalid_position');
      placeIn(favoriteAppsOf(state, viewer), domain, position);
    }
    if (disableNotifications) notificationDetailsOf(state, viewer).delete(domain);
    return done;
  },
  enableFrameNotifications: context => {
    const app = appOf(context.input.domain);
    // The order of the checks decides the error: an unknown app gives a 404, and one that is not a
    // favorite is refused before its support for notifications matters.
    requireFavorite(context, app.domain);
    if (!app.supportsNotifications) throw new HttpError(400, 'notifications_not_supported');
    return { result: { notificationDetails: enableNotifications(context.state, context.viewer, app) } };
  },

  validateFrameEmbedV2: ({ input }) => ({ result: { frameEmbedNext: miniAppEmbedOf(input.url) } }),
};

export const publicHandlers: PublicHandlers = {
  /** Launches are the only events that this backend has a use for. */
  recordAnalyticsEvents: ({ state, request, input }) => {
    // A public call has no viewer, so the person is looked up by the bearer token. If that finds
    // nobody, the events are accepted and dropped.
    const person = accountByToken(state, bearerOf(request) ?? '')?.person;
    for (const { type, data } of input.events ?? []) {
      // The event data can have any shape, so it is tested before a field is read, and String()
      // makes the domain fit for the lookup.
      const app = type === 'frame-launch' && isPlainRecord(data) && findMiniApp(String(data.frameDomain));
      // Each launch goes to the front, and a domain already in the list moves there instead of
      // appearing twice. The last event of a batch therefore ends up first.
      if (app && person) placeIn(launchedAppsOf(state, person), app.domain, 0);
    }
    return done;
  },
};
