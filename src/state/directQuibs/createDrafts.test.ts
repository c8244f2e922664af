import { getItem } from '@/storage/items';
import { eventually } from '@/testing/eventually';
import { createDrafts } from './createDrafts';

const expectStored = (drafts: object) =>
  eventually(async () => expect(await getItem({ key: 'dq-drafts-1', fallback: {} })).toEqual(drafts));

test('drafts survive a restart, also with changes made while they load, and stay with their account', async () => {
  const first = createDrafts(1);
  for (const conversationId of ['1-2', '1-3']) first.saveDraft({ conversationId, text: 'Old' });
  await expectStored({ '1-2': 'Old', '1-3': 'Old' });

  const restarted = createDrafts(1);
  restarted.discardDraft({ conversationId: '1-3' });
  restarted.saveDraft({ conversationId: '1-4', text: 'New' });
  await expectStored({ '1-2': 'Old', '1-4': 'New' });
  expect(restarted.getExistingDraft({ conversationId: '1-2' })).toBe('Old');

  const otherAccount = createDrafts(2);
  await otherAccount.load();
  expect(otherAccount.getExistingDraft({ conversationId: '1-2' })).toBeUndefined();
});
