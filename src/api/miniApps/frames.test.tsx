import { act } from 'react';
import { globalFrames } from '@/api/cache/globalCaches';
import { renderWithApi } from '@/testing/renderWithApi';
import { useGloballyCachedFrame } from './frames';

test('an edit of an uncached mini app shows in its rows, and rolls back cleanly', async () => {
  const domain = 'tidepool.test';
  const frame = {
    domain,
    name: 'Tidepool',
    homeUrl: `https://${domain}`,
    viewerContext: { favorited: true },
  };
  const { result, queryClient } = await renderWithApi(() => useGloballyCachedFrame(frame), {});
  let undo = () => {};
  await act(async () => {
    undo = globalFrames.edit(queryClient, { domain, viewerContext: { favorited: false } });
  });
  expect(result.current).toEqual({ ...frame, viewerContext: { favorited: false } });
  expect(globalFrames.read(queryClient, { domain })).toBeUndefined();
  await act(async () => undo());
  expect(result.current).toEqual(frame);
});
