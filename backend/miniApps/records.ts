/*
 * Builds the record of a mini app as one viewer sees it. The app's own fields are the same for
 * everyone, while `viewerContext` comes from the viewer's state, looked up by domain.
 */
import type { FrameDetails } from '@/api/records/FrameDetails';
import type { State } from '../core/state';
import { briefUserRecord } from '../users/records';
import { findByUsername, type Person } from '../users/state';
import type { MiniApp } from './apps';
import { favoriteAppsOf, notificationDetailsOf } from './state';

export const frameRecord = (state: State, app: MiniApp, viewer: Person): FrameDetails => {
  const { domain, name, homeUrl, iconUrl, imageUrl, buttonTitle, supportsNotifications } = app;
  // `app.author` is a username. Without one, or if nobody has it, the record has no author.
  const author = app.author ? findByUsername(state, app.author) : undefined;
  // Having details is what counts as enabled: `enableNotifications` stores them, and no separate
  // flag is kept.
  const notificationDetails = notificationDetailsOf(state, viewer).get(domain);
  return {
    domain,
    name,
    homeUrl,
    iconUrl,
    imageUrl,
    buttonTitle,
    splashImageUrl: iconUrl,
    splashBackgroundColor: app.color,
    author: author && briefUserRecord(author),
    supportsNotifications,
    viewerContext: {
      favorited: favoriteAppsOf(state, viewer).includes(domain),
      notificationsEnabled: !!notificationDetails,
      notificationDetails,
    },
  };
};
