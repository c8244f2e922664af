/*
 * Fetches the unseen counters and tells the backend what has been read or seen. Each bind function
 * takes its tools first and returns the operation that a hook hands out through useOperation. The
 * marking operations resolve to nothing and edit no cache here.
 */
import type { VellomireApiClient } from '@/api/client/VellomireApiClient';
import { type FamilyTools, useOperation } from './cache/family';
import { DEFAULT_TIMEOUT_UNSEEN } from './client/timeouts';

type Client = { apiClient: VellomireApiClient };

export const buildUnseenKey = () => ['unseen'];

/**
 * Takes the client first and the timeout later, so one bound fetcher can be called with different
 * timeouts or with none.
 */
export const buildUnseenFetcher =
  ({ apiClient }: Client) =>
  async ({ timeout = DEFAULT_TIMEOUT_UNSEEN }: { timeout?: number } = {}) =>
    (await apiClient.getUnseen({ timeout })).data;

/**
 * Drops the optional argument, so callers of the hook get the default timeout.
 */
const bindFetch = (tools: FamilyTools) => () => buildUnseenFetcher(tools)();

const bindMarkAllNotificationsRead =
  ({ apiClient }: Client) =>
  async () => {
    await apiClient.markAllNotificationsRead();
  };

const bindMarkTabSeen =
  ({ apiClient }: Client) =>
  async ({ tab }: { tab: string }) => {
    await apiClient.markAllTabNotificationsSeen({ tab });
  };

const bindMarkAllZintTransactionsRead =
  ({ apiClient }: Client) =>
  async () => {
    await apiClient.markAllZintTransactionsRead();
  };

/** The counters themselves are held by their provider, not by the cache. */
export const useFetchUnseen = () => useOperation(bindFetch);
export const useMarkAllNotificationsRead = () => useOperation(bindMarkAllNotificationsRead);
export const useMarkNotificationTabSeen = () => useOperation(bindMarkTabSeen);
export const useMarkAllZintTransactionsRead = () => useOperation(bindMarkAllZintTransactionsRead);
