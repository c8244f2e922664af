/*
 * Maps operation names to backend routes for analytics events, the signed-in user's app context,
 * the client configuration and the record of prompts, with their request and response types.
 */
import type { ClientConfig } from '@/api/records/ClientConfig';
import type { UserAppContextRecord } from '@/api/records/UserAppContextRecord';
import { bare, post, put } from './operation';

export const appOperations = {
  recordAnalyticsEvents: post<{ events: { type: string; data: unknown; ts: number }[] }>(
    '/v1/analytics-events',
  ),
  getUserAppContext: bare.get<{ context: UserAppContextRecord }>('/v2/user-app-context'),
  getClientConfig: bare.get<ClientConfig>('/v2/client-config'),
  markPromptedFor: put<{ promptType: string }>('/v2/mark-prompted-for'),
};
