import { randomUUID } from 'node:crypto';
import type { IncomingHttpHeaders } from 'node:http';
import type { Route } from '../core/area';
import type { Context } from '../core/backend';
import type { Exchange } from '../core/exchange';
import { found } from '../core/handler';
import { defineState, type State } from '../core/state';

type Consent = {
  title: string;
  text: string;
  button: string;
  /** The app link that the page leads to afterwards. */
  returnTo: string;
  grant: () => unknown;
};

/** By ticket. */
const openConsents = defineState(() => new Map<string, Consent>());

/** A browser returns to the page that it came from, a phone through the app's scheme. */
export const appLink = ({ referer = '' }: IncomingHttpHeaders, path: string) =>
  `${URL.canParse(referer) ? new URL(referer).origin : 'vellomire:/'}${path}`;

/** Stands in for an outside site on which the user approves something. Returns the path of a one-time page. */
export const openConsent = (state: State, consent: Consent) => {
  const ticket = randomUUID();
  openConsents(state).set(ticket, consent);
  return `/_consent?ticket=${ticket}`;
};

const consentAt = ({ state, url }: Context & Exchange) => {
  const ticket = url.searchParams.get('ticket') ?? '';
  return { ticket, ...found(openConsents(state).get(ticket), 'request') };
};

export const consentRoutes: Record<string, Route> = {
  'GET /_consent': context => {
    const { title, text, button } = consentAt(context);
    context.response.writeHead(200, { 'content-type': 'text/html; charset=utf-8' });
    context.response.end(`<!doctype html>
<html lang="en">
<meta name="viewport" content="width=device-width">
<meta name="color-scheme" content="light dark">
<title>${title}</title>
<body style="font: 16px system-ui; max-width: 24em; margin: 4em auto; padding: 0 1em">
<h1>${title}</h1>
<p>${text}</p>
<form method="post"><button style="font: inherit; padding: 0.75em 1.5em">${button}</button></form>`);
  },
  'POST /_consent': async context => {
    const { ticket, grant, returnTo } = consentAt(context);
    openConsents(context.state).delete(ticket);
    await grant();
    context.response.writeHead(303, { location: returnTo }).end();
  },
};
