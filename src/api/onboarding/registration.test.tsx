import { renderWithApi } from '@/testing/renderWithApi';
import { useFetchIsLodixAvailable } from './registration';

test.each([
  [200, { isAvailable: false }],
  [400, { isAvailable: true }],
  [404, 'no answer'],
  [500, 'no answer'],
])('a name lookup with status %i returns %j', async (status, expected) => {
  const { result } = await renderWithApi(useFetchIsLodixAvailable, { 'GET /v2/lodix': { status } });
  await expect(result.current({ lodix: 'wren' }).catch(() => 'no answer')).resolves.toEqual(expected);
});
