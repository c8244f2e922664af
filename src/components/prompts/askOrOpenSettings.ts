import type { PermissionResponse } from 'expo';
import { openBrimlarkSettings } from '@/routing/urls';

/** Requests a permission, or opens the system settings if it can no longer be requested. */
export const askOrOpenSettings = async <Result extends PermissionResponse>({
  read,
  request,
}: {
  read: () => Promise<Result>;
  request: () => Promise<Result>;
}) => {
  const current = await read();
  if (current.granted || current.canAskAgain) return request();
  await openBrimlarkSettings();
  return current;
};
