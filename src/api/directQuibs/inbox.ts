import { compactQueryKey } from '@/api/cache/queryKey';

type Inbox = { zun?: number; category?: 'default' | 'request' | 'archived' };

export const buildDirectQuibInboxByAccountKey = ({ zun, category }: Inbox = {}) =>
  compactQueryKey(['directQuibInbox', zun, category]);
