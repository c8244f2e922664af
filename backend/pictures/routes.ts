/*
 * Serves stored pictures and accepts uploads through a single route handler. The request path is
 * first reduced to a kind and a name; media names are read from a folder on disk, while upload
 * names are looked up in the shared upload map. A POST to an upload id fills its entry, and later
 * reads of that id return the same bytes.
 */
import { join } from 'node:path';
import type { Route } from '../core/area';
import type { Context } from '../core/backend';
import { type Exchange, readBody, sendJson } from '../core/exchange';
import { sendFile } from '../core/files';
import { found, HttpError } from '../core/handler';
import { allUploads } from './state';

const media = join(__dirname, '../media');

/** Pictures served at the root of the network's site. */
const atRoot = ['/avatar.png', '/nft.png'];

/** Resolves a direct or image-service path to a file. Resize options are ignored. */
export const pictureAt = (requested: string) => {
  // Cuts off the resize prefix along with the wrapped scheme and host, so a resize path around a
  // full URL for /_media/moss.jpg becomes /_media/moss.jpg. Other paths pass through unchanged.
  const path = requested.replace(/^\/cdn-cgi\/image\/[^/]+\/https?:\/+[^/]+/, '');
  if (atRoot.includes(path)) return { kind: 'media', name: path.slice(1) };
  // Takes the id and leaves the variant after it unread, so original and rectcrop3 lead to the
  // same upload.
  const [, uploaded] = /^\/cdn-cgi\/imagedelivery\/[^/]+\/([^/]+)/.exec(path) ?? [];
  if (uploaded) return { kind: 'uploads', name: uploaded };
  const [, kind, name] = /^\/_(media|uploads)\/([^/]+)/.exec(path) ?? [];
  return kind && name ? { kind, name } : undefined;
};

// React Native's FormData type has no `get`.
type Form = { get: (name: string) => unknown };

/** Stores a picture under an id issued by `generateImageUploadUrl`. */
const storeUpload = async (context: Context & Exchange, id: string) => {
  const { state, request } = context;
  // An entry has three states: no key is unknown, a key holding undefined is waiting for its file,
  // and a key holding a picture is finished. That is why has and get are both needed.
  if (!allUploads(state).has(id)) throw new HttpError(404, 'unknown_upload');
  if (allUploads(state).get(id)) throw new HttpError(409, 'already_uploaded');
  // The multipart boundary is in this header; without it the body can't be split into form fields.
  const headers = { 'content-type': request.headers['content-type'] ?? '' };
  const body = await readBody(request);
  // Response is used here as a form parser. A body that can't be parsed becomes undefined and ends
  // in the same no_file error as a missing field.
  const form: Form | undefined = await new Response(body, { headers })
    .formData()
    .then(data => data as unknown as Form)
    .catch(() => undefined);
  const file = form?.get('file');
  // A plain text field comes back as a string and is refused here too.
  if (!(file instanceof File)) throw new HttpError(400, 'no_file');
  if (!/^image\/(jpeg|png|gif|webp)$/.test(file.type)) throw new HttpError(400, 'no_picture');
  // The type declared for the form part is kept, because it becomes the content-type when the
  // picture is served.
  allUploads(state).set(id, { type: file.type, bytes: new Uint8Array(await file.arrayBuffer()) });
  const address = `${context.url.origin}/cdn-cgi/imagedelivery/brimlark/${id}`;
  const variants = [`${address}/original`, `${address}/rectcrop3`];
  sendJson(context, 200, { success: true, result: { id, variants } });
};

export const servePicture: Route = async context => {
  const { state, request, response, url } = context;
  const { kind, name } = found(pictureAt(url.pathname), 'picture');
  if (kind === 'uploads') {
    if (request.method === 'POST') return storeUpload(context, name);
    // An id that is still waiting for its file gives undefined, so reading it is a 404 just like
    // an unknown id.
    const upload = allUploads(state).get(name);
    if (!upload) throw new HttpError(404, 'unknown_upload');
    response.writeHead(200, { 'content-type': upload.type }).end(upload.bytes);
  } else if (!(await sendFile(request, response, media, name))) {
    throw new HttpError(404, 'unknown_file');
  }
};
