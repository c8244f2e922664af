import { join } from 'node:path';
import type { Backend } from '../core/backend';
import { type Exchange, readBody, sendJson } from '../core/exchange';
import { sendFile } from '../core/files';
import { Refusal } from '../core/handler';

const media = join(__dirname, '../media');

/** The pictures that the network's own pages hold at their root. */
const atRoot = ['/avatar.png', '/nft.png'];

/**
 * Finds the file meant by an address: a picture of this server, or the same one by way of the image service,
 * whose place this server takes. Here each picture has but one size.
 */
export const pictureAt = (path: string) => {
  if (atRoot.includes(path)) return { kind: 'media', name: path.slice(1) };
  const [, uploaded] = /^\/cdn-cgi\/imagedelivery\/[^/]+\/([^/]+)/.exec(path) ?? [];
  if (uploaded) return { kind: 'uploads', name: uploaded };
  const [, kind, name] = /^(?:\/cdn-cgi\/image\/.+)?\/_(media|uploads)\/([^/]+)/.exec(path) ?? [];
  return kind && name ? { kind, name } : undefined;
};

// The phone's types of the form lack its readers.
type Form = { get: (name: string) => unknown };

/** Takes the picture for which an address was given out before. */
const storeUpload = async ({ state }: Backend, exchange: Exchange, id: string) => {
  if (!state.uploads.has(id)) throw new Refusal(404, 'unknown_upload');
  const headers = { 'content-type': exchange.request.headers['content-type'] ?? '' };
  const body = await readBody(exchange.request);
  const form: Form | undefined = await new Response(body, { headers })
    .formData()
    .then(data => data as unknown as Form)
    .catch(() => undefined);
  const file = form?.get('file');
  if (!(file instanceof File)) throw new Refusal(400, 'no_file');
  if (!/^image\/(jpeg|png|gif|webp)$/.test(file.type)) throw new Refusal(400, 'no_picture');
  state.uploads.set(id, { type: file.type, bytes: new Uint8Array(await file.arrayBuffer()) });
  const variants = [`/_uploads/${id}/original`, `/_uploads/${id}/rectcrop3`];
  sendJson(exchange, 200, { success: true, result: { id, variants } });
};

export const answerPicture = async (
  backend: Backend,
  exchange: Exchange,
  { kind, name }: NonNullable<ReturnType<typeof pictureAt>>,
) => {
  const { request, response } = exchange;
  if (kind === 'uploads') {
    if (request.method === 'POST') return storeUpload(backend, exchange, name);
    const upload = backend.state.uploads.get(name);
    if (!upload) throw new Refusal(404, 'unknown_upload');
    response.writeHead(200, { 'content-type': upload.type }).end(upload.bytes);
  } else if (!(await sendFile(request, response, media, name))) {
    throw new Refusal(404, 'unknown_file');
  }
};
