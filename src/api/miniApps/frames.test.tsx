import { act } from 'react';
import { globalFrames } from '@/api/cache/globalCaches';
import { renderWithApi } from '@/testing/renderWithApi';
import { useGloballyCachedFrame, useOptimisticallyUpdateFrame } from './frames';

test('an edit of an uncached mini app shows in its rows, and rolls back cleanly', async () => {
  const domain = 'tidepool.test';
  const frame = {
    domain,
    name: 'Tidepool',
    homeUrl: `https://${domain}`,
    viewerContext: { favorited: true },
  };
  const { result, queryClient } = await renderWithApi(
    () => ({ row: useGloballyCachedFrame(frame), update: useOptimisticallyUpdateFrame() }),
    {},
  );
  let undo = () => {};
  await act(async () => {
    undo = result.current.update({ domain, viewerContext: { favorited: false } });
  });
  expect(result.current.row).toEqual({ ...frame, viewerContext: { favorited: false } });
  expect(globalFrames.read(queryClient, { domain })).toBeUndefined();
  await act(async () => undo());
  expect(result.current.row).toEqual(frame);
});
