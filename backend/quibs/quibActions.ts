import type { QuibAction } from '@/api/records/UserAppContextRecord';
import type { Handlers } from '../core/handler';

export const installedQuibActions: QuibAction[] = [
  {
    id: 'remind-tomorrow',
    name: 'Remind me tomorrow',
    octicon: 'clock',
    action: { actionType: 'post', postUrl: 'https://reminders.example/tomorrow' },
  },
  {
    id: 'read-aloud',
    name: 'Read it aloud',
    octicon: 'unmute',
    action: { actionType: 'post', postUrl: 'https://aloud.example/read' },
  },
];

export const quibActionHandlers: Handlers = {
  postQuibAction: ({ input }) => ({
    result: {
      response: input.quibActionPostUrl.includes('aloud')
        ? { type: 'message', message: 'Ready to listen', link: 'https://aloud.example/listen' }
        : { type: 'message', message: 'You will hear from me tomorrow' },
    },
  }),
};
