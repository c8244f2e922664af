import { act } from '@testing-library/react-native';
import type { ShareTarget } from '@/api/operations/quibs';
import type { QuibRecord } from '@/api/records/QuibRecord';
import { renderWithApi } from '@/testing/renderWithApi';
import { useSendQuib } from './useSendQuib';

jest.mock('@/account/signedIn', () => ({ useCurrentUser_UNSAFE: () => ({ zun: 1 }) }));
jest.mock('@/errors/trackError');

const quib = { hash: '0xa', author: { zun: 9, username: 'ada' } } as QuibRecord;
const targets = [2, 3].map((zun): ShareTarget => ({ type: 'user', content: { user: { zun } } }));

test('after a partial failure, the message is sent again only to those who lack it, under its first id', async () => {
  const sent: { recipientZuns: number[]; messageId: string; message: string }[] = [];
  let isFailing = true;
  const responses = {
    'PUT /v2/direct-quib-send': (body: unknown) => {
      const message = body as (typeof sent)[0];
      sent.push(message);
      return { status: isFailing && message.recipientZuns.includes(3) ? 500 : 200 };
    },
  };
  const first = await renderWithApi(() => useSendQuib(quib), responses);
  await act(() => first.result.current.sendQuib(targets, 'Look'));

  isFailing = false;
  const { result } = await renderWithApi(() => useSendQuib(quib), responses);
  expect(result.current).toMatchObject({ unsentNote: 'Look', unsentTargets: [targets[1]] });
  await act(() => result.current.sendQuib(result.current.unsentTargets, 'Look'));
  expect(sent.map(({ recipientZuns }) => recipientZuns)).toEqual([[2], [3], [3]]);
  expect(sent[2]).toEqual(sent[1]);

  const last = await renderWithApi(() => useSendQuib(quib), responses);
  expect(last.result.current).toMatchObject({ unsentNote: '', unsentTargets: [] });
});

test('a shared quib tells nothing of its sender: not who they mute, follow or have liked', async () => {
  let sent = '';
  const viewerContext = { invisible: true, blocking: true, reacted: true };
  const author = { zun: 9, username: 'ada', viewerContext };
  const channel = { key: 'photos', viewerContext };
  const requibs = { count: 1, requibbers: [{ zun: 4, username: 'followed' }] };
  const quote = { hash: '0xb', text: 'Quoted', author, channel, requibs, viewerContext };
  const embeds = { quibs: [quote], urls: [{ openGraph: { url: 'https://a.example', channel } }] };
  const shared = { hash: '0xc', text: 'Shared', author, channel, requibs, viewerContext, embeds };
  const { result } = await renderWithApi(() => useSendQuib(shared as unknown as QuibRecord), {
    'PUT /v2/direct-quib-send': (body: unknown) => {
      sent = JSON.stringify(body);
      return {};
    },
  });
  await act(() => result.current.sendQuib(targets.slice(0, 1), ''));
  for (const kept of ['Shared', 'Quoted', 'photos', 'https://a.example']) expect(sent).toContain(kept);
  expect(sent).not.toMatch(/viewerContext|followed/);
});
