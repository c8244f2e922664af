import { renderWithApi } from '@/testing/renderWithApi';
import { useOptimisticUploadCloudflareImage } from './uploadCloudflareImage';

const answer = (body: object) => ({ json: async () => body }) as Response;
const refusal = answer({ success: false });

const startUpload = async () => {
  const { result } = await renderWithApi(useOptimisticUploadCloudflareImage, {
    'POST /v1/generate-image-upload-url': { body: { result: { url: '/once', optimisticImageId: '1' } } },
  });
  return result.current({ uri: 'file:///a.jpg', name: 'a' });
};

test('a failed upload is repeated on request, and a stored image is not sent again', async () => {
  const stored = { success: true, result: { variants: ['https://images.example/1/original'] } };
  const send = jest
    .spyOn(globalThis, 'fetch')
    .mockRejectedValueOnce(new Error('Offline'))
    .mockResolvedValueOnce(refusal)
    .mockResolvedValueOnce({ ok: false } as Response)
    .mockResolvedValueOnce(answer(stored));
  const upload = await startUpload();

  expect(await upload?.finishUpload()).toEqual({ success: false });
  expect(await upload?.finishUpload()).toEqual(stored);
  expect(await upload?.finishUpload()).toEqual(stored);
  expect(send).toHaveBeenCalledTimes(4);
});

test('an image that arrived counts as stored, even if the response was lost', async () => {
  const send = jest
    .spyOn(globalThis, 'fetch')
    .mockRejectedValueOnce(new Error('Connection lost'))
    .mockResolvedValueOnce(refusal)
    .mockResolvedValueOnce({ ok: true } as Response);
  const upload = await startUpload();

  const response = { success: true, result: { variants: [upload?.imageUrl] } };
  expect(await upload?.finishUpload()).toEqual(response);
  expect(send).toHaveBeenLastCalledWith(upload?.imageUrl, { method: 'HEAD' });
});
