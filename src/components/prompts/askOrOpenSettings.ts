import type { PermissionResponse } from 'expo-modules-core';
import { openBrimlarkSettings } from '@/routing/urls';

/** Asks for a permission; where the system no longer asks, its settings are the way to it. */
export const askOrOpenSettings = async <Answer extends PermissionResponse>({
  read,
  request,
}: {
  read: () => Promise<Answer>;
  request: () => Promise<Answer>;
}) => {
  const current = await read();
  if (current.granted || current.canAskAgain) return request();
  await openBrimlarkSettings();
  return current;
};
