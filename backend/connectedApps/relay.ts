/*
 * Carries a signed message from a person's session to the site that asked for it. The site's
 * parameters are stored under a random token, `signInWithVellomire` checks a message against them
 * and puts it in the channel, and the site's next read returns it as `signIn`. Until then that
 * field is absent.
 */
import { randomUUID } from 'node:crypto';
import { parseSiweMessage } from 'viem/siwe';
import { isSignInMessage, zunResource } from '@/api/connectedApps/signInMessage';
import type { ChannelStatus } from '@/api/connectedApps/signInRelay';
import { jsonRoute, type Route } from '../core/area';
import { done, found, type Handlers, HttpError } from '../core/handler';
import { defineState } from '../core/state';
import { bearerOf, checkMessageSignature } from '../signIn/custody';

type Channel = ChannelStatus & { signIn?: { zun: number; message: string; signature: string } };

export const allChannels = defineState(() => new Map<string, Channel>());

/** The sign-in relay: a site opens a channel, shows its link, and polls it for the signed message. */
export const relayRoutes: Record<string, Route> = {
  'POST /_relay/channel': jsonRoute<ChannelStatus['signatureParams']>(({ state, body, url }) => {
    // An empty string counts as missing.
    if (!body.domain || !body.siweUri || !body.nonce) throw new HttpError(400, 'invalid_parameters');
    const channelToken = randomUUID();
    allChannels(state).set(channelToken, { signatureParams: body });
    return { channelToken, url: `${url.origin}/~/siwv?channelToken=${channelToken}` };
  }),

  'GET /_relay/channel': jsonRoute(({ state, request: { headers }, url: { origin } }) =>
    found(allChannels(state).get(bearerOf({ headers, origin }) ?? ''), 'channel'),
  ),
};

export const relayHandlers: Handlers = {
  signInWithVellomire: async ({ input: { channelToken, message, signature }, state, account, viewer }) => {
    const channel = found(allChannels(state).get(channelToken), 'channel');
    const { domain, nonce } = channel.signatureParams;
    // Shows who signed, not what for; the content is checked below.
    await checkMessageSignature(account.address, message, signature);
    const signed = parseSiweMessage(message);
    // Domain and nonce must be those that the channel was opened with. Otherwise a message signed
    // for another site, or for an earlier sign-in, would be accepted.
    const isForChannel =
      isSignInMessage(message, { address: account.address, domain }) && signed.nonce === nonce;
    // The message must also list the viewer's zun among its resources, as the address alone
    // doesn't state it.
    if (!isForChannel || !signed.resources?.includes(zunResource(viewer.zun)))
      throw new HttpError(400, 'invalid_message');
    // The same account may answer again and replace its message; a different one can't take the
    // channel over.
    if (channel.signIn && channel.signIn.zun !== viewer.zun) throw new HttpError(400, 'already_answered');
    channel.signIn = { zun: viewer.zun, message, signature };
    return done;
  },
};
