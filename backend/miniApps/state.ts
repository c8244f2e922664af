import { randomUUID } from 'node:crypto';
import type { NotificationDetails } from '@/api/records/FrameDetails';
import { definePersonState, type State } from '../core/state';
import type { Person } from '../users/state';
import { webOrigin } from '../webOrigin';
import type { MiniApp } from './apps';

/** Domains, in the user's order. */
export const favoriteAppsOf = definePersonState<string[]>(() => []);

/** Domains, the latest first. */
export const launchedAppsOf = definePersonState<string[]>(() => []);

/** By domain, for the mini apps that may notify the user. */
export const notificationDetailsOf = definePersonState(() => new Map<string, NotificationDetails>());

export const removeFrom = (domains: string[], domain: string) => {
  if (domains.includes(domain)) domains.splice(domains.indexOf(domain), 1);
};

export const placeIn = (domains: string[], domain: string, position: number) => {
  removeFrom(domains, domain);
  domains.splice(position, 0, domain);
};

export const enableNotifications = (state: State, person: Person, { domain }: MiniApp) => {
  const all = notificationDetailsOf(state, person);
  const details = all.get(domain) ?? { url: `${webOrigin}/v1/frame-notifications`, token: randomUUID() };
  all.set(domain, details);
  return details;
};

/** Returns the notification details, if the mini app supports notifications. */
export const addFavoriteApp = (state: State, person: Person, app: MiniApp) => {
  const favorites = favoriteAppsOf(state, person);
  if (!favorites.includes(app.domain)) favorites.push(app.domain);
  return app.supportsNotifications ? enableNotifications(state, person, app) : undefined;
};
