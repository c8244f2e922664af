/*
 * Receives a picture over HTTP and keeps it in the state under an id that must already be known.
 * The body is gathered under a size cap, parsed as a form, and its `file` is checked for an image
 * type. Each failed check throws a `Refusal` before the state is touched, so the entry changes
 * only after they have passed.
 */
import type { IncomingMessage } from 'node:http';
import { Refusal } from './handler';
import type { State } from './state/state';

// The phone's types of the form lack its readers.
type Form = { get: (name: string) => unknown };

const largest = 12_000_000;

export const readBody = async (request: IncomingMessage) => {
  const chunks: Buffer[] = [];
  let size = 0;
  for await (const chunk of request) {
    size += chunk.length;
    // Checked before the chunk is kept, so an endless body can't fill the memory. Exactly
    // 12,000,000 bytes still pass.
    if (size > largest) throw new Refusal(413, 'too_large');
    chunks.push(chunk);
  }
  return Buffer.concat(chunks);
};

/** Takes the picture for which an address was given out before. */
export const storeUpload = async ({ uploads }: State, id: string, request: IncomingMessage) => {
  if (!uploads.has(id)) throw new Refusal(404, 'unknown_upload');
  // The content type carries the multipart boundary. Without it the form can't be parsed, which
  // ends as `no_file` below.
  const headers = { 'content-type': request.headers['content-type'] ?? '' };
  const body = await readBody(request);
  const form: Form | undefined = await new Response(body, { headers })
    .formData()
    .then(data => data as unknown as Form)
    .catch(() => undefined);
  const file = form?.get('file');
  if (!(file instanceof File)) throw new Refusal(400, 'no_file');
  if (!/^image\/(jpeg|png|gif|webp)$/.test(file.type)) throw new Refusal(400, 'no_picture');
  uploads.set(id, { type: file.type, bytes: new Uint8Array(await file.arrayBuffer()) });
  return {
    success: true,
    result: { id, variants: [`/_uploads/${id}/original`, `/_uploads/${id}/rectcrop3`] },
  };
};
