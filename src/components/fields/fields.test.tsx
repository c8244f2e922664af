/*
 * Checks the search, linkified and clearable inputs by firing events at rendered components and
 * reading what their callbacks received. Two native modules are replaced, so that files have a
 * fixed size and a paste can be fired by hand. In the tests of the clearable input the reset has
 * to come before the text changes, because they check how text that arrives after it is treated.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { createRef } from 'react';
import { ClearableTextInput, type ClearableTextInputHandle } from './ClearableTextInput';
import { LinkifiedTextarea } from './LinkifiedTextarea';
import { SearchInput } from './SearchInput';

jest.mock('expo-file-system', () => ({
  File: class {
    /**
     * Returns in each expected picture below, which shows that the size is read from the file.
     */
    size = 9;
  },
}));
// fireEvent searches the target and then its ancestors for onPaste, and finds it on this View.
jest.mock('expo-paste-input', () => ({ TextInputWrapper: require('react-native').View }));

test('the search field swaps its placeholder for a clear button while it has focus or text', async () => {
  const onChangeText = jest.fn();
  // The overlay with the placeholder is aria-hidden, so the query must include hidden elements.
  const shown = () => ({
    placeholder: !!screen.queryByText('Search', { includeHiddenElements: true }),
    clear: !!screen.queryByLabelText('Clear search'),
  });
  await render(<SearchInput placeholder="Search" value="" />);
  expect(shown()).toEqual({ placeholder: true, clear: false });
  await fireEvent(screen.getByLabelText('Search'), 'focus');
  expect(shown()).toEqual({ placeholder: false, clear: true });
  await fireEvent(screen.getByLabelText('Search'), 'blur');
  expect(shown()).toEqual({ placeholder: true, clear: false });

  // Text without focus is enough to show the clear button.
  await screen.rerender(<SearchInput placeholder="Search" value="owls" onChangeText={onChangeText} />);
  await fireEvent.press(screen.getByLabelText('Clear search'));
  expect(onChangeText.mock.calls).toEqual([['']]);
});

// The samples hold what linkifying could alter: trailing spaces and line breaks, known and unknown
// mentions, capitals that differ from the known names, a long URL, an image URL, 40-digit hex
// strings and a bare domain.
test.each([
  'hi @Pilar and @nobody in /Birds  \n\n',
  ' https://www.example.com/a/very/long/path/that/a/feed/would/shorten?with=query ',
  'https://example.com/owl.png',
  `https://vellomire.com/pilar/0x${'ab'.repeat(20)} $OWL 0x${'cd'.repeat(20)} example.com`,
])('coloring leaves the typed text unchanged: %j', async value => {
  await render(<LinkifiedTextarea value={value} userMentions={['pilar']} channelMentions={['birds']} />);
  // The default normalizer trims and collapses whitespace, which would hide a lost space or line
  // break.
  expect(screen.getAllByText(value, { normalizer: text => text })).not.toHaveLength(0);
});

test('a paste reports one picture, a JPEG or PNG if it has any, and no text', async () => {
  const onImagePaste = jest.fn();
  await render(<LinkifiedTextarea placeholder="Message" onImagePaste={onImagePaste} />);
  const paste = (payload: object) => fireEvent(screen.getByLabelText('Message'), 'paste', payload);
  // Pasted text must not count as a picture, even when it looks like a file name.
  await paste({ type: 'text', value: 'owl.png' });
  // The GIF comes first, yet the PNG is reported: it is the first uri with a JPEG or PNG ending.
  // The JPEG after it is dropped.
  await paste({ type: 'images', uris: ['file:///a.gif', 'file:///b.png', 'file:///c.jpg'] });
  // Without a JPEG or PNG the first uri is taken, whatever its type.
  for (const name of ['genmoji.heic', 'copied.webp', 'keyboard.gif'])
    await paste({ type: 'images', uris: [`file:///${name}`] });
  expect(onImagePaste.mock.calls.map(([{ pastedImageFile }]) => pastedImageFile)).toEqual([
    { uri: 'file:///b.png', name: 'b.png', type: 'image/png', size: 9 },
    { uri: 'file:///genmoji.heic', name: 'genmoji.heic', type: 'image/heic', size: 9 },
    { uri: 'file:///copied.webp', name: 'copied.webp', type: 'image/webp', size: 9 },
    { uri: 'file:///keyboard.gif', name: 'keyboard.gif', type: 'image/gif', size: 9 },
  ]);
});

test('a reset strips text that the keyboard restores, and returns the old text even after unmounting', async () => {
  const ref = createRef<ClearableTextInputHandle>();
  const onChangeText = jest.fn();
  await render(
    <ClearableTextInput ref={ref} placeholder="Message" value="hello" onChangeText={onChangeText} />,
  );
  // Kept rather than awaited at once, so that the typing and the unmount happen before its result
  // is checked.
  let sent: Promise<string> | undefined;
  await act(() => {
    sent = ref.current?.getValueAndReset();
  });
  // A keyboard that restores "hello" after the reset sends "hellow" for a typed w, and the
  // callback must get only "w". Once "wo" has arrived without the old text, "hello again" is
  // passed on whole.
  for (const text of ['hellow', 'wo', 'hello again'])
    await fireEvent.changeText(screen.getByLabelText('Message'), text);
  expect(onChangeText.mock.calls.flat()).toEqual(['', 'w', 'wo', 'hello again']);
  await screen.unmount();
  expect(await sent).toBe('hello');
});

test('a paste that starts with the last sent text is kept whole', async () => {
  const ref = createRef<ClearableTextInputHandle>();
  const onChangeText = jest.fn();
  const field = (value: string) => (
    <ClearableTextInput ref={ref} placeholder="Message" value={value} onChangeText={onChangeText} />
  );
  await render(field('hello'));
  await act(() => void ref.current?.getValueAndReset());
  // The parent has taken over the cleared value before the next change. "hello again" must then
  // arrive whole and not as " again", though it begins with the text just reset.
  await screen.rerender(field(''));
  await fireEvent.changeText(screen.getByLabelText('Message'), 'hello again');
  expect(onChangeText).toHaveBeenLastCalledWith('hello again');
});
