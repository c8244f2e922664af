/*
 * Issues upload URLs and sends picture requests to one shared handler. An upload takes two steps:
 * the id is recorded here without a picture, and a later POST to its URL fills it in.
 */
import { randomUUID } from 'node:crypto';
import type { Area } from '../core/area';
import type { AccountHandlers } from '../core/handler';
import { servePicture } from './routes';
import { allUploads } from './state';

const uploadHandlers: AccountHandlers = {
  generateImageUploadUrl: ({ state }) => {
    const id = randomUUID();
    // The key must exist before the client posts, since an id missing from the map is answered
    // with 404.
    allUploads(state).set(id, undefined);
    return { result: { url: `/_uploads/${id}`, optimisticImageId: id } };
  },
};

/** Stands in for the image service. */
export const picturesArea: Area = {
  accountHandlers: [uploadHandlers],
  routes: {
    'GET /avatar.png': servePicture,
    'GET /nft.png': servePicture,
    '* /_media/*': servePicture,
    '* /_uploads/*': servePicture,
    '* /cdn-cgi/*': servePicture,
  },
};
