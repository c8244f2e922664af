/*
 * Connects the onboarding handlers to the backend and adds two plain routes: the page behind the
 * confirmation link, and a clock in whole seconds.
 */
import { type Area, jsonRoute, type Route } from '../core/area';
import { allAccounts } from '../signIn/state';
import { registrationHandlers, setupHandlers } from './handlers';

const confirmEmail: Route = ({ state, response, url }) => {
  const token = url.searchParams.get('token');
  const account = [...allAccounts(state).values()].find(
    ({ emailToken }) => emailToken && emailToken === token,
  );
  // The token is kept, so opening the link a second time succeeds again. It stops working once a
  // change of address clears it.
  if (account) account.state.hasConfirmedEmail = true;
  response.writeHead(account ? 200 : 404, { 'content-type': 'text/html; charset=utf-8' });
  response.end(`<h1>${account ? 'Your address is confirmed' : 'This link is no longer valid'}</h1>`);
};

export const onboardingArea: Area = {
  publicHandlers: [registrationHandlers],
  accountHandlers: [setupHandlers],
  routes: {
    'GET /_mail/confirm': confirmEmail,
    // The username registry's clock.
    'GET /current-time': jsonRoute(() => ({ currentTime: Math.floor(Date.now() / 1_000) })),
  },
};
