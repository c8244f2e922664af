/*
 * Defines the frame servers that the backend plays itself, and finds them by URL. Small helpers
 * build the buttons, whose functions run only when a press arrives; `frameOf` then shows the page
 * that they name. A page named by `next` must therefore exist in the same server. Only the poll
 * keeps anything between presses: other servers pass what they need along in the frame's state.
 */
import { parseEther } from 'viem';
import type { FrameTransaction } from '@/api/records/FrameTransaction';
import { HttpError } from '../../core/handler';
import { defineState } from '../../core/state';
import { mediaUrl } from '../../pictures/media';
import { addressNamed, base } from '../../wallet/assets';
import { failingContract, maliciousAddress, suspiciousAddress } from '../../wallet/chains/contracts';
import { webOrigin } from '../../webOrigin';
import { mintables } from '../../zints/mints';
import { type Button, type FrameServer, frameOf, type Press, textImage } from './frames';
import { payServices } from './payServices';

/**
 * `ether` is a decimal amount that is sent on in wei, as a string: "0.001" becomes
 * "1000000000000000". The data "0x" is empty, so no contract function is called.
 */
const payment = (to: string, ether: string): FrameTransaction => ({
  method: 'eth_sendTransaction',
  params: { chainId: String(base), to, data: '0x', value: String(parseEther(ether)) },
});

const goTo = (title: string, page: string): Button => ({ title, type: 'post', next: () => ({ page }) });

/**
 * The votes that each route starts with; those cast here are added to them. The order of the keys
 * is also the order of the poll's buttons.
 */
const routes = { 'River loop': 14, 'Old quarry': 9, 'Seven bridges': 11 };
/**
 * By the voter's zun, so that voting again replaces the earlier vote instead of adding one.
 */
const votes = defineState(() => new Map<number, string>());

const vote = (route: string): Button => ({
  title: route,
  type: 'post',
  next: ({ state, viewer }) => {
    // `set` returns the map itself, so the new vote is already among those counted below.
    const cast = [...votes(state).set(viewer.zun, route).values()];
    const lines = Object.entries(routes).map(
      ([name, earlier]) => `${name}: ${earlier + cast.filter(other => other === name).length}`,
    );
    // The results are drawn into the image, which replaces the stock picture of the `results`
    // page.
    return { page: 'results', imageUrl: textImage('#27496D', `You chose ${route}`, ...lines) };
  },
});

export const sundayPoll: FrameServer = {
  url: 'https://polls.example/sunday-route',
  title: 'Sunday route?',
  pages: {
    start: { imageUrl: mediaUrl('frame-vote.jpg'), buttons: Object.keys(routes).map(vote) },
    results: { imageUrl: mediaUrl('frame-vote.jpg'), buttons: [goTo('Change my vote', 'start')] },
  },
};

/**
 * Runs while this module loads, since the servers below are built then. With nothing to mint, the
 * import fails rather than a later request.
 */
const mintRidge = (title: string): Button => {
  const [ridge] = mintables();
  if (!ridge) throw new Error('Nothing can be minted');
  const content = {
    assetChain: ridge.chain,
    assetContractAddress: ridge.contractAddress,
    assetTokenId: ridge.tokenId,
    assetName: ridge.collectionName,
    assetImageUrl: ridge.mediaUrl,
  };
  return { title, type: 'mint', content };
};

const green = '#2F5D46';
export const seedLibraryAddress = addressNamed('seed library');

/**
 * Text of nothing but spaces counts as missing. The trimmed name becomes the frame's state, from
 * which "Put it back" on the next page reads it.
 */
const reserve = ({ inputText = '' }: Press) => {
  const plant = inputText.trim();
  if (!plant) throw new HttpError(400, 'frame_application_error', 'Name a plant first');
  const imageUrl = textImage(green, 'Put aside for you', `One packet: ${plant}`, 'Collect it on Saturday.');
  return { page: 'reserved', imageUrl, frameState: plant };
};

/**
 * The tests press the start page's buttons by number, so their order matters.
 */
export const seedLibrary: FrameServer = {
  url: 'https://seedlibrary.example/borrow',
  title: 'The seed library',
  pages: {
    start: {
      imageUrl: textImage(
        green,
        'The seed library',
        'Borrow a packet in spring,',
        'bring seeds back in autumn.',
      ),
      inputText: 'What would you like to grow?',
      buttons: [
        { title: 'Reserve', type: 'post', next: reserve },
        {
          title: 'My shelf',
          type: 'post_redirect',
          redirect: ({ viewer }) => `https://seedlibrary.example/shelves/${viewer.zun}`,
        },
        { title: 'Growers', type: 'link', target: `${webOrigin}/~/channel/growers` },
        {
          title: 'Donate',
          type: 'tx',
          // Only describes the payment. The client has it sent, then reports the hash with a
          // second press, which runs `next`.
          transaction: () => payment(seedLibraryAddress, '0.001'),
          next: () => ({ page: 'thanks' }),
        },
      ],
    },
    reserved: {
      imageUrl: textImage(green, 'Put aside for you'),
      buttons: [
        {
          title: 'Put it back',
          type: 'post',
          // `frameState` is the plant that `reserve` stored. The new screen sets no state, so the
          // plant is forgotten after this.
          next: ({ frameState }) => ({
            page: 'thanks',
            imageUrl: textImage(green, 'Back on the shelf', `One packet: ${frameState}`),
          }),
        },
        mintRidge('Mint the poster'),
      ],
    },
    thanks: {
      imageUrl: textImage(green, 'Thank you', 'That buys a lot of envelopes.'),
      buttons: [goTo('Start over', 'start')],
    },
  },
};

/**
 * No handler in the area accepts a press of a 'mint' button; what the client needs for minting is
 * in the frame's scaffold.
 */
export const ridgePrint: FrameServer = {
  url: 'https://prints.example/ridge-at-dawn',
  title: 'Ridge at Dawn',
  pages: { start: { imageUrl: mediaUrl('ridge-dawn.jpg'), isSquare: true, buttons: [mintRidge('Mint')] } },
};

/**
 * A frame that is only a picture: with no buttons, a press with any index is refused.
 */
export const frostForecast: FrameServer = {
  url: 'https://frostwatch.example/tonight',
  title: 'Frost watch',
  pages: {
    start: {
      imageUrl: textImage('#3B4A6B', 'Frost tonight', 'Down to -2° by five.', 'Cover the beans.'),
      buttons: [],
    },
  },
};

/**
 * Offers the same transaction whoever presses. It leads to a page named "done", so it suits only a
 * server that has one.
 */
const transact = (title: string, transaction: FrameTransaction): Button => ({
  title,
  type: 'tx',
  transaction: () => transaction,
  next: () => ({ page: 'done' }),
});

const failWith = (title: string, reason: string): Button => ({
  title,
  type: 'post',
  // Throws when the button is pressed, not when the page is built. `reason` is what differs
  // between the buttons; the message stays the same.
  next: () => {
    throw new HttpError(400, reason, 'The bench says no');
  },
});

/**
 * Typed data to be signed, not a transaction to be sent, so it costs no gas and `actionOf` passes
 * it to the scan as it stands.
 */
const guestBookEntry: FrameTransaction = {
  method: 'eth_signTypedData_v4',
  chainId: base,
  params: {
    domain: { name: 'Frame bench', version: '1', chainId: base },
    types: { Entry: [{ name: 'text', type: 'string' }] },
    primaryType: 'Entry',
    message: { text: 'I was here' },
  },
};

const benchPage = (heading: string, ...buttons: Button[]) => ({
  imageUrl: textImage('#2F3640', heading, 'Frame bench'),
  buttons,
});

/** Has a button for each view of the transaction sheet, and for each error. */
export const frameBench: FrameServer = {
  url: 'https://framebench.example/start',
  title: 'Frame bench',
  pages: {
    start: benchPage(
      'What shall go wrong?',
      goTo('Scans', 'scans'),
      goTo('Errors', 'errors'),
      transact('Sign', guestBookEntry),
    ),
    scans: benchPage(
      'Scans',
      transact('Suspicious', payment(suspiciousAddress, '0.001')),
      transact('Malicious', payment(maliciousAddress, '0.001')),
      transact('Reverts', payment(failingContract, '0')),
      transact('Too dear', payment(seedLibraryAddress, '1000')),
    ),
    errors: benchPage(
      'Errors',
      failWith('Own message', 'frame_application_error'),
      failWith('Timeout', 'frame_timeout'),
      failWith('Invalid data', 'invalid_frame_data'),
      failWith('Unknown', 'unknown_frame_error'),
    ),
    done: benchPage('It went through', goTo('Start over', 'start')),
  },
};

/**
 * The pay services belong here too: `payFrameAt` only makes their first frame, and the presses
 * that follow find their server through this list.
 */
const frameServers = [sundayPoll, seedLibrary, ridgePrint, frostForecast, frameBench, ...payServices];

/** The server behind a URL, whatever its query. */
export const frameServerAt = (url: string | undefined) =>
  frameServers.find(server => server.url === url?.split('?')[0]);

/** The first frame of a URL that has one. */
export const frameAt = (url: string) => {
  // The query plays no part, so a URL ending in "?page=results" still gives the start page. An
  // unknown URL gives undefined.
  const server = frameServerAt(url);
  return server && frameOf(server);
};
