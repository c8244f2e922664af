/*
 * Checks that an action started from an earlier render sends that render's text, not the text
 * typed since.
 */
import { act } from '@testing-library/react-native';
import { renderWithApi } from '@/testing/renderWithApi';
import { FrameProvider, useFrame } from './FrameProvider';

test('a payment is reported with the text that it was ordered with', async () => {
  const firstFrame = { inputText: 'What would you like?', state: 'start' };
  const { result, requests } = await renderWithApi(
    useFrame,
    { 'POST /v2/frame-action': { body: { result: { frame: {} } } } },
    children => (
      <FrameProvider quibZun={1} quibHash="0x1" firstFrame={firstFrame} firstFrameUrl="https://a.test">
        {children}
      </FrameProvider>
    ),
  );
  await act(() => result.current.setInputText('Beans'));
  // Both functions come from the render where the text is "Beans". Typing "Leeks" causes a new
  // render, but this postAction still closes over the old card.
  const { postAction, setInputText } = result.current;
  await act(() => setInputText('Leeks'));
  await act(() => postAction({ buttonIndex: 1, transactionId: '0x7' }));
  expect(requests.at(-1)).toContain('"inputText":"Beans"');
});
