import { eventually } from '@/testing/eventually';
import { getLocalDraft, setLocalDraft } from '../localDraft';
import { startAutosave } from './autosave';
import { applyIntent, blankThread, toLocalDraft, updateQuib } from './thread';
import { createThreadStore } from './threadStore';

const storedText = async () => (await getLocalDraft())?.queuedQuibs[0]?.text;

test('a copy that waits for another composer survives one that is opened and cancelled', async () => {
  const intent = { text: '@pilar', embeds: [], mentions: [] };
  await setLocalDraft(toLocalDraft(updateQuib(blankThread, 0, { text: 'Half a thought' })));

  const store = createThreadStore(applyIntent(blankThread, intent));
  const autosave = startAutosave(store, intent);
  expect(await storedText()).toBe('Half a thought');
  autosave.clear();
  expect(await storedText()).toBe('Half a thought');

  store.update(thread => updateQuib(thread, 0, { text: '@pilar hello' }));
  await eventually(async () => expect(await storedText()).toBe('@pilar hello'));
  autosave.stop();
  autosave.clear();
  expect(await storedText()).toBeUndefined();
});
