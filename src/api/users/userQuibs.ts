import { compactQueryKey } from '@/api/cache/queryKey';

type OfUser = { zun?: number };

export const buildUserQuibsKey = ({ zun }: OfUser = {}) => compactQueryKey(['userQuibs', zun]);

export const buildUserQuibsAndRepliesKey = ({ zun }: OfUser = {}) =>
  compactQueryKey(['userQuibsAndReplies', zun]);
