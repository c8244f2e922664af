import { randomUUID } from 'node:crypto';
import type { Page } from '@/api/operations/operation';
import type { CatalogueAction } from '@/api/records/QuibAction';
import type { QuibAction } from '@/api/records/UserAppContextRecord';
import type { ViewerContext } from '../core/backend';
import { done, found, type Handlers, HttpError, pageOf } from '../core/handler';
import { definePersonState } from '../core/state';
import { payFrameAt } from '../miniApps/olderFrames/payServices';
import { actionCatalogue, type ListedAction } from './actionCatalogue';
import { quibOf } from './state';

const maxInstalled = 5;

const recordOf = ({ run: _, ...record }: ListedAction): CatalogueAction => record;

const installation = (action: CatalogueAction): QuibAction => ({ ...action, id: randomUUID() });

/** In the order of the action bar. Everybody starts with the two most popular. */
const installedBy = definePersonState(() => actionCatalogue.slice(0, 2).map(recordOf).map(installation));

export const quibActionsContext = ({ state, viewer }: ViewerContext) => {
  const quibActions = installedBy(state, viewer);
  return { quibActions, canAddQuibAction: quibActions.length < maxInstalled };
};

const indexOf = (installed: QuibAction[], actionId: string) =>
  installed.indexOf(
    found(
      installed.find(({ id }) => id === actionId),
      'action',
    ),
  );

const install = ({ state, viewer }: ViewerContext, action: CatalogueAction, replaceId?: string) => {
  const installed = installedBy(state, viewer);
  if (installed.some(other => other.action.postUrl === action.action.postUrl)) return done;
  const index = replaceId ? indexOf(installed, replaceId) : installed.length;
  if (index >= maxInstalled) throw new HttpError(400, 'action_limit_reached');
  installed[index] = installation(action);
  return done;
};

const withMetadataAt = (url: string) =>
  found(
    actionCatalogue.find(({ actionUrl, description }) => actionUrl === url && description),
    'action',
  );

const pageOfActions = (actions: ListedAction[], input: Page) => {
  const { page, next } = pageOf(actions, input);
  return { result: { actions: page.map(recordOf) }, next };
};

export const quibActionHandlers: Handlers = {
  discoverActions: ({ input }) => pageOfActions(actionCatalogue, input),
  searchActions: ({ input }) => {
    const wanted = (input.q ?? '').toLowerCase();
    const matches = actionCatalogue.filter(({ name, description = '' }) =>
      `${name} ${description}`.toLowerCase().includes(wanted),
    );
    return pageOfActions(matches, input);
  },
  getVellomireAction: ({ input }) => {
    const { name, octicon: icon, description, actionUrl } = withMetadataAt(input.actionUrl);
    const aboutUrl = new URL('/about', actionUrl).href;
    return { result: { action: { name, icon, description, aboutUrl, action: { type: 'post' } } } };
  },

  addQuibAction: context =>
    install(context, recordOf(withMetadataAt(context.input.actionUrl)), context.input.replaceId),
  enableQuibAction: context => {
    const { name, octicon, action, replaceId } = context.input;
    const isValid = name && name.length <= 20 && octicon && action?.actionType === 'post';
    if (!isValid || !/^https:\/\/\S+$/.test(action.postUrl)) throw new HttpError(400, 'invalid_action');
    return install(context, { name, octicon, action }, replaceId);
  },
  setUserQuibActionPosition: ({ input: { actionId, position }, state, viewer }) => {
    const installed = installedBy(state, viewer);
    const index = indexOf(installed, actionId);
    if (!Number.isInteger(position) || position < 1 || position > installed.length)
      throw new HttpError(400, 'invalid_position');
    installed.splice(position - 1, 0, ...installed.splice(index, 1));
    return done;
  },
  deleteUserQuibAction: ({ input, state, viewer }) => {
    const installed = installedBy(state, viewer);
    installed.splice(indexOf(installed, input.actionId), 1);
    return done;
  },

  postQuibAction: ({ input: { quibHash, quibZun, quibActionPostUrl }, state, viewer }) => {
    const payFrame = payFrameAt(state, quibActionPostUrl, quibZun);
    if (payFrame) return { result: { response: { type: 'frame', frame: payFrame } } };
    const postsThere = ({ action }: CatalogueAction) => action.postUrl === quibActionPostUrl;
    if (!installedBy(state, viewer).some(postsThere)) throw new HttpError(403, 'action_not_installed');
    const service = actionCatalogue.find(postsThere);
    if (!service) throw new HttpError(400, 'frame_application_error', 'This action is not responding');
    const reply = service.run(quibOf(state, quibHash));
    return { result: { response: 'frame' in reply ? reply : { type: 'message', ...reply } } };
  },
};
