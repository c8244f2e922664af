/*
 * Checks that a remembered picture failure is cleared by a later successful load.
 */
import { renderHook, waitFor } from '@testing-library/react-native';
import { Image } from 'expo-image';
import { usePreviewPicture } from './usePreviewPicture';

test('a picture that failed comes back once it loads on another screen', async () => {
  // The first mount's prefetch fails and the second one's succeeds.
  const prefetch = jest.spyOn(Image, 'prefetch').mockResolvedValueOnce(false).mockResolvedValueOnce(true);
  const show = () => renderHook(() => usePreviewPicture('https://example.com/ridge.jpg'));
  const { result } = await show();
  await waitFor(() => expect(result.current).toBe(true));

  // This mount starts from the remembered failure, so false can only come from its own prefetch.
  const next = await show();
  await waitFor(() => expect(next.result.current).toBe(false));
  expect(prefetch).toHaveBeenCalledTimes(2);
});
