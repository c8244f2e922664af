import type { UserRecord } from './UserRecord';

/** One thing that happened; what `content` holds depends on `type`. */
export type NotificationPreviewItem = {
  id: string;
  type: string;
  actor?: UserRecord;
  timestamp?: number;
  content: Record<string, unknown>;
};

/** Notifications of one kind that the backend put together. */
export type NotificationGroupRecord = {
  id: string;
  type: string;
  isUnread: boolean;
  totalItemCount: number;
  previewItems: NotificationPreviewItem[];
};
