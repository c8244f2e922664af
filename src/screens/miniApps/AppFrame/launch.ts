import type { FrameDetails } from '@/api/records/FrameDetails';
import type { MiniAppConfig } from '@/api/records/QuibEmbeds';
import type { UserRecord } from '@/api/records/UserRecord';
import type { MiniAppLocationContext } from '@/miniapps/formats/host';
import { webOrigin } from '@/settings';
import { hostnameOf } from '@/utilities/hostOf';
import { resolveUsernameShort } from '@/utilities/userNames';

export type Launch = MiniAppConfig & {
  author?: UserRecord;
  context: MiniAppLocationContext;
  debug?: boolean;
};

export const splashColorOf = ({ splashBackgroundColor: color }: Launch) =>
  typeof color === 'string' && /^#([\da-f]{3}){1,2}$/i.test(color) ? color : undefined;

/** Anybody can give a launch any name, so without a known author the header shows the domain instead. */
export const headerText = ({ url, name }: Launch, frame: FrameDetails | undefined) =>
  frame?.author
    ? { title: name, byline: `by ${resolveUsernameShort(frame.author)}` }
    : { title: hostnameOf(url).replace(/^www\./, '') };

/** The link that opens this mini app again, if there is one. */
export const linkOf = ({ context }: Launch, frame: FrameDetails | undefined) => {
  if (context.type === 'quib_embed') return context.embed;
  return frame && `${webOrigin}/~/frames/launch?domain=${encodeURIComponent(frame.domain)}`;
};
