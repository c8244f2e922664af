/*
 * Keeps each person's wallet: a recovery key, the address registered for it, and the map from
 * address back to owner. A new address enters through `putBrimlarkWalletAddress`, which checks a
 * signature, while a seeded one is derived from its recovery key when first asked for. Both paths
 * end in `register`, which also grants the starting funds. Addresses serve as map and set keys, so
 * they have to be lower-case throughout.
 */
import { randomBytes } from 'node:crypto';
import {
  type Address,
  type Hex,
  isAddress,
  keccak256,
  parseEther,
  parseUnits,
  toHex,
  verifyMessage,
  zeroAddress,
} from 'viem';
import { privateKeyToAddress } from 'viem/accounts';
import { done, found, type Handlers, HttpError } from '../core/handler';
import { definePersonState, defineState, type State } from '../core/state';
import { type Person, verificationsOf } from '../users/state';
import { base, ethereum, findAsset, usdc } from './assets';
import { lower } from './chains/contracts';
import { grant } from './chains/network';

export const recoveryKeyResource = 'brimlark_wallet_recovery_encryption_key';

type Wallet = {
  recoveryKey: string;
  /** The registered address. */
  address?: Address;
  /** Registered before the backend started. The address is derived when it is first needed. */
  isSeeded?: boolean;
};

export const walletOf = definePersonState(
  (): Wallet => ({ recoveryKey: randomBytes(32).toString('base64') }),
);

/** The owners of registered addresses. */
export const walletOwners = defineState(() => new Map<Address, Person>());

/** The key that the app's local wallet derives from the recovery key. */
export const localWalletKey = (recoveryKey: string) => keccak256(toHex(recoveryKey));

const startingFunds = [
  [base, zeroAddress, parseEther('1')],
  [base, usdc.address, parseUnits('250', 6)],
  [ethereum, zeroAddress, parseEther('0.5')],
] as const;

const fundedWallets = defineState(() => new Set<Address>());

/**
 * Marks the address before granting, so later calls do nothing. Reading the recovery key and then
 * registering the same address therefore funds it once.
 */
const fund = (state: State, address: Address) => {
  if (fundedWallets(state).has(address)) return;
  fundedWallets(state).add(address);
  for (const [chainId, token, units] of startingFunds)
    grant(state, address, found(findAsset(chainId, token), 'token'), units);
};

/**
 * Updates the person's address and the owner map together, since lookups go both ways. It checks
 * nothing itself, so callers must have settled that the address is this person's.
 */
const register = (state: State, person: Person, address: Address) => {
  walletOf(state, person).address = address;
  walletOwners(state).set(address, person);
  fund(state, address);
};

const localAddressOf = ({ recoveryKey }: Wallet) => lower(privateKeyToAddress(localWalletKey(recoveryKey)));

/**
 * Reading can write: the first call for a seeded wallet registers and funds its address. Until
 * then `walletOwners` has no entry for it. An unregistered wallet that is not seeded gives
 * undefined.
 */
export const walletAddressOf = (state: State, person: Person) => {
  const wallet = walletOf(state, person);
  if (wallet.isSeeded && !wallet.address) register(state, person, localAddressOf(wallet));
  return wallet.address;
};

export const verifiedAddressesOf = (state: State, person: Person) =>
  verificationsOf(state, person).flatMap(({ address, protocol }) =>
    protocol === 'ethereum' ? lower(address) : [],
  );

/** Where payments to a person go. */
export const primaryAddressOf = (state: State, person: Person): Address | undefined =>
  walletAddressOf(state, person) ?? verifiedAddressesOf(state, person)[0];

export const requireAddress = (address: string) => {
  // Without strict mode an address with a wrong checksum passes too, which does no harm as the
  // case is dropped next.
  if (!isAddress(address, { strict: false })) throw new HttpError(400, 'invalid_address');
  return lower(address);
};

export const walletHandlers: Handlers = {
  walletResource: ({ input, viewer, state }) => {
    if (input.name !== recoveryKeyResource) throw new HttpError(404, 'not_found', 'No such resource');
    const wallet = walletOf(state, viewer);
    // The app may read the balance before it registers the address, and then keeps it for minutes.
    fund(state, walletAddressOf(state, viewer) ?? localAddressOf(wallet));
    return { result: { resource: { value: wallet.recoveryKey } } };
  },

  putBrimlarkWalletAddress: async ({ input, account, viewer, state }) => {
    const address = requireAddress(input.address);
    // The message ties the address to one person: a signature over `7-0xab…` does not verify for
    // person 8. The client has to sign the lower-case address.
    const signed = { address, message: `${viewer.zun}-${address}`, signature: input.signature as Hex };
    // A malformed signature makes viem throw, and the catch turns that into the same 400 as a
    // wrong one.
    if (!(await verifyMessage(signed).catch(() => false))) throw new HttpError(400, 'invalid_signature');
    // An address without an owner counts as the viewer's, so new and repeated registrations pass.
    // No await separates this check from `register`, so two requests cannot both claim the
    // address.
    if ((walletOwners(state).get(address) ?? viewer) !== viewer) throw new HttpError(409, 'address_in_use');
    register(state, viewer, address);
    account.state.hasBrimlarkWalletAddress = true;
    return done;
  },
};
