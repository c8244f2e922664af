/*
 * Runs three composer hooks through their timing-dependent paths: text that doubles as the draft,
 * metadata for its links, and the upload behind a media preview. Storing and uploading are
 * promises that the tests settle by hand, so each test can check the state while the work is
 * pending as well as after it. The text tests use a different conversation per scenario and
 * compare the visible text with the saved draft as a pair. The other two tests check that a result
 * for outdated links, or for a closed preview, isn't used.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { DirectQuibsDraftsProvider, useDirectQuibsDrafts } from '@/state/directQuibs/Drafts';
import { renderWithApi } from '@/testing/renderWithApi';
import type { Upload } from '../media/uploads';
import { useSendMedia } from '../media/useSendMedia';
import { useComposerText } from './useComposerText';
import { useLinkMetadata } from './useLinkMetadata';

jest.mock('@/account/signedIn', () => ({ useCurrentUser: () => ({ zun: 1 }) }));
jest.mock('@/errors/trackError');
/**
 * Jest lifts the `jest.mock` calls above the imports, and its factories may only refer to outside
 * variables whose names start with `mock`. The object is read when the hook is called, not when
 * the module is loaded, so it exists by then.
 */
const mockToast = { show: jest.fn() };
jest.mock('@/components/toasts/useRootToast', () => ({ useRootToast: () => mockToast }));

describe('the text', () => {
  const renderText = async (conversationId: string, intentText?: string) => {
    // Both hooks share one provider, so `drafts` reads the same store that the text is saved to.
    const { result } = await renderHook(
      () => ({ ...useComposerText(conversationId, intentText), drafts: useDirectQuibsDrafts() }),
      { wrapper: DirectQuibsDraftsProvider },
    );
    // Resolves to a function that ends the storing with success or failure. The promise of
    // `handOver` is discarded with `void`, because `act` would otherwise wait for a promise that
    // the test settles only later.
    const startSending = async () => {
      const stored = Promise.withResolvers<boolean>();
      await act(() => void result.current.handOver(() => stored.promise));
      return (isStored: boolean) => act(async () => stored.resolve(isStored));
    };
    const state = () => [result.current.text, result.current.drafts.getExistingDraft({ conversationId })];
    const returnText = (text: string) =>
      act(() => result.current.drafts.returnText({ conversationId, text }));
    return {
      state,
      startSending,
      returnText,
      type: (text: string) => act(() => result.current.setText(text)),
    };
  };

  test('leaves the field at once, and the draft only when the outbox has stored it', async () => {
    const { state, startSending, type } = await renderText('a');
    await type('Hello');
    const finish = await startSending();
    // With 'Hello' still on its way, an edit goes to the waiting `next` and not to the draft, so
    // even an emptied field leaves 'Hello' saved.
    await type('');
    expect(state()).toEqual(['', 'Hello']);
    await finish(true);
    expect(state()).toEqual(['', undefined]);
  });

  test('comes back if it could not be stored, unless the next message has been started', async () => {
    const { state, startSending, type } = await renderText('b', 'From a link');
    // The text came from the link and had not been edited, so it was only a cover over an empty
    // draft. The failed send writes it into the draft.
    await (await startSending())(false);
    expect(state()).toEqual(['From a link', 'From a link']);

    const finish = await startSending();
    await type('Next');
    expect(state()).toEqual(['Next', 'From a link']);
    await finish(true);
    expect(state()).toEqual(['Next', 'Next']);
  });

  test('stays away when the next message is sent before it is stored', async () => {
    const { state, startSending, type } = await renderText('d');
    await type('First');
    const finishFirst = await startSending();
    await type('Second');
    const finishSecond = await startSending();
    await type('Third');
    // The second hand-over has replaced `leaving` by now, so the first one only takes 'First' out
    // of the draft. 'Third' waits with the second and is saved when that one finishes.
    await finishFirst(true);
    expect(state()).toEqual(['Third', undefined]);
    await finishSecond(true);
    expect(state()).toEqual(['Third', 'Third']);
  });

  test.each([
    [undefined, 'Refused'],
    ['Next', 'Refused\nNext'],
  ])(
    'a message that comes back while another is stored is kept, with %s typed meanwhile',
    async (next, left) => {
      const { state, startSending, type, returnText } = await renderText('c');
      await type('Hello');
      const finish = await startSending();
      // The draft now holds 'Refused' as well as 'Hello'. Finishing replaces only 'Hello' at the
      // end, with nothing or with 'Next', so 'Refused' survives.
      await returnText('Refused');
      if (next) await type(next);
      await finish(true);
      expect(state()).toEqual([left, left]);
    },
  );
});

test('metadata is requested when the links change, and never sent with other links', async () => {
  // The hook reads this variable on each render, so changing it and rerendering acts as typing.
  // The first address has no scheme and doesn't count as a link.
  let text = 'bare.example and https://a.example';
  const { result, rerender, requests } = await renderWithApi(() => useLinkMetadata(text), {
    'PUT /v2/direct-quib-message-metadata': { body: { result: { metadata: { urls: [] } } } },
  });
  const type = (next: string) => {
    text = next;
    return rerender(undefined);
  };
  await waitFor(() => expect(result.current.sendable).toEqual({ urls: [] }));
  // The words differ but the extracted links are the same string, so the effect doesn't run again
  // and the metadata stays sendable.
  await type('https://a.example, look');
  expect(result.current.sendable).toEqual({ urls: [] });
  expect(requests).toHaveLength(1);

  // The old preview remains visible while the new link waits, but it must not be sent with a link
  // it doesn't describe.
  await type('https://b.example');
  expect(result.current).toMatchObject({ shown: { urls: [] }, sendable: undefined });
  await type('bare.example or me@mail.example');
  expect(result.current).toMatchObject({ hasLinks: false, shown: undefined });
});

test('a media preview runs one upload at a time, can retry, and sends nothing once closed', async () => {
  // One entry per call of `upload`, so the length shows how many uploads have started and the
  // index picks which one to settle.
  const attempts: PromiseWithResolvers<Awaited<ReturnType<Upload>>>[] = [];
  const upload = jest.fn((_: AbortSignal) => {
    const attempt = Promise.withResolvers<Awaited<ReturnType<Upload>>>();
    attempts.push(attempt);
    return attempt.promise;
  });
  const onUploaded = jest.fn();
  const { result, unmount } = await renderHook(() => useSendMedia({ upload, onUploaded, failure: 'Failed' }));
  const send = () => act(() => void result.current.run('  Look '));
  const uploaded = { url: 'https://a.example/1', metadata: {} };

  await send();
  // The first upload is still pending, so this second press must not start another.
  await send();
  expect(attempts).toHaveLength(1);
  await act(async () => attempts[0]?.reject(new Error('offline')));
  expect(mockToast.show.mock.calls).toEqual([['Failed', { type: 'danger' }]]);

  await send();
  await act(async () => attempts[1]?.resolve(uploaded));
  // The caption '  Look ' is trimmed and follows the uploaded address after a single space.
  expect(onUploaded.mock.calls).toEqual([[{ message: 'https://a.example/1 Look', metadata: {} }]]);

  await send();
  // Unmounting aborts the signal of the third upload. It still resolves afterwards, and
  // `onUploaded` must stay at the one call from before.
  await unmount();
  await act(async () => attempts[2]?.resolve(uploaded));
  expect(upload.mock.lastCall?.[0].aborted).toBe(true);
  expect(onUploaded).toHaveBeenCalledTimes(1);
});
