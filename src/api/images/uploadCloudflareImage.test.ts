import { renderWithApi } from '@/testing/renderWithApi';
import { useOptimisticUploadCloudflareImage } from './uploadCloudflareImage';

test('a failed upload is repeated on request, and a stored image is not sent again', async () => {
  const stored = { success: true, result: { variants: ['https://images.example/1/original'] } };
  const send = jest
    .spyOn(globalThis, 'fetch')
    .mockRejectedValueOnce(new Error('Offline'))
    .mockResolvedValueOnce({ json: async () => ({ success: false }) } as Response)
    .mockResolvedValueOnce({ json: async () => stored } as Response);
  const { result } = await renderWithApi(useOptimisticUploadCloudflareImage, {
    'POST /v1/generate-image-upload-url': { body: { result: { url: '/once', optimisticImageId: '1' } } },
  });
  const upload = await result.current({ uri: 'file:///a.jpg', name: 'a' });

  expect(await upload?.finishUpload()).toEqual({ success: false });
  expect(await upload?.finishUpload()).toEqual(stored);
  expect(await upload?.finishUpload()).toEqual(stored);
  expect(send).toHaveBeenCalledTimes(3);
});
