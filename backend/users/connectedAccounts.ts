/*
 * Lists, links and removes the outside accounts of a person. Linking is split in two: a handler
 * opens a consent page and returns its address, and the account is stored when that page is
 * submitted. Accounts are kept by platform, while clients name them by `connectedAccountId`.
 */
import { randomUUID } from 'node:crypto';
import { done, found, type Handlers, pageOf } from '../core/handler';
import type { State } from '../core/state';
import { appLink, openConsent } from './consentPage';
import { connectedAccountsOf, type Person } from './state';

/** Replaces the account that was linked before. */
export const linkXAccount = (state: State, person: Person) => {
  // `papermaps.eth` becomes `papermaps_eth_x`, and someone with the zun 1042 and no username
  // becomes `1042_x`.
  const username = `${person.username?.replace(/\W/g, '_') ?? person.zun}_x`;
  // Linking again creates a new id, so an id that a client still holds from before no longer
  // matches.
  connectedAccountsOf(state, person).set('x', { connectedAccountId: randomUUID(), platform: 'x', username });
};

export const connectedAccountHandlers: Handlers = {
  getConnectedAccounts: ({ input, viewer, state }) => {
    const { page, next } = pageOf([...connectedAccountsOf(state, viewer).values()], input);
    return { result: { accounts: page }, next };
  },
  getXAuthLink: ({ viewer, state, request }) => {
    const path = openConsent(state, {
      title: 'Link an X account',
      text: 'This page stands in for X. It links a made-up account to your profile.',
      button: 'Authorize',
      returnTo: appLink(request.headers, '/~/settings/connected-accounts?success=true'),
      // Runs when the page is submitted, not when the link is requested. The ticket is deleted
      // first, so it runs at most once.
      grant: () => linkXAccount(state, viewer),
    });
    return { result: { url: request.origin + path } };
  },
  removeConnectedAccount: ({ input, viewer, state }) => {
    const accounts = connectedAccountsOf(state, viewer);
    // The search covers the viewer's own accounts alone, so another person's id ends as not found.
    const account = [...accounts.values()].find(own => own.connectedAccountId === input.connectedAccountId);
    accounts.delete(found(account, 'connected account').platform);
    return done;
  },
};
