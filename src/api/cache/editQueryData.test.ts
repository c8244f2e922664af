import { InfiniteQueryObserver, QueryObserver } from '@tanstack/react-query';
import { eventually } from '@/testing/eventually';
import { createQueryClient } from './createQueryClient';
import { editEveryQueryData, editQueryData } from './editQueryData';

type List = { pages: string[][]; pageParams: number[] };

test.each([
  ['the first page', 0, [['new', 'B']]],
  ['a further page', 1, [['new', 'B'], ['c']]],
  ['a refetch', 2, [['new', 'B'], ['c']]],
])('edits made while %s is loading survive its response', async (_, loadsBefore, expected) => {
  const client = createQueryClient();
  const responses: (() => void)[] = [];
  const observer = new InfiniteQueryObserver(client, {
    queryKey: ['letters', 'lower case'],
    queryFn: ({ pageParam }) =>
      new Promise<string[]>(resolve => {
        responses.push(() => resolve(pageParam === 1 ? ['a', 'b'] : ['c', 'd']));
      }),
    initialPageParam: 1,
    getNextPageParam: (_lastPage, _pages, pageParam) => (pageParam === 1 ? 2 : undefined),
  });
  const stop = observer.subscribe(() => {});
  const respond = () => {
    for (const send of responses.splice(0)) send();
    expect(observer.getCurrentResult().isFetching).toBe(false);
  };
  for (const load of [observer.fetchNextPage, observer.refetch].slice(0, loadsBefore)) {
    await eventually(respond);
    void load();
  }

  const edit = (change: (letters: string[], index: number) => string[]) =>
    editEveryQueryData<List>(client, ['letters'], list => ({ ...list, pages: list.pages.map(change) }));
  const remove = (letter: string) => edit(letters => letters.filter(other => other !== letter));
  const prepend = (letter: string) =>
    edit((letters, index) => (index ? letters : [letter, ...letters.filter(other => other !== letter)]));
  remove('a');
  remove('d');
  edit(letters => letters.map(letter => (letter === 'b' ? 'B' : letter)));
  prepend('undone');
  prepend('new');
  remove('undone');

  await eventually(respond);
  expect(observer.getCurrentResult().data?.pages).toEqual(expected);
  stop();
  client.clear();
});

test('an edit does not outlast a refetch that replaces the running one, as after a failed write', async () => {
  const client = createQueryClient();
  const queryKey = ['quib'];
  client.setQueryData(queryKey, { pinned: false });
  const observer = new QueryObserver(client, { queryKey, queryFn: async () => ({ pinned: false }) });
  void observer.refetch();
  editQueryData(client, queryKey, () => ({ pinned: true }));
  expect(client.getQueryData(queryKey)).toEqual({ pinned: true });
  await observer.refetch();
  expect(client.getQueryData(queryKey)).toEqual({ pinned: false });
  client.clear();
});
