import { type OperationName, operations } from '@/api/operations/operations';
import { channels } from '../channels/handlers';
import { feed } from '../feed/handlers';
import { accountSession, openSession, session } from '../handlers/session';
import { openSignUp, signUp } from '../onboarding/handlers';
import { quibs } from '../quibs/handlers';
import { reactions } from '../quibs/reactions';
import { bearerOf } from '../signIn/custody';
import { openSignIn, signIn } from '../signIn/handlers';
import { recovery } from '../signIn/recovery';
import type { State } from '../state/state';
import { users } from '../users/handlers';
import {
  type AccountHandlers,
  type BackendRequest,
  type Handlers,
  type OpenHandlers,
  Refusal,
  type Settings,
} from './handler';

const forAnybody: OpenHandlers = { ...openSession, ...openSignIn, ...openSignUp, ...recovery };
const forAccounts: AccountHandlers = { ...accountSession, ...signIn, ...signUp };
const forMembers: Handlers = { ...channels, ...feed, ...quibs, ...reactions, ...session, ...users };

const names = new Map(
  Object.entries(operations).map(([name, { verb, path }]) => [`${verb} ${path}`, name as OperationName]),
);

/** Inputs that are no text, though every value is one in an address. */
const numbersInQueries = new Set(['limit', 'zun', 'deadline']);
const switchesInQueries = new Set(['excludeSelf', 'forComposer', 'prioritizeFollowed']);

export const readQuery = (query: URLSearchParams) =>
  Object.fromEntries(
    [...query].map(([name, value]) => {
      if (numbersInQueries.has(name)) return [name, Number(value)];
      return [name, switchesInQueries.has(name) ? value === 'true' : value];
    }),
  );

type Call = { state: State; request: BackendRequest; settings: Settings; input: unknown };

// The tables tie each handler to its own input, which a look-up by name can't show the compiler.
type AnyHandler = ((context: object) => unknown) | undefined;

const accountBehind = ({ state, request }: Call) => {
  const address = state.tokens.get(bearerOf(request) ?? '');
  if (address && state.formerAddresses.has(address)) throw new Refusal(401, 'address_potentially_obsolete');
  const account = address && state.accounts.get(address);
  if (!account) throw new Refusal(401, 'invalid_auth_token');
  return account;
};

/** Answers one call of the app, or refuses it. */
export const dispatch = async (operation: string, call: Call): Promise<unknown> => {
  const name = names.get(operation);
  const open = name && (forAnybody[name] as AnyHandler);
  if (open) return open(call);

  const forAccount = name && (forAccounts[name] as AnyHandler);
  const forMember = name && (forMembers[name] as AnyHandler);
  if (!forAccount && !forMember) {
    call.settings.log(`Nothing answers ${operation}`);
    throw new Refusal(404, 'unknown_operation');
  }
  const account = accountBehind(call);
  if (forAccount) return forAccount({ ...call, account });
  if (!account.person) throw new Refusal(403, 'not_registered');
  return forMember?.({ ...call, viewer: account.person });
};
