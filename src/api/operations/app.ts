import { bare, post, put } from './operation';

export const appOperations = {
  recordAnalyticsEvents: post<{ events: { type: string; data: unknown; ts: number }[] }>(
    '/v1/analytics-events',
  ),
  getUserAppContext: bare.get('/v2/user-app-context'),
  getClientConfig: bare.get('/v2/client-config'),
  markPromptedFor: put<{ promptType: string }>('/v2/mark-prompted-for'),
};
