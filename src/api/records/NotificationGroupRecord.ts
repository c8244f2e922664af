import type { UserRecord } from './UserRecord';

/** A single notification; the shape of `content` depends on `type`. */
export type NotificationPreviewItem = {
  id: string;
  type: string;
  actor?: UserRecord;
  timestamp?: number;
  content: Record<string, unknown>;
};

/** Notifications of one kind, grouped by the backend. */
export type NotificationGroupRecord = {
  id: string;
  type: string;
  isUnread: boolean;
  totalItemCount: number;
  previewItems: NotificationPreviewItem[];
};
