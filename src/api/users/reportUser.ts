import { defineWrite, endpoint } from '@/api/cache/write';

const reportUserOptions = [
  { id: 'spam', label: 'Spammy', description: 'Their content is irrelevant, uninteresting and unwanted.' },
  { id: 'inappropriate', label: 'Inappropriate', description: 'Their content is disturbing or unpleasant.' },
  { id: 'other', label: 'Other', description: 'Some other reason.' },
] as const;

const useSendReport = defineWrite({ call: endpoint('reportUser') });

export const useReportUser = () => ({ reportUserOptions, reportUser: useSendReport() });
