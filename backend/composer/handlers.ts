import { randomBytes } from 'node:crypto';
import type { QuibEmbeds } from '@/api/records/QuibEmbeds';
import { allChannels } from '../channels/state';
import { found, type Handlers, HttpError } from '../core/handler';
import type { State } from '../core/state';
import { quibRecord } from '../quibs/records';
import { addQuib, allQuibs, isLive, quibOf } from '../quibs/state';
import { webOrigin } from '../webOrigin';

const isPicture = (address: string) => /\.(jpe?g|png|gif|webp|svg)$|\/original$/i.test(address);

/** The quib that a link to the network's site names by a hash prefix. */
const linkedQuib = (state: State, address: string) => {
  const prefix = address.startsWith(`${webOrigin}/`) && /\/(0x[0-9a-f]{8,})$/.exec(address)?.[1];
  return prefix && [...allQuibs(state).values()].find(quib => isLive(quib) && quib.hash.startsWith(prefix));
};

/** Builds embeds from the URLs alone; nothing is fetched. */
const attachmentsOf = (state: State, addresses: string[] = []) => {
  const links = addresses.filter(address => !linkedQuib(state, address));
  const embeds: QuibEmbeds = {
    images: links.filter(isPicture).map(url => ({ url, sourceUrl: url })),
    urls: links
      .filter(address => !isPicture(address) && URL.canParse(address))
      .map(url => ({ openGraph: { url, domain: new URL(url).host, title: new URL(url).host } })),
    unknowns: [],
  };
  return { embeds, quotes: addresses.flatMap(address => linkedQuib(state, address) || []) };
};

export const composerHandlers: Handlers = {
  createQuib: ({ input, viewer, state }) => {
    const parent = input.parent && quibOf(state, input.parent.hash);
    if (parent?.replyDisabled) throw new HttpError(400, 'replies_disabled');
    const quib = addQuib(state, {
      hash: `0x${randomBytes(20).toString('hex')}`,
      author: viewer,
      text: input.text,
      timestamp: Date.now(),
      parent,
      channel: input.channelKey ? found(allChannels(state).get(input.channelKey), 'channel') : undefined,
      ...attachmentsOf(state, input.embeds),
    });
    return { result: { quib: quibRecord(state, quib, viewer) } };
  },

  processQuibAttachments: ({ input, viewer, state }) => {
    const { embeds, quotes } = attachmentsOf(state, input.embeds);
    return { result: { embeds: { ...embeds, quibs: quotes.map(quib => quibRecord(state, quib, viewer)) } } };
  },
};
