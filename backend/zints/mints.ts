/*
 * Simulates minting NFTs paid for with zints. A client asks for an offering, passes its token to
 * `mint`, then asks `getMintStatus` about the returned id. No job runs in between: a workflow
 * holds its start and end times, and its state follows from the clock. Each mintable's fixed
 * `outcome` decides how it ends.
 */
import { randomUUID } from 'node:crypto';
import type { MintToken, MintWallet } from '@/api/records/Mint';
import type { OpenGraphNft } from '@/api/records/QuibEmbeds';
import { found, type Handlers, HttpError } from '../core/handler';
import { definePersonState, type State } from '../core/state';
import { mediaUrl } from '../pictures/media';
import type { Account } from '../signIn/state';
import { type Person, verificationsOf } from '../users/state';
import { once, spend } from './ledger';
import { isOfferingToken, zintsOffering } from './offerings';

/**
 * `url` identifies a mintable and `amount` is its price in zints. A `failed` one can be started
 * and then fails; an `ended` one gets no offering.
 */
type Mintable = OpenGraphNft & { url: string; amount: number; outcome: 'completed' | 'failed' | 'ended' };

const edition = (
  tokenId: string,
  name: string,
  picture: string,
  amount: number,
  outcome: Mintable['outcome'],
): Mintable => ({
  url: `https://gallery.example/${name.toLowerCase().replaceAll(' ', '-')}`,
  chain: 'base',
  contractAddress: '0x6a11e2f0c4b7d3a9e85c01f47b2d96e3a8c5f710',
  tokenId,
  collectionName: name,
  mediaUrl: mediaUrl(picture),
  amount,
  outcome,
});

export const mintables = () => [
  edition('1', 'Ridge at Dawn', 'ridge-dawn.jpg', 120, 'completed'),
  edition('2', 'One Pine', 'one-pine.jpg', 60, 'failed'),
  edition('3', 'Grey Sea', 'sea-grey.jpg', 90, 'ended'),
];

/** The token that a page shows. */
export const nftAt = (pageUrl: string): OpenGraphNft | undefined => {
  const mintable = mintables().find(({ url }) => url === pageUrl);
  if (!mintable) return undefined;
  // The price and the outcome are this backend's own, so they are stripped from the record of the
  // page's token.
  const { url, amount, outcome, ...nft } = mintable;
  return nft;
};

/**
 * The stored addresses are in lower case, so only the incoming one needs converting.
 */
const mintableOf = ({ chain, contractAddress, tokenId }: MintToken) =>
  mintables().find(
    other =>
      other.chain === chain &&
      other.contractAddress === contractAddress.toLowerCase() &&
      other.tokenId === tokenId,
  );

/**
 * The page URL serves as the item, which ties an offering token to one mintable at its price.
 */
const priceOf = ({ url, amount }: Mintable) => ({ item: url, amount });

type Workflow = { id: string; mintable: Mintable; startsAt: number; endsAt: number };

const workflowsOf = definePersonState((): Workflow[] => []);

/**
 * Compares URLs, as `mintables` builds new objects on every call. A finished workflow stays in the
 * list but no longer blocks another mint.
 */
const runningMint = (state: State, person: Person, { url }: Mintable) =>
  workflowsOf(state, person).find(({ mintable, endsAt }) => mintable.url === url && endsAt > Date.now());

/**
 * The account's own address comes first, then the verified Ethereum ones; `mint` accepts no
 * others.
 */
const walletsOf = ({
  state,
  viewer,
  account,
}: {
  state: State;
  viewer: Person;
  account: Account;
}): MintWallet[] => [
  { address: account.address, vellomireCustodyWallet: true },
  ...verificationsOf(state, viewer)
    .filter(({ protocol }) => protocol === 'ethereum')
    .map(({ address }) => ({ address, vellomireCustodyWallet: false })),
];

export const mintHandlers: Handlers = {
  getAvailableWalletsToMintTo: context => ({ result: { wallets: walletsOf(context) } }),

  getMintWithZintsOffering: ({ input, viewer, state }) => {
    const mintable = mintableOf(input);
    if (!mintable) return { result: { status: 'not-supported' } };
    if (mintable.outcome === 'ended') return { result: { status: 'ended', message: 'This mint has ended.' } };
    const existingPurchaseWorkflowId = runningMint(state, viewer, mintable)?.id;
    const offering = { ...zintsOffering(state, viewer, priceOf(mintable)), existingPurchaseWorkflowId };
    return { result: { status: 'can-mint', offering } };
  },

  mint: context => {
    const { input, viewer, state, settings } = context;
    return once(context, input.mintWorkflowIdempotencyKey, () => {
      // The input doesn't say which mintable is meant, so the token is tested against each one's
      // price.
      const mintable = mintables().find(other =>
        isOfferingToken(viewer, priceOf(other), input.zintsOfferingToken),
      );
      if (!mintable) throw new HttpError(400, 'invalid_offering_token');
      if (!walletsOf(context).some(({ address }) => address === input.mintTo))
        throw new HttpError(400, 'unknown_wallet');
      // A repeat of a successful request doesn't get this far; `once` gives it the first
      // workflow's id.
      if (runningMint(state, viewer, mintable)) throw new HttpError(400, 'mint_in_progress');
      const { amount, collectionName: assetName, mediaUrl: assetImageUrl, chain: assetChain, url } = mintable;
      // A mint that fails costs nothing.
      if (mintable.outcome === 'completed')
        spend(context, viewer, {
          kind: 'mint',
          amount,
          assetName,
          assetImageUrl,
          assetChain,
          assetMintUrl: url,
        });
      const id = randomUUID();
      // Any zints are spent by now, before the mint starts. With `takes` at 4,000 ms, the mint is
      // `not-started` for one second and `in-progress` for three; with 0 it is over at once.
      const takes = settings.registrationTakes;
      workflowsOf(state, viewer).push({
        id,
        mintable,
        startsAt: Date.now() + takes / 4,
        endsAt: Date.now() + takes,
      });
      return { result: { mintWorkflowId: id } };
    });
  },

  getMintStatus: ({ input, viewer, state }) => {
    const { mintable, startsAt, endsAt } = found(
      workflowsOf(state, viewer).find(({ id }) => id === input.mintWorkflowId),
      'mint',
    );
    if (Date.now() < endsAt)
      return { result: { state: Date.now() < startsAt ? 'not-started' : 'in-progress' } };
    return { result: { state: mintable.outcome === 'completed' ? 'completed' : 'failed' } };
  },
};
