import { mkdtemp, readFile, rm } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import type { Route } from '../core/area';
import { sendFile } from '../core/files';
import { HttpError } from '../core/handler';
import { defineState, type State } from '../core/state';
import { measureVideo } from './measure';
import { allVideos, videoAt } from './state';

export const uploadPath = '/_videos/uploads';
export const tokenHeader = 'x-upload-token';

/** The library sends the status and body of what its hooks throw. */
const refusal = (status_code: number, body: string) => Object.assign(new Error(body), { status_code, body });

const startServer = async (state: State) => {
  const [{ Server }, { FileStore }] = await Promise.all([import('@tus/server'), import('@tus/file-store')]);
  const directory = await mkdtemp(join(tmpdir(), 'brimlark-videos-'));
  const videoOf = (request: Request) => {
    const token = request.headers.get(tokenHeader);
    const video = [...allVideos(state).values()].find(({ uploadToken }) => uploadToken === token);
    if (!video) throw refusal(401, 'Unknown upload token');
    return video;
  };
  const server = new Server({
    path: uploadPath,
    datastore: new FileStore({ directory }),
    // The backend has set the CORS headers already.
    allowedOrigins: [],
    // The default of three seconds would outlast the backend when it closes after a broken request.
    lockDrainTimeout: 200,
    namingFunction: request => videoOf(request).id,
    onIncomingRequest: async (request, id) => {
      if (videoOf(request).id !== id) throw refusal(403, 'Not your upload');
    },
    onUploadCreate: async (request, { size }) => {
      const video = videoOf(request);
      if (video.isUploaded) throw refusal(403, 'Already uploaded');
      if (size !== video.size) throw refusal(400, 'Not the announced size');
      return {};
    },
    onUploadFinish: async (request, { id }) => {
      const measurements = measureVideo(await readFile(join(directory, id)));
      Object.assign(videoOf(request), { isUploaded: true, measurements });
      return {};
    },
  });
  return { server, directory };
};

const runningServer = defineState<{ started?: ReturnType<typeof startServer> }>(
  () => ({}),
  async ({ started }) => started && rm((await started).directory, { recursive: true, force: true }),
);

/** A real tus server over a temporary folder, started by the first upload. */
const uploadServer = (state: State) => {
  const slot = runningServer(state);
  slot.started ??= startServer(state);
  return slot.started;
};

export const serveVideos: Route = async ({ state, request, response, url }) => {
  const { server, directory } = await uploadServer(state);
  if (url.pathname.startsWith(uploadPath)) return server.handle(request, response);
  const video = videoAt(state, url.pathname);
  if (!video || !(await sendFile(request, response, directory, video.id, 'video/mp4')))
    throw new HttpError(404, 'video_not_found');
};
