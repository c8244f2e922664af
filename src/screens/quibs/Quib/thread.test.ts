/*
 * Tests the pure functions that turn pages of quibs into the rows of a thread. Threads are written
 * as short strings, which `quibs` parses and `wrap` lays out, so each case reads as text in and
 * text out. The later tests add the hidden replies row and the merging of pages.
 */
import { makeQuib } from '@/testing/makeQuib';
import { getConversationThreadItems } from './getConversationThreadItems';
import { extractThreadListItemKey, getMainQuibs, getThreadItems } from './threadList';

/** "reply<parent" is a reply; a number after it says how many replies it has. */
const quibs = (text: string) =>
  text
    .split(' ')
    .filter(Boolean)
    .map(word => {
      // "y1<y:1" gives hash y1, parent y and count 1; plain "a" has no parent and a count of 0.
      const [, hash = '', parentHash, count = '0'] =
        /^([a-z]+\d*)(?:<([a-z]+\d*))?(?::(\d+))?$/.exec(word) ?? [];
      return makeQuib({ hash, parentHash, replies: { count: Number(count) } });
    });

/**
 * Options left out mean no hidden replies and no quib whose replies are used up.
 */
const wrap = (focusedQuibHash: string, thread: string, { hidden = '', exhausted = '' } = {}) =>
  getConversationThreadItems({
    focusedQuibHash,
    quibs: quibs(thread),
    hiddenQuibs: quibs(hidden),
    quibHashesWithNoMoreReplies: new Set(exhausted.split(' ')),
    // Returns a text instead of loading, so a test can tell which quib the link was for.
    onShowMorePress: hash => `more of ${hash}`,
  });

describe('a thread is laid out', () => {
  // The columns are the test's name, the focused hash, the thread, its options and the expected
  // rows. In a row, `*` marks the focused quib, `+x` a link to more replies of x, and `@` a quib
  // that names its parent or has no parent to omit.
  test.each<[string, string, string, { hidden?: string; exhausted?: string }, string[]]>([
    ['from its root down to the focused quib', 'c', 'a b<a c<b', {}, ['a start @', 'b middle', '*c']],
    [
      'with each reply followed by its descendants',
      'a',
      'a x<a y<a y1<y y2<y1 z<a',
      {},
      ['*a', 'x start_and_end', 'y start', 'y1 middle', 'y2 end_continuous', 'z start_and_end'],
    ],
    [
      'with a link to omitted replies',
      'a',
      'a x<a:2 y<a:1 y1<y:1',
      {},
      ['*a', 'x end_with_show_more +x', 'y start', 'y1 middle_with_show_more +y1'],
    ],
    [
      'with a link to those of an earlier quib, once the later ones have all loaded',
      'a',
      'a y<a:2 y1<y:1',
      {
        exhausted: 'y1',
      },
      ['*a', 'y start', 'y1 middle_with_show_more +y'],
    ],
    [
      'without a link to replies that cannot be loaded',
      'a',
      'a x<a:2',
      { exhausted: 'x' },
      ['*a', 'x start_and_end'],
    ],
    [
      'naming the parent of a reply when another quib is above it',
      'a',
      'a x<a:2 x1<x x2<x',
      {},
      ['*a', 'x start', 'x1 middle', 'x2 end_continuous @'],
    ],
    [
      'with its hidden replies last, which open their own threads',
      'a',
      'a x<a',
      { hidden: 'h<a:1 i<a' },
      ['*a', 'x start_and_end', 'h end_with_show_more +h', 'i start_and_end'],
    ],
    [
      'with every quib once, whatever its parent',
      'b',
      'a b<a o<gone x<b',
      { hidden: 'a x<b h<b' },
      ['a start @', '*b', 'x start_and_end', 'o start_and_end @', 'h start_and_end'],
    ],
    ['with quibs that reply to each other', 'b', 'a<b b<a x<b', {}, ['a start @', '*b', 'x start_and_end']],
    ['in the order given while nothing is focused', '', 'a x<a', {}, ['a start @', 'x end_continuous']],
  ])('%s', (_, focused, thread, options, drawn) => {
    // Parts that don't apply are falsy and filtered out, so a focused quib comes out as its hash
    // alone.
    expect(
      wrap(focused, thread, options).map(
        ({ quib, isFocused, threadPosition, showMoreInfo, omitReplyingTo }) =>
          [
            isFocused ? `*${quib.hash}` : quib.hash,
            threadPosition,
            showMoreInfo && `+${showMoreInfo.hash}`,
            !omitReplyingTo && !isFocused && '@',
          ]
            .filter(Boolean)
            .join(' '),
      ),
    ).toEqual(drawn);
  });

  test('loading replies inline, except those of hidden replies', () => {
    // Skips the focused row. Both replies report one reply that isn't loaded, so both get a link.
    const [, reply, hidden] = wrap('a', 'a x<a:1', { hidden: 'h<a:1' });
    expect(reply?.showMoreInfo?.onPress?.()).toBe('more of x');
    // A hidden reply's link has a hash but no handler.
    expect(hidden?.showMoreInfo).toEqual({ hash: 'h' });
  });
});

test('the hidden replies row ends the thread, then becomes their header', () => {
  // `firstHiddenHash` is also the text of the hidden quibs, so passing "h" both adds that quib to
  // the thread and names it as the place for the row.
  const items = (
    visible: boolean,
    firstHiddenHash?: string,
    mainHasNextPage = false,
    hasHiddenReplies = true,
  ) =>
    getThreadItems(wrap('a', 'a x<a', { hidden: firstHiddenHash }), {
      hasHiddenReplies,
      hiddenRepliesVisible: visible,
      firstHiddenHash,
      mainHasNextPage,
    }).map((item, index) =>
      item.type === 'quib'
        ? extractThreadListItemKey(item, index)
        : `${item.type} ${item.hiddenRepliesVisible}`,
    );
  // Without hidden replies there is no row, even at the end of the thread.
  expect(items(false, undefined, false, false)).toEqual(['a', 'x']);
  // While the main thread has another page, the row is held back.
  expect(items(false, undefined, true)).toEqual(['a', 'x']);
  expect(items(false)).toEqual(['a', 'x', 'hiddenRepliesHeader false']);
  // Opened, but with no hidden quib loaded yet: the row stays at the end.
  expect(items(true)).toEqual(['a', 'x', 'hiddenRepliesHeader true']);
  // With h loaded, the row moves above it.
  expect(items(true, 'h')).toEqual(['a', 'x', 'hiddenRepliesHeader true', 'h']);
});

test('a thread dedupes its pages, and shows the cached focused quib until they load', () => {
  const heading = makeQuib({ hash: 'heading', quibType: 'channel-thread-header' });
  // b is on both pages, and the second page also contains the channel's heading.
  const pages = [quibs('a b<a'), [...quibs('b<a c<a'), heading]].map(page => ({ result: { quibs: page } }));
  // b appears once, the heading is dropped, and the cached quib is ignored because pages exist.
  expect(getMainQuibs({ pages }, makeQuib()).map(({ hash }) => hash)).toEqual(['a', 'b', 'c']);
  expect(getMainQuibs(undefined, makeQuib({ hash: 'a' })).map(({ hash }) => hash)).toEqual(['a']);
  expect(getMainQuibs(undefined, undefined)).toEqual([]);
});
