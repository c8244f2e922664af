/*
 * Offers composer actions, small services that take a quib draft and answer with a message or a
 * form, and prepares wallet transactions for mini apps. The services are a fixed list in this
 * module, each with its own run function. Listing and searching share one paging helper, and
 * running an action moves it to the front of the person's recent ones.
 */
import * as v from 'valibot';
import type { Page } from '@/api/operations/operation';
import type { ComposerActionDraft, ComposerActionResponse } from '@/api/records/ComposerAction';
import type { FrameTransaction, WalletAction } from '@/api/records/FrameTransaction';
import { walletActionSchema } from '@/miniapps/composerActions/messages';
import { found, type Handlers, HttpError, pageOf } from '../core/handler';
import { definePersonState } from '../core/state';
import { resolveTransaction } from '../miniApps/olderFrames/transactions';
import { sitePage } from '../miniApps/sites';
import { mediaUrl } from '../pictures/media';
import { addressNamed, base } from '../wallet/assets';

type Service = {
  actionUrl: string;
  name: string;
  description: string;
  imageUrl: string;
  category: string;
  run: (quib: ComposerActionDraft) => ComposerActionResponse;
};

/**
 * Takes the address without a scheme and adds it here, so the actionUrl that serviceAt compares
 * has one form.
 */
const service = (
  address: string,
  category: string,
  picture: string,
  [name, description]: [string, string],
  run: Service['run'],
): Service => ({
  actionUrl: `https://${address}`,
  name,
  description,
  imageUrl: mediaUrl(picture),
  category,
  run,
});

const say = (message: string): ComposerActionResponse => ({ type: 'message', message });

/**
 * Splits on whitespace, so " sea  swims " gives 2 words. match returns null for a blank draft,
 * which becomes an error instead of a count of 0. The array is new on each call, so the
 * longest-word action can sort it in place; between equally long words the earlier one wins.
 */
const wordsOf = ({ text }: ComposerActionDraft) => {
  const words = text.match(/\S+/g);
  if (!words) throw new HttpError(400, 'frame_application_error', 'Write something first');
  return words;
};

/**
 * URLSearchParams escapes the draft, so spaces, ampersands and line breaks reach the form intact.
 */
const postcardForm: Service['run'] = ({ text }) => ({
  type: 'form',
  url: `https://postcards.example/write?${new URLSearchParams({ text })}`,
});

/** Stands in for the outside services, most popular first. */
const services = [
  service(
    'postcards.example/action',
    'creativity',
    'lighthouse.jpg',
    ['Postcard', 'Send greetings from somewhere'],
    postcardForm,
  ),
  service('tally.example/draft', 'utility', 'keyboard.jpg', ['Word count', 'How much have you said?'], quib =>
    say(`Words: ${wordsOf(quib).length}`),
  ),
  service(
    'aloud.example/timing',
    'productivity',
    'coffee.jpg',
    ['Reading time', 'How long it takes to read aloud'],
    quib => say(`About ${Math.ceil(wordsOf(quib).length / 2.5)} seconds`),
  ),
  service(
    'postcards.example/stamp',
    'payments',
    'tiles.jpg',
    ['Stamped postcard', 'Pay the postage onchain'],
    postcardForm,
  ),
  service(
    'tally.example/longest',
    'miscellaneous',
    'contours.jpg',
    ['Longest word', 'Finds the one to cut'],
    quib => say(`Your longest word is "${wordsOf(quib).sort((a, b) => b.length - a.length)[0]}"`),
  ),
];

export const composerActionSites = {
  'postcards.example': sitePage('postcard.html', {
    printer: addressNamed('postcard printer'),
    chainId: base,
  }),
};

/** Newest first. */
const recentOf = definePersonState((): Service[] => []);

/**
 * Cuts the url at the first ? or #, so added parameters do not stop it from matching. The rest
 * must be identical.
 */
const serviceAt = (url: string) =>
  found(
    services.find(({ actionUrl }) => actionUrl === url.split(/[?#]/)[0]),
    'action',
  );

/**
 * run is a function and cannot be sent to a client, so it is taken out here, as is category.
 */
const recordOf = ({ run: _, category: __, ...record }: Service) => record;

const pageOfActions = (all: Service[], input: Page & { categoryFilter?: string }) => {
  // A missing or empty filter lets every category through.
  const wanted = all.filter(({ category }) => !input.categoryFilter || category === input.categoryFilter);
  const { page, next } = pageOf(wanted, input);
  return { result: { actions: page.map(recordOf) }, next };
};

/**
 * BigInt reads both hex and decimal, so "0x10" becomes "16", and text that is not an integer
 * throws. Going through a Number would lose digits in large wei amounts.
 */
const inDecimal = (integer: string | undefined) =>
  integer === undefined ? undefined : String(BigInt(integer));

const transactionOf = ({ method, params, chainId: name }: WalletAction): FrameTransaction => {
  // "eip155:10" becomes "10". The prefix is cut by length without a check, so the name must have
  // that form.
  const chainId = name.slice('eip155:'.length);
  // Typed data is signed, not sent, and has no recipient or value. Its chainId goes out as a
  // number, while a transaction carries it as a string inside params.
  if (method === 'eth_signTypedData_v4')
    return { method, chainId: Number(chainId), params: { ...params, types: params.types ?? {} } };
  // A plain transfer may leave out data and value. A missing gas stays undefined.
  const { to, data = '0x', value = '0', gas } = params;
  return { method, params: { chainId, to, data, value: inDecimal(value), gas: inDecimal(gas) } };
};

export const composerActionHandlers: Handlers = {
  discoverComposerActions: ({ input, state, viewer }) =>
    pageOfActions(input.list === 'recent' ? recentOf(state, viewer) : services, input),
  searchComposerActions: ({ input }) => {
    // An empty search matches all services. Category is not searched.
    const wanted = (input.q ?? '').toLowerCase();
    const matches = services.filter(({ name, description }) =>
      `${name} ${description}`.toLowerCase().includes(wanted),
    );
    return pageOfActions(matches, input);
  },
  getComposerAction: ({ input }) => ({ result: { action: recordOf(serviceAt(input.actionUrl)) } }),
  postComposerAction: ({ input: { postUrl, quib }, state, viewer }) => {
    const action = serviceAt(postUrl);
    // Runs before the recent list is touched, so an action that throws is not recorded as used.
    const response = action.run(quib);
    const recent = recentOf(state, viewer);
    // Edits the stored array in place, since reassigning the local variable would not change the
    // person's state. The filter is evaluated before splice empties the array: with A, B stored,
    // running B leaves B, A.
    recent.splice(0, recent.length, action, ...recent.filter(other => other !== action));
    return { result: { response } };
  },
  postMiniAppTransaction: async context => {
    const { transactionRequest, address, appUrl } = context.input;
    // safeParse reports bad input instead of throwing, which lets it be answered with a 400.
    const { success, output } = v.safeParse(walletActionSchema, transactionRequest?.action);
    if (!success) throw new HttpError(400, 'invalid_action');
    return {
      result: await resolveTransaction(context, { transaction: transactionOf(output), address, appUrl }),
    };
  },
};
