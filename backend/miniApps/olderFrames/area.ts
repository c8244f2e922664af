/*
 * Answers presses on the buttons of older frames. Posts, redirects and transactions first go
 * through `readPress`, which finds the server, page and button, and then run the button's own
 * function. Which page was showing isn't stored: its name travels in the post URL, and the frame's
 * state in the message. A transaction takes two requests: `postFrameTransaction` resolves it, and
 * a later `postFrameAction` with its hash leads to the next screen.
 */
import { isHex } from 'viem';
import type { FrameMessage } from '@/api/operations/miniApps';
import { fitsFrameInput } from '@/miniapps/olderFrames/frameState';
import type { Area } from '../../core/area';
import type { ViewerContext } from '../../core/backend';
import { done, found, type Handlers, HttpError } from '../../core/handler';
import { type Button, frameOf } from './frames';
import { frameServerAt } from './servers';
import { resolutionsOf, resolveTransaction } from './transactions';

/** Finds the pressed button, which must be of one of the types that the operation serves. */
const readPress = <Type extends Button['type']>(
  context: ViewerContext,
  { postUrl = '', buttonIndex, inputText, state: frameState }: FrameMessage,
  ...types: Type[]
) => {
  if (!fitsFrameInput(inputText ?? '')) throw new HttpError(400, 'input_too_long');
  const server = frameServerAt(postUrl);
  if (!server) throw new HttpError(400, 'unknown_frame_error');
  // The page comes from the query: "?page=results" selects `results`, and a URL without `page`
  // means "start".
  const page = server.pages[new URL(postUrl).searchParams.get('page') ?? 'start'];
  // Buttons count from 1, so index 1 reads `buttons[0]`. Index 0 or one past the last gives
  // undefined, which is refused below.
  const button = page?.buttons?.[buttonIndex - 1];
  // This check is what makes the cast below hold: a link button sent to `postFrameAction` stops
  // here.
  if (!button || !types.includes(button.type as Type)) throw new HttpError(400, 'invalid_frame_data');
  return {
    server,
    button: button as Extract<Button, { type: Type }>,
    press: { ...context, inputText, frameState },
  };
};

const handlers: Handlers = {
  postFrameAction: context => {
    const { messageParams, debug } = context.input;
    const { server, button, press } = readPress(context, messageParams, 'post', 'tx');
    if (button.type === 'tx' && !isHex(messageParams.transactionId))
      throw new HttpError(400, 'frame_application_error', 'No transaction was sent');
    const frame = frameOf(server, button.next(press));
    return { result: { frame, frameDebug: debug ? { postUrl: messageParams.postUrl } : undefined } };
  },
  postFrameRedirect: context => {
    const { button, press } = readPress(context, context.input.messageParams, 'post_redirect');
    return { result: { redirectUrl: button.redirect(press) } };
  },
  postFrameTransaction: async context => {
    const { messageParams, address } = context.input;
    const { server, button, press } = readPress(context, messageParams, 'tx');
    const transaction = button.transaction(press);
    return { result: await resolveTransaction(context, { transaction, address, appUrl: server.url }) };
  },
  postFrameJSON: () => done,
  reportFrameTransaction: ({ input: { correlationId, report }, state, viewer, settings }) => {
    // Ids are looked up among the viewer's own resolutions, so one issued to somebody else isn't
    // found.
    const appUrl = found(resolutionsOf(state, viewer).get(correlationId), 'transaction');
    settings.log(`@${viewer.username} reported a transaction from ${appUrl}: ${report}`);
    return done;
  },
};

export const olderFramesArea: Area = { handlers: [handlers] };
